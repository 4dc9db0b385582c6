import { AppDispatcher, type LoadStatus, PageStore } from "../../base/dispatcher.ts";
import { heldValue } from "../../base/held-value.ts";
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

const fields = {
  locations: heldValue<ListedLocation[]>(() => []),
  searchText: heldValue(() => ""),
  nearbyLocations: heldValue<FoundLocations>(() => ({ status: "loading" })),
  searchLocations: heldValue<FoundLocations>(() => ({ status: "loading", locations: [] })),
  downloadingLocations: heldValue<ReadonlySet<number>>(() => new Set()),
  address: heldValue<LocationAddress>(() => ({ name: "", street: "", city: "", postcode: "", state: "" })),
  timeline: heldValue<ShownTimeline>(() => ({ status: "loading", events: [] })),
  selectedLocation: heldValue<ListedLocation | undefined>(() => undefined),
  selectedEvent: heldValue<ShownEvent | undefined>(() => undefined),
  reportEvent: heldValue<CalendarEvent["id"] | undefined>(() => undefined),
  reportFocusList: heldValue<number | undefined>(() => undefined),
  dialogOpen: heldValue(() => false),
  dialogType: heldValue<DialogType>(() => "event"),
  dialogEvents: heldValue<CalendarEvent[]>(() => []),
  dialogCampaigns: heldValue<readonly Campaign[]>(() => []),
};

/** What the pages of the locations share while the app runs. Setters tell nobody; actions do. */
class LocationPageStore extends PageStore {
  /** The person's own. */
  getLocations = fields.locations.get;
  setLocations = fields.locations.set;
  getSearchText = fields.searchText.get;
  searchLocation = fields.searchText.set;
  getNearbyLocations = fields.nearbyLocations.get;
  setNearbyLocations = fields.nearbyLocations.set;
  getSearchLocations = fields.searchLocations.get;
  setSearchLocations = fields.searchLocations.set;
  /** Those that are being added to the person's own. */
  getDownloadingLocations = fields.downloadingLocations.get;
  setDownloadingLocations = fields.downloadingLocations.set;
  getAddress = fields.address.get;
  setAddress = fields.address.set;
  getTimeline = fields.timeline.get;
  setTimeline = fields.timeline.set;
  /** The one whose pages are open. */
  getSelectedLocation = fields.selectedLocation.get;
  getSelectedEvent = fields.selectedEvent.get;
  selectEvent = fields.selectedEvent.set;
  /** The planned visit that a start here is for, if the person came by way of one. */
  getReportEvent = fields.reportEvent.get;
  setReportEvent = fields.reportEvent.set;
  /** The focus list by way of which the person came. */
  getReportFocusList = fields.reportFocusList.get;
  setReportFocusList = fields.reportFocusList.set;
  getDialogOpen = fields.dialogOpen.get;
  getDialogType = fields.dialogType.get;
  setDialogType = fields.dialogType.set;
  getDialogEvents = fields.dialogEvents.get;
  setDialogEvents = fields.dialogEvents.set;
  getDialogCampaigns = fields.dialogCampaigns.get;
  setDialogCampaigns = fields.dialogCampaigns.set;

  getLocationById(id: number): ListedLocation | undefined {
    return fields.locations.get().find((location) => location.id === id);
  }

  /** None, when it is not among those that were read. */
  selectLocation(id: number): void {
    fields.selectedLocation.set(this.getLocationById(id));
  }

  setAddressField(field: keyof LocationAddress, value: string): void {
    fields.address.set({ ...fields.address.get(), [field]: value });
  }

  setDialogOpen(isOpen: boolean): void {
    fields.dialogOpen.set(isOpen);
    if (!isOpen) fields.dialogEvents.reset();
  }

  deleteStoreData(): void {
    for (const field of Object.values(fields)) field.reset();
  }
}

export const LocationStore = new LocationPageStore();

const changes: { [Type in LocationActionType]: (data: LocationActions[Type]) => void } = {
  SEARCH_LOCATION: fields.searchText.set,
  SET_LOCATIONS: fields.locations.set,
  SET_SEARCH_LOCATIONS: fields.searchLocations.set,
  SET_NEARBY_LOCATIONS: fields.nearbyLocations.set,
  SET_DOWNLOADING_LOCATIONS: fields.downloadingLocations.set,
  SET_TIMELINE: fields.timeline.set,
  SELECT_LOCATION: (id) => LocationStore.selectLocation(id),
  SELECT_EVENT: fields.selectedEvent.set,
  SET_ADDRESS: fields.address.set,
  SET_ADDRESS_FIELD: ({ field, value }) => LocationStore.setAddressField(field, value),
  SET_REPORT_EVENT: fields.reportEvent.set,
  SET_REPORT_FOCUSLIST: fields.reportFocusList.set,
  SET_DIALOG_OPEN: (isOpen) => LocationStore.setDialogOpen(isOpen),
  SET_DIALOG_TYPE: fields.dialogType.set,
  SET_DIALOG_EVENTS: fields.dialogEvents.set,
  SET_DIALOG_CAMPAIGNS: fields.dialogCampaigns.set,
};

/** Pages see these with the next change: send them before one that the pages hear. */
const quiet: string[] = [
  "SELECT_LOCATION",
  "SET_REPORT_EVENT",
  "SET_REPORT_FOCUSLIST",
  "SET_DIALOG_TYPE",
  "SET_DIALOG_EVENTS",
  "SET_DIALOG_CAMPAIGNS",
];

AppDispatcher.register(({ actionType, data }) => {
  if (!actionType) {
    throw new Error("Attempting to dispatch an undefined action. Please check your constants.");
  }
  const change: ((data: any) => void) | undefined = changes[actionType as LocationActionType];
  if (!change) return; // another store's
  change(data);
  if (!quiet.includes(actionType)) LocationStore.emitChange();
});
