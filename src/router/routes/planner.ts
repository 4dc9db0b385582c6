/*
 * Opens the planner and its subpages through one pattern whose page and location are both
 * optional.
 */
import { Rout_push, Rout_replace } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_fill } from "../pattern.ts";
import { Rout_route } from "../route.ts";

/**
 * Gives "/planner", "/planner/calendar" or "/planner/viewLocationSchedule/12". A location needs a
 * page before it: "/planner/12" would be read back with "12" as the page.
 */
const planner = "/planner(/:page)(/:locationId)";

export function plannerRoutes(pages: PageTable) {
  return [Rout_route(planner, pages.PlannerApp)];
}

function toPage(page?: string, locationId?: number): void {
  Rout_push(Rout_fill(planner, { page, locationId }));
}

export function Rout_toPlanner(): void {
  toPage();
}

/**
 * Filling with no values leaves out both optional parts, which gives "/planner".
 */
export function Rout_replacePlanner(): void {
  Rout_replace(Rout_fill(planner, {}));
}

export function Rout_toPlannerLocationSchedule(locationId: number): void {
  toPage("viewLocationSchedule", locationId);
}

export function Rout_toPlannerSchedule(): void {
  toPage("viewSchedule");
}

export function Rout_toPlannerCalendar(): void {
  toPage("calendar");
}

export function Rout_toPlannerRoute(): void {
  toPage("route");
}

export function Rout_toPlannerSelect(): void {
  toPage("select");
}
