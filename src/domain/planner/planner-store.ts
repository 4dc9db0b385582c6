import { AppDispatcher, PageStore } from "../../base/dispatcher.ts";
import { heldValue } from "../../base/held-value.ts";
import { Util_isSameDay } from "../../base/util/dates.ts";
import type { FocusList } from "../../storage/rows/focus-list.ts";
import type { Location } from "../../storage/rows/location.ts";

/** What each action carries. */
type PlannerActions = {
  SET_DATE: Date;
  SET_NEXT_DATE: undefined;
  SET_PREVIOUS_DATE: undefined;
  SET_ROUTELOCATIONS: number[];
  SET_ROUTE: Location[];
  /** The day that the route is for. */
  SET_ROUTE_DAY: Date;
  SET_LOCATION: Location;
  SET_EVENT_FOCUSLIST: FocusList | undefined;
};

export type PlannerActionType = keyof PlannerActions;

export function Plan_dispatch<Type extends PlannerActionType>(
  actionType: Type,
  data?: PlannerActions[Type],
): void {
  AppDispatcher.dispatch({ actionType, data });
}

const fields = {
  date: heldValue(() => new Date()),
  /** When it was chosen. */
  chosenAt: heldValue(() => new Date()),
  routeLocations: heldValue<number[]>(() => []),
  route: heldValue<Location[]>(() => []),
  routeDay: heldValue(() => new Date()),
  location: heldValue<Location | undefined>(() => undefined),
  eventFocusList: heldValue<FocusList | undefined>(() => undefined),
};

const noRoute: Location[] = [];

/** What the planner's pages share while the app runs. */
class PlannerPageStore extends PageStore {
  /** The day that is planned. Its time of day has no meaning, but stays. Each morning begins with today. */
  getDate(): Date {
    if (!Util_isSameDay(fields.chosenAt.get(), new Date())) {
      fields.date.reset();
      fields.chosenAt.reset();
    }
    return fields.date.get();
  }
  /** Those picked for a route, in the order of the picking. */
  getRouteLocations = fields.routeLocations.get;
  /** The day's, in the order in which to visit them. */
  getRoute(): Location[] {
    return Util_isSameDay(fields.routeDay.get(), this.getDate()) ? fields.route.get() : noRoute;
  }
  getLocation = fields.location.get;
  /** The one through which the person came to plan a visit. */
  getEventFocusList = fields.eventFocusList.get;

  deleteStoreData(): void {
    for (const field of Object.values(fields)) field.reset();
  }
}

export const PlannerStore = new PlannerPageStore();

const changes: { [Type in PlannerActionType]: (data: PlannerActions[Type]) => void } = {
  SET_DATE: choose,
  SET_NEXT_DATE: () => moveDate(1),
  SET_PREVIOUS_DATE: () => moveDate(-1),
  SET_ROUTELOCATIONS: fields.routeLocations.set,
  SET_ROUTE: fields.route.set,
  SET_ROUTE_DAY: fields.routeDay.set,
  SET_LOCATION: fields.location.set,
  SET_EVENT_FOCUSLIST: fields.eventFocusList.set,
};

function choose(date: Date): void {
  fields.date.set(date);
  fields.chosenAt.set(new Date());
}

function moveDate(days: number): void {
  const date = new Date(PlannerStore.getDate());
  date.setDate(date.getDate() + days);
  choose(date);
}

AppDispatcher.register(({ actionType, data }) => {
  if (!actionType) {
    throw new Error("An action without a type reached the planner store. Please check your constants.");
  }
  const change: ((data: any) => void) | undefined = changes[actionType as PlannerActionType];
  if (!change) return; // another store's
  change(data);
  PlannerStore.emitChange();
});
