/*
 * Registers the search page at its fixed address and opens it, either as a new history entry or in
 * place of the current one.
 */
import { Rout_push, Rout_replace } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_route } from "../route.ts";

const search = "/search";

export function searchRoutes(pages: PageTable) {
  return [Rout_route(search, pages.Srch_Page)];
}

export function Rout_toSearch(): void {
  Rout_push(search);
}

export function Rout_replaceSearch(): void {
  Rout_replace(search);
}
