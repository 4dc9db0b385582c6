import { AppDispatcher, type LoadStatus } from "../../base/dispatcher.ts";
import { actionHandler, PageStore } from "../../base/page-store.ts";
import { Util_findById } from "../../base/util/collections.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import type { Campaign } from "../../storage/rows/campaign.ts";
import type { LocationTimelineEvent } from "../../storage/rows/location-timeline.ts";
import type { ListedLocation } from "./with-distance.ts";

/** What the server found: around the device, or by a text. */
export type FoundLocations = {
  status: LoadStatus;
  locations?: ListedLocation[];
  failureType?: "GPS" | "Other";
};

/** The form of a new location. Coordinates of 0, or none, are unknown. */
export type LocationAddress = {
  name: string;
  street: string;
  city: string;
  postcode: string;
  state: string;
  xCoord?: number;
  yCoord?: number;
};

/** With how long ago it happened. */
export type ShownEvent = LocationTimelineEvent & { timeAgo?: string };

export type ShownTimeline = {
  /** Whose it is. */
  location?: number;
  status: LoadStatus;
  events: ShownEvent[];
};

/** What the start dialog asks for. */
type DialogType = "event" | "campaign";

/** What each action carries. */
type LocationActions = {
  SEARCH_LOCATION: string;
  SET_LOCATIONS: ListedLocation[];
  SET_SEARCH_LOCATIONS: FoundLocations;
  SET_NEARBY_LOCATIONS: FoundLocations;
  SET_DOWNLOADING_LOCATIONS: ReadonlySet<number>;
  SET_TIMELINE: ShownTimeline;
  SELECT_LOCATION: number;
  SELECT_EVENT: ShownEvent | undefined;
  SET_ADDRESS: LocationAddress;
  SET_ADDRESS_FIELD: { field: keyof LocationAddress; value: string };
  SET_REPORT_EVENT: CalendarEvent["id"] | undefined;
  SET_REPORT_FOCUSLIST: number | undefined;
  SET_DIALOG_OPEN: boolean;
  SET_DIALOG_TYPE: DialogType;
  SET_DIALOG_EVENTS: CalendarEvent[];
  SET_DIALOG_CAMPAIGNS: readonly Campaign[];
};

export type LocationActionType = keyof LocationActions;

/** Tells the page stores of one change. */
export function Loca_dispatch<Type extends LocationActionType>(
  actionType: Type,
  data: LocationActions[Type],
): void {
  AppDispatcher.dispatch({ actionType, data });
}

const atStart = () => ({
  /** The person's own. */
  locations: [] as ListedLocation[],
  searchText: "",
  nearbyLocations: { status: "loading" } as FoundLocations,
  searchLocations: { status: "loading", locations: [] } as FoundLocations,
  /** Those that are being added to the person's own. */
  downloadingLocations: new Set() as ReadonlySet<number>,
  address: { name: "", street: "", city: "", postcode: "", state: "" } as LocationAddress,
  timeline: { status: "loading", events: [] } as ShownTimeline,
  /** The one whose pages are open. */
  selectedLocation: undefined as ListedLocation | undefined,
  selectedEvent: undefined as ShownEvent | undefined,
  /** The planned visit that a start here is for, if the person came by way of one. */
  reportEvent: undefined as CalendarEvent["id"] | undefined,
  /** The focus list by way of which the person came. */
  reportFocusList: undefined as number | undefined,
  dialogOpen: false,
  dialogType: "event" as DialogType,
  dialogEvents: [] as CalendarEvent[],
  dialogCampaigns: [] as readonly Campaign[],
});

/** What the pages of the locations share while the app runs. */
export const LocationStore = new PageStore(atStart);

const { setter } = LocationStore;

const changes: { [Type in LocationActionType]: (data: LocationActions[Type]) => void } = {
  SEARCH_LOCATION: setter("searchText"),
  SET_LOCATIONS: setter("locations"),
  SET_SEARCH_LOCATIONS: setter("searchLocations"),
  SET_NEARBY_LOCATIONS: setter("nearbyLocations"),
  SET_DOWNLOADING_LOCATIONS: setter("downloadingLocations"),
  SET_TIMELINE: setter("timeline"),
  // None, when it is not among those that were read.
  SELECT_LOCATION: (id) =>
    LocationStore.change({ selectedLocation: Util_findById(LocationStore.get().locations, id) }),
  SELECT_EVENT: setter("selectedEvent"),
  SET_ADDRESS: setter("address"),
  SET_ADDRESS_FIELD: ({ field, value }) =>
    LocationStore.change({ address: { ...LocationStore.get().address, [field]: value } }),
  SET_REPORT_EVENT: setter("reportEvent"),
  SET_REPORT_FOCUSLIST: setter("reportFocusList"),
  SET_DIALOG_OPEN: (dialogOpen) =>
    LocationStore.change({ dialogOpen, ...(!dialogOpen && { dialogEvents: [] }) }),
  SET_DIALOG_TYPE: setter("dialogType"),
  SET_DIALOG_EVENTS: setter("dialogEvents"),
  SET_DIALOG_CAMPAIGNS: setter("dialogCampaigns"),
};

AppDispatcher.register(
  actionHandler(LocationStore, changes, {
    quiet: [
      "SELECT_LOCATION",
      "SET_REPORT_EVENT",
      "SET_REPORT_FOCUSLIST",
      "SET_DIALOG_TYPE",
      "SET_DIALOG_EVENTS",
      "SET_DIALOG_CAMPAIGNS",
    ],
    complaint: "Attempting to dispatch an undefined action. Please check your constants.",
  }),
);
