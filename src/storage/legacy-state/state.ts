/*
 * Defines the state of the Redux store behind the older pages, the actions that change it, and the
 * reducer that joins the two. The lists lie under entities, and readLists records which of them
 * have been received since the start or the last clearing. A RECEIVE_ action replaces one whole
 * list, found through listActions, while most other handled actions change a single part. SYNC_
 * actions pass through the reducer without effect. State is replaced rather than changed in place,
 * so untouched parts keep their identity.
 */
import type { CalendarEvent } from "../rows/calendar-event.ts";
import type { Campaign } from "../rows/campaign.ts";
import type { FocusList } from "../rows/focus-list.ts";
import type { Form } from "../rows/form.ts";
import type { LegacyReport } from "../rows/legacy-report.ts";
import type { LegacyUnit, UnitList, UnitType } from "../rows/legacy-unit.ts";
import type { Location } from "../rows/location.ts";
import type { ActionType, Workflow } from "../rows/workflow.ts";

/** The lists of the legacy database that its pages show. */
export type LegacyEntities = {
  activities: Workflow[];
  actionTypes: ActionType[];
  calendarEvents: CalendarEvent[];
  campaigns: Campaign[];
  focusLists: FocusList[];
  forms: Form[];
  locations: Location[];
  reports: LegacyReport[];
  units: LegacyUnit[];
  unitTypes: UnitType[];
  unitLists: UnitList[];
};

export type EntityName = keyof LegacyEntities;

/** The name of each list in the actions that reload and replace it. */
export const listActions = {
  ACTIVITIES: "activities",
  ACTION_TYPES: "actionTypes",
  CALENDAR_EVENTS: "calendarEvents",
  CAMPAIGNS: "campaigns",
  FOCUS_LISTS: "focusLists",
  FORMS: "forms",
  LOCATIONS: "locations",
  REPORTS: "reports",
  UNITS: "units",
  UNIT_TYPES: "unitTypes",
  UNIT_LISTS: "unitLists",
} as const satisfies Record<string, EntityName>;

/**
 * The SYNC_ and RECEIVE_ action types are built from these keys, so a new entry in listActions
 * admits both of its actions.
 */
export type ListAction = keyof typeof listActions;

export type LocationTab = "timeline" | "info" | "preview";

export type LegacyState = {
  entities: LegacyEntities;
  /** The lists that hold what the device knows. After a start, or once a person has left, they are empty at first. */
  readLists: EntityName[];
  /**
   * The reducer sets lat and lon together and clears them together, so one is not null while the
   * other holds a number.
   */
  common: { currentlySyncing: boolean; lastSyncTime: number; lat: number | null; lon: number | null };
  /** The calendar event of the visit that is being reported. */
  activity: { reportEvent: CalendarEvent | null };
  /**
   * mapLocations is kept apart from entities.locations: RECEIVE_LOCATIONS leaves it as it is.
   */
  location: { selectedTab: LocationTab; mapLocations: Location[] };
  planner: { viewScheduleSearchText: string };
};

export type LegacyAction =
  | { type: "SYNC_ALL"; except?: ListAction }
  | { type: `SYNC_${ListAction}` }
  | { type: `RECEIVE_${ListAction}`; data: any[] }
  | { type: "common_SET_CURRENTLY_SYNCING"; syncing: boolean }
  | { type: "common_SET_LAST_SYNC_TIME"; time: number }
  | { type: "common_COORDINATES_SET"; lat: number; lon: number }
  | { type: "common_COORDINATES_INVALIDATE" }
  | { type: "common_CLEAR_DATA" }
  | { type: "activity_SET_REPORT_EVENT"; event: CalendarEvent | null }
  | { type: "activity_CANCEL_REPORT" }
  | { type: "location_SELECT_TAB"; tab: LocationTab }
  | { type: "location_MAP_LOCATIONS"; locations: Location[] }
  | { type: "planner_SET_VIEW_SCHEDULE_SEARCH"; searchText: string };

/**
 * A function, so that the first state and a cleared one get fresh objects. Every list must be
 * present here even while empty: selectAreListsRead compares the number of these keys with the
 * length of readLists.
 */
const initialState = (): LegacyState => ({
  entities: {
    activities: [],
    actionTypes: [],
    calendarEvents: [],
    campaigns: [],
    focusLists: [],
    forms: [],
    locations: [],
    reports: [],
    units: [],
    unitTypes: [],
    unitLists: [],
  },
  readLists: [],
  common: { currentlySyncing: false, lastSyncTime: 0, lat: null, lon: null },
  activity: { reportEvent: null },
  location: { selectedTab: "timeline", mapLocations: [] },
  planner: { viewScheduleSearchText: "" },
});

export function legacyRootReducer(state = initialState(), action: LegacyAction): LegacyState {
  // Copies one part with its changes and shares the others with the former state. Clearing lat and
  // lon in common, for example, keeps lastSyncTime.
  const set = <Part extends keyof LegacyState>(part: Part, changes: Partial<LegacyState[Part]>) => ({
    ...state,
    [part]: { ...state[part], ...changes },
  });
  switch (action.type) {
    case "common_SET_CURRENTLY_SYNCING":
      return set("common", { currentlySyncing: action.syncing });
    case "common_SET_LAST_SYNC_TIME":
      return set("common", { lastSyncTime: action.time });
    case "common_COORDINATES_SET":
      return set("common", { lat: action.lat, lon: action.lon });
    case "common_COORDINATES_INVALIDATE":
      return set("common", { lat: null, lon: null });
    case "common_CLEAR_DATA": {
      // This empties readLists too, so whenListsRead waits again until the lists have been
      // received anew.
      const { common, ...others } = initialState();
      const { lat, lon } = state.common; // the device is still where it was
      return { ...others, common: { ...common, lat, lon } };
    }
    case "activity_SET_REPORT_EVENT":
      return set("activity", { reportEvent: action.event });
    case "activity_CANCEL_REPORT":
      return set("activity", { reportEvent: null });
    case "location_SELECT_TAB":
      return set("location", { selectedTab: action.tab });
    case "location_MAP_LOCATIONS":
      return set("location", { mapLocations: action.locations });
    case "planner_SET_VIEW_SCHEDULE_SEARCH":
      return set("planner", { viewScheduleSearchText: action.searchText });
  }
  // Cuts off the eight characters of the prefix: RECEIVE_UNIT_TYPES gives UNIT_TYPES, which stands
  // for unitTypes. An action without the prefix gives false and an unknown name gives undefined.
  // Both leave the state as it is, as does the action that Redux sends to get the first state.
  const list = action.type.startsWith("RECEIVE_") && listActions[action.type.slice(8) as ListAction];
  if (!list || !("data" in action)) return state;
  const { readLists } = state;
  // readLists must follow the spread, which brings the former one along. A list received again is
  // not added twice: a duplicate would raise the length that selectAreListsRead compares, and the
  // lists would seem complete too early.
  return {
    ...set("entities", { [list]: action.data }),
    readLists: readLists.includes(list) ? readLists : [...readLists, list],
  };
}
