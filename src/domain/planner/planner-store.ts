import { AppDispatcher } from "../../base/dispatcher.ts";
import { actionHandler, PageStore } from "../../base/page-store.ts";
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

const atStart = () => ({
  /** Its time of day has no meaning, but stays. */
  date: new Date(),
  chosenAt: new Date(),
  /** Those picked for a route, in the order of the picking. */
  routeLocations: [] as number[],
  /** In the order in which to visit them. */
  route: [] as Location[],
  routeDay: new Date(),
  location: undefined as Location | undefined,
  /** The one through which the person came to plan a visit. */
  eventFocusList: undefined as FocusList | undefined,
});

/** What the planner's pages share while the app runs. */
export const PlannerStore = new PageStore(atStart);

/** The day that is planned. Each morning begins with today. */
export function plannedDay(): Date {
  const { date, chosenAt } = atStart();
  if (!Util_isSameDay(PlannerStore.get().chosenAt, chosenAt)) PlannerStore.change({ date, chosenAt });
  return PlannerStore.get().date;
}

const noRoute: Location[] = [];

/** The locations of the planned day's route, in the order in which to visit them. */
export function routeOfDay(): Location[] {
  const { route, routeDay } = PlannerStore.get();
  return Util_isSameDay(routeDay, plannedDay()) ? route : noRoute;
}

const choose = (date: Date) => PlannerStore.change({ date, chosenAt: new Date() });

function moveDate(days: number): void {
  const date = new Date(plannedDay());
  date.setDate(date.getDate() + days);
  choose(date);
}

const { setter } = PlannerStore;

const changes: { [Type in PlannerActionType]: (data: PlannerActions[Type]) => void } = {
  SET_DATE: choose,
  SET_NEXT_DATE: () => moveDate(1),
  SET_PREVIOUS_DATE: () => moveDate(-1),
  SET_ROUTELOCATIONS: setter("routeLocations"),
  SET_ROUTE: setter("route"),
  SET_ROUTE_DAY: setter("routeDay"),
  SET_LOCATION: setter("location"),
  SET_EVENT_FOCUSLIST: setter("eventFocusList"),
};

AppDispatcher.register(
  actionHandler(PlannerStore, changes, {
    complaint: "An action without a type reached the planner store. Please check your constants.",
  }),
);
