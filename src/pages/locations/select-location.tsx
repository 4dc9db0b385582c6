/*
 * Puts together the page for finding a location: a search box on top, up to three lists below it,
 * and floating buttons that lead to the map and, with the privilege, to adding a location. The
 * component keeps no search state of its own. A change in the box goes to search(), which
 * dispatches the text and sends a request, and the lists show whatever the owner passes down next.
 * An effect repeats the nearby search once the device's position becomes known.
 */
import { useEffect, useMemo } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { IconButton } from "../../app-core/controls/icon-button.tsx";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { AppCore__ui__SearchBox } from "../../app-core/ui/search-box.tsx";
import { useLegacyState } from "../../app-core/use-legacy-state.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { Loca_addLocationToUser } from "../../domain/locations/add-location-to-user.ts";
import { type FoundLocations, Loca_dispatch } from "../../domain/locations/location-store.ts";
import { Loca_findNearbyLocations } from "../../domain/locations/nearby-locations.ts";
import { Loca_getSearchLocations } from "../../domain/locations/search-locations.ts";
import type { ListedLocation } from "../../domain/locations/with-distance.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { Rout_toAddLocation, Rout_toLocationMap } from "../../router/routes/location.ts";
import { User_hasAppPrivilege } from "../../session/user.ts";
import { Navi_DefaultTopBar, Navi_LeftMenuButton } from "../frame/app-bar.tsx";
import { Acti_ContinueReport } from "../start/continue-report.tsx";
import { FloatingButtons } from "./floating-buttons.tsx";
import {
  Loca_AvailableLocationsList,
  Loca_DeviceLocationsList,
  Loca_NearbyLocationsList,
} from "./parts/select-location-lists.tsx";
import "../../css/icons.css";
import "./select-location.css";

type Props = {
  locations: readonly ListedLocation[];
  nearbyLocations: FoundLocations;
  searchLocations: FoundLocations;
  /**
   * Ids of locations that are being fetched; the button of such a location is disabled meanwhile.
   */
  downloadingLocations: ReadonlySet<number>;
  searchText: string;
  /**
   * This and addLocation fall back to the real functions when left out; tests pass their own.
   */
  findNearby?: typeof Loca_findNearbyLocations;
  addLocation?: typeof Loca_addLocationToUser;
};

/** The way into the locations: those around, those on the device, and those that a search finds. */
export function Loca_SelectLocation(props: Props) {
  const { locations, nearbyLocations, searchLocations, downloadingLocations, searchText } = props;
  const { findNearby = Loca_findNearbyLocations, addLocation = Loca_addLocationToUser } = props;
  // The first page is often there before the device knows where it is.
  const isPlaceKnown = useLegacyState(({ common }) => common.lat !== null && common.lon !== null);
  // A failure of another kind does not count, because a position that turns up later would not
  // cure it.
  const hasLackedPlace = nearbyLocations.failureType === "GPS";
  // Runs when the later of the two conditions comes true. If the nearby search fails with "GPS"
  // while lat is null, nothing happens yet; when the coordinates arrive, isPlaceKnown turns true
  // and one search starts. Further moves leave the flag true and start none. A caller's findNearby
  // has to stay the same function between renders, as a new one would run the effect again.
  useEffect(() => {
    if (isPlaceKnown && hasLackedPlace) void findNearby();
  }, [isPlaceKnown, hasLackedPlace, findNearby]);
  // Stays the same Set for as long as the locations array does, so typing in the search box need
  // not hand the lists a new one.
  const ownLocationIds = useMemo(() => new Set(locations.map(({ id }) => id)), [locations]);
  // Without this privilege the lists of nearby and of found locations are not rendered at all. The
  // device's list gets the flag too, and offers no removal without it.
  const manageLocations = User_hasAppPrivilege("manageLocations");
  const common = { ownLocationIds, downloadingLocations, searchText, manageLocations, addLocation };
  const deps = Base_commonDeps();
  return (
    <AppCore__page__Page
      deps={deps}
      header={
        <>
          <Navi_DefaultTopBar
            title={I18N_translate("pageTitles.location")}
            leftButton={<Navi_LeftMenuButton />}
          />
          {!User_hasAppPrivilege("planner") && <Acti_ContinueReport />}
          <div className="Loca_SelectLocation_search">
            <AppCore__ui__SearchBox
              deps={deps}
              placeholder={I18N_translate("report.selectStore.preText")}
              searchTerm={searchText}
              onChange={search}
            />
          </div>
        </>
      }
    >
      <div className="Loca_SelectLocation_locations">
        {manageLocations && <Loca_NearbyLocationsList {...common} nearbyLocations={nearbyLocations} />}
        <Loca_DeviceLocationsList {...common} locations={locations} />
        {manageLocations && <Loca_AvailableLocationsList {...common} searchLocations={searchLocations} />}
      </div>
      <FloatingButtons>
        {User_hasAppPrivilege("addLocations") && (
          <IconButton label={I18N_translate("locations.addLocation")} onClick={Rout_toAddLocation}>
            <span className="icon icon-plus" />
          </IconButton>
        )}
        <IconButton label={I18N_pickCurrent({ enGB: "Map" })} onClick={Rout_toLocationMap}>
          <span className="icon icon-map" />
        </IconButton>
      </FloatingButtons>
    </AppCore__page__Page>
  );
}

/**
 * Receives the whole text at each change of the box. It uses nothing from the component, so it can
 * live outside and stay the same function between renders.
 */
function search(text: string): void {
  Logg_trackEvent("Start", { label: "location.searchLocation" });
  // The text is dispatched before the request is sent, so narrowing the lists does not wait for
  // the server.
  Loca_dispatch("SEARCH_LOCATION", text);
  // Not awaited: requests for successive texts may overlap, and an answer to an older text that
  // comes late is dropped.
  void Loca_getSearchLocations(text);
}
