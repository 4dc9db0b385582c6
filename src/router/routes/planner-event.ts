/*
 * Opens a single planner event in PlannerApp, at an address such as "/plannerEvent/event/9".
 */
import { Rout_push } from "../navigate.ts";
import type { PageTable } from "../page-names.ts";
import { Rout_fill } from "../pattern.ts";
import { Rout_route } from "../route.ts";

const plannerEvent = "/plannerEvent/:page/:eventId";

export function plannerEventRoutes(pages: PageTable) {
  return [Rout_route(plannerEvent, pages.PlannerApp)];
}

export function Rout_toPlannerEvent(eventId: number | string): void {
  // The page part is a parameter of the pattern, but is filled with "event" here.
  Rout_push(Rout_fill(plannerEvent, { page: "event", eventId }));
}
