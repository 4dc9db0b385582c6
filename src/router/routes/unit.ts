/*
 * Routes the unit content page and opens it from the same pattern.
 */
import { type BackAction, Rout_setBackAction } from "../back-action.ts";
import { type Query, Rout_push } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_fill } from "../pattern.ts";
import { Rout_route } from "../route.ts";

export const unitContent = "/unit/content/:unitId";

export function unitRoutes(pages: PageTable) {
  return [Rout_route(unitContent, pages.Unit_ContentPage)];
}

export function Rout_toUnitContent(unitId: number, query?: Query | null, backAction?: BackAction): void {
  // Set before the push, because a page reads its way back when it opens.
  Rout_setBackAction(backAction);
  Rout_push(Rout_fill(unitContent, { unitId }), query);
}
