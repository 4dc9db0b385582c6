/*
 * Chooses the page about locations for a route and keeps it supplied with data. Domain functions
 * write what they read into the two stores, whose changes are copied into the state, and rendering
 * uses that copy. Each new route starts a run that shows what is already known, waits for an idle
 * moment, reads the device's locations and then fetches what the page needs besides. A run that
 * finds its page gone or replaced after the reading stops there. Pages that lack their location
 * pulse until their own run is through, and then give way to the list.
 */
import { Base_Component } from "../../app-core/base-component.tsx";
import { AppCore__ui__GoOn } from "../../app-core/ui/go-on.tsx";
import { AppCore__ui__Pulse } from "../../app-core/ui/pulse.tsx";
import { AppCore_waitForIdle } from "../../app-core/ui/waits.ts";
import { Util_findById } from "../../base/util/collections.ts";
import { Util_shallowEqual } from "../../base/util/equality.ts";
import { Util_parseInteger } from "../../base/util/texts.ts";
import { Loca_setTimeline } from "../../domain/locations/current-timeline.ts";
import { LocationStore } from "../../domain/locations/location-store.ts";
import { Loca_getInitialMapLocations } from "../../domain/locations/map-locations.ts";
import { Loca_findNearbyLocations } from "../../domain/locations/nearby-locations.ts";
import { Loca_getLocations, Loca_showKnownLocations } from "../../domain/locations/own-locations.ts";
import { Loca_setLocation } from "../../domain/locations/select-location.ts";
import { Plan_isFocusListActiveOn } from "../../domain/planner/focus-lists.ts";
import { SD_fetchLocationSmartData } from "../../domain/smart-data/fetch-smart-data.ts";
import { SmartDataStore } from "../../domain/smart-data/smart-data-store.ts";
import { Rout_replace } from "../../router/navigate.ts";
import type { RoutedPage } from "../../router/route.ts";
import { locationPageFromRoute, timelineModeFromRoute } from "../../router/routes/location.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import { Rout_lazyPage } from "../frame/lazy-page.tsx";
import { Rout_preloadPages } from "../frame/preload.ts";
import { OneLocationPage } from "./parts/page-frame.tsx";
import { Loca_SelectLocation } from "./select-location.tsx";

type Props = Pick<RoutedPage, "params" | "route">;

/** These pages are loaded later: the list of locations, with which many people begin, does not wait for them. */
const later = {
  AddLocation: Rout_lazyPage(async () => (await import("./add-location.tsx")).Loca_AddLocation),
  AddNote: Rout_lazyPage(async () => (await import("./add-note.tsx")).Loca_AddNotePage),
  Detail: Rout_lazyPage(async () => (await import("./location-detail.tsx")).Loca_LocationDetail),
  EditInfo: Rout_lazyPage(async () => (await import("./edit-info.tsx")).Loca_EditInfo),
  Event: Rout_lazyPage(async () => (await import("./timeline-detail.tsx")).Loca_TimelineDetailPage),
  Map: Rout_lazyPage(async () => (await import("./select-map.tsx")).Loca_SelectMap),
};
// Starts as soon as this module is loaded, and nothing waits for it.
void Rout_preloadPages(Object.values(later));

/**
 * One snapshot of both stores, for the first state and for every later update. A page sees a new
 * field of a store only once it is listed here. As readFor is not part of it, a change of a store
 * leaves that mark as it is.
 */
const readStores = () => ({
  locations: LocationStore.get().locations,
  nearbyLocations: LocationStore.get().nearbyLocations,
  searchLocations: LocationStore.get().searchLocations,
  downloadingLocations: LocationStore.get().downloadingLocations,
  timeline: LocationStore.get().timeline,
  selectedLocation: LocationStore.get().selectedLocation,
  selectedEvent: LocationStore.get().selectedEvent,
  searchText: LocationStore.get().searchText,
  address: LocationStore.get().address,
  smartStatus: SmartDataStore.get().status,
  smartData: SmartDataStore.get().data,
  smartDataOrdering: SmartDataStore.get().ordering,
});

type State = ReturnType<typeof readStores> & {
  /** The page for which the device's locations have been read. What it still lacks is not on the device. */
  readFor?: Props;
};

/** Shows the page about locations that the address names. */
export class LocationApp extends Base_Component<Props, State> {
  override state: State = readStores();
  /**
   * Tells a run of setPage, after its waits, whether the component is still mounted.
   */
  private isShown = false;

  /**
   * Listens before the first run starts, so that no change which the run causes in the stores is
   * missed.
   */
  override componentDidMount() {
    this.isShown = true;
    LocationStore.addChangeListener(this.onChange);
    SmartDataStore.addChangeListener(this.onChange);
    void this.setPage();
  }

  override componentDidUpdate(previous: Props) {
    // Changes of the state end up here as well. Without the comparison each run would start the
    // next, since it ends by setting the state.
    if (!Util_shallowEqual(previous, this.props)) void this.setPage();
  }

  override componentWillUnmount() {
    this.isShown = false;
    LocationStore.removeChangeListener(this.onChange);
    SmartDataStore.removeChangeListener(this.onChange);
  }

