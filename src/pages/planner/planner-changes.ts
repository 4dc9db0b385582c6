/*
 * Gathers the changes to the planner store that its pages ask for. Each function first logs its
 * name as an event and then dispatches one action, so the store is not written to directly here.
 */
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { Plan_dispatch, PlannerStore } from "../../domain/planner/planner-store.ts";
import type { FocusList } from "../../storage/rows/focus-list.ts";

const track = (label: string) => Logg_trackEvent("Start", { label: `planner.${label}` });

export function Plan_setDate(date: Date): void {
  track("setDate");
  Plan_dispatch("SET_DATE", date);
}

export function Plan_setNextDay(): void {
  track("setNextDay");
  Plan_dispatch("SET_NEXT_DATE");
}

export function Plan_setPreviousDay(): void {
  track("setPreviousDay");
  Plan_dispatch("SET_PREVIOUS_DATE");
}

export function Plan_clearRoute(): void {
  track("clearRoutes");
  Plan_dispatch("SET_ROUTE", []);
}

export function Plan_clearRouteLocations(): void {
  track("clearRouteLocations");
  Plan_dispatch("SET_ROUTELOCATIONS", []);
}

/**
 * Takes the wanted state and not a flip, so a repeated call changes nothing. From [5, 6], picking
 * 7 gives [5, 6, 7] and dropping 5 gives [6]; picking 6 again keeps the list and its order.
 */
export function Plan_toggleRouteLocation(id: number, isPicked: boolean): void {
  track("toggleRouteLocation");
  const others = PlannerStore.get().routeLocations.filter((picked) => picked !== id);
  const isIn = others.length < PlannerStore.get().routeLocations.length;
  if (isIn === isPicked) Plan_dispatch("SET_ROUTELOCATIONS", PlannerStore.get().routeLocations);
  else Plan_dispatch("SET_ROUTELOCATIONS", isPicked ? [...others, id] : others);
}

export function Plan_setEventFocusList(focusList: FocusList | undefined): void {
  track("setEventFocusList");
  Plan_dispatch("SET_EVENT_FOCUSLIST", focusList);
}
