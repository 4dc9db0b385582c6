/*
 * Ties the addresses of three pages to their entries in the page table, and opens each of them.
 * Routes and navigation read the same pattern constants, so a changed path stays in step on both
 * sides.
 */
import { Rout_push } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_fill } from "../pattern.ts";
import { Rout_route } from "../route.ts";

const leaderboard = "/leaderboard";
const invite = "/invite";
const playground = "/playground(/:component)";

export function singlePageRoutes(pages: PageTable) {
  return [
    Rout_route(leaderboard, pages.Gami_Leaderboard),
    Rout_route(invite, pages.Invi_App),
    Rout_route(playground, pages.UI_Playground),
  ];
}

export function Rout_toLeaderboard(): void {
  Rout_push(leaderboard);
}

export function Rout_toInvite(): void {
  Rout_push(invite);
}

export function Rout_toPlayground(component?: string): void {
  Rout_push(Rout_fill(playground, { component }));
}