  tryRender() {
    return <div className="Loca_LocationApp">{this.renderPage()}</div>;
  }

  private renderPage() {
    const { locations, selectedLocation, selectedEvent, ...state } = this.state;
    switch (locationPageFromRoute(this.props.route)) {
      case "map":
        return <later.Map ownLocations={locations} downloadingLocations={state.downloadingLocations} />;
      case "addLocation":
        return <later.AddLocation address={state.address} focusLists={focusListsOfToday()} />;
      case "timeline": {
        // The store may still hold the location that was open before. Its timeline must not show
        // under the address of another one.
        const isThere = selectedLocation?.id === this.routeLocation();
        if (!selectedLocation || !isThere) return this.renderMissing();
        // The key gives another location a fresh page, so nothing that the old page held in its
        // own state carries over.
        return (
          <later.Detail
            key={selectedLocation.id}
            mode={timelineModeFromRoute(this.props.route)}
            location={selectedLocation}
            timeline={state.timeline}
            smartStatus={state.smartStatus}
            smartData={state.smartData}
            smartDataOrdering={state.smartDataOrdering}
          />
        );
      }
      // Events of type text have a page of their own; for other types the page for a new note
      // opens.
      case "detail":
        if (!selectedLocation || !selectedEvent) return this.renderMissing();
        if (selectedEvent.type === "text")
          return <later.Event locationId={selectedLocation.id} event={selectedEvent} />;
        return <later.AddNote location={selectedLocation} />;
      case "addnote":
        if (!selectedLocation) return this.renderMissing();
        return <later.AddNote location={selectedLocation} />;
      case "editinfo":
        if (!selectedLocation) return this.renderMissing();
        return <later.EditInfo location={selectedLocation} smartData={state.smartData} />;
      default:
        return (
          <Loca_SelectLocation
            locations={locations}
            nearbyLocations={state.nearbyLocations}
            searchLocations={state.searchLocations}
            downloadingLocations={state.downloadingLocations}
            searchText={state.searchText}
          />
        );
    }
  }

  /**
   * Tells "not read yet" from "not there". For an unknown id the page pulses while readFor is
   * unset or belongs to an earlier route; once the run for these very props has ended and the
   * location is still not selected, it goes to the list. Replacing the address keeps the dead page
   * out of the history.
   */
  private renderMissing() {
    const isRead = Util_shallowEqual(this.state.readFor, this.props);
    return (
      <OneLocationPage>
        {isRead ? <AppCore__ui__GoOn to={() => Rout_replace("/location")} /> : <AppCore__ui__Pulse />}
      </OneLocationPage>
    );
  }

  /**
   * Without a usable id this is NaN, which equals nothing. With undefined, a missing id would
   * match a missing selection in the comparison for the timeline.
   */
  private routeLocation = () => Util_parseInteger(this.props.params.id ?? "") ?? Number.NaN;

  /**
   * A field and not a method, so that adding and removing the listener get the same function,
   * bound to this component.
   */
  private onChange = () => this.setState(readStores());

  /** Shows at once what was read before, and then reads the device again. */
  private async setPage(): Promise<void> {
    // Kept from before the waits, to be compared afterwards with the props of that moment.
    const { props } = this;
    const page = locationPageFromRoute(props.route);
    const id = this.routeLocation();
    Loca_showKnownLocations();
    if (page === "timeline" && Util_findById(LocationStore.get().locations, id)) {
      Loca_setLocation(id);
      // Takes the selection into the state at once, ahead of the waits below.
      this.onChange();
    }
    const { selectedLocation } = LocationStore.get();
    // The page of facts gets them here and nowhere else: after the reading it falls into the last
    // branch, which looks for nearby locations. It needs no id from the address, as it goes by the
    // selection.
    if (page === "editinfo" && selectedLocation) void SD_fetchLocationSmartData(selectedLocation.id);
    // With no locations to show yet there is nothing to keep responsive, and the reading starts
    // right away.
    if (LocationStore.get().locations.length > 0) await AppCore_waitForIdle(); // reading thousands takes time
    await Loca_getLocations();
    // Going on would select the location of a page that was left, and put its facts in place of
    // those now on show.
    if (!this.isShown || !Util_shallowEqual(props, this.props)) return; // another page was opened meanwhile
    if (page === "timeline") {
      // Selected again, now that the locations have been read anew; the first time may have been
      // skipped because the location was not known yet.
      Loca_setLocation(id);
      void Loca_setTimeline(id);
      void SD_fetchLocationSmartData(id);
    } else if (page === "map") {
      void Loca_getInitialMapLocations();
    } else {
      void Loca_findNearbyLocations();
    }
    // Comes last, after the selection. If the props were marked as read any earlier, a page whose
    // location is just being selected would be sent to the list.
    this.setState({ ...readStores(), readFor: props });
  }
}

/**
 * Worked out at each rendering of the page that adds a location, by the time of that moment.
 */
function focusListsOfToday() {
  return store.getState().entities.focusLists.filter((list) => Plan_isFocusListActiveOn(list, new Date()));
}
