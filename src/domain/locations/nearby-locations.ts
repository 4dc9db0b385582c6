/*
 * Asks the server for locations around the device, adds their distances and puts the outcome into
 * LocationStore as loading, success or failure. The request itself is shared with the map, which
 * keeps its own count of the latest question, so the two do not outdate each other.
 */
import { sendWatched } from "../../api/server-methods.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { err } from "../../base/log/crash-report.ts";
import { Util_latest } from "../../base/util/latest.ts";
import { User_hasAppPrivilege } from "../../session/user.ts";
import { selectCoordinates, store } from "../../storage/legacy-state/state-store.ts";
import type { Location } from "../../storage/rows/location.ts";
import { Loca_dispatch, LocationStore } from "./location-store.ts";
import { Loca_withDistances } from "./with-distance.ts";

const askNearby = Util_latest();
const radius = 1000; // metres

/** Everybody's locations around a place, for those who may add them to their own. */
export async function fetchLocationsAround(
  lat: number,
  lng: number,
  metres: number,
  send = sendWatched,
): Promise<Location[]> {
  const answer: Location[] | { locations?: Location[] } = await send("locations.getLocationsInRadius", {
    lat,
    lng,
    radius: metres,
  });
  const found = Array.isArray(answer) ? answer : (answer.locations ?? []); // servers differ in this
  // Overwrites any locationId the server sent, so both ids agree.
  return found.map((location) => ({ ...location, locationId: location.id }));
}

/** Looks for locations around the device. */
export async function Loca_findNearbyLocations({ send = sendWatched, report = err } = {}): Promise<void> {
  if (!User_hasAppPrivilege("manageLocations")) return;
  Logg_trackEvent("Start", { label: "location.findNearbyLocations" });
  // Taken before the position is checked: a call that ends in the GPS failure still outdates a
  // running request, whose late answer then cannot replace it.
  const isLatest = askNearby();
  // Those that were found last stay on show until the next answer.
  if (!LocationStore.get().nearbyLocations.locations?.length)
    Loca_dispatch("SET_NEARBY_LOCATIONS", { status: "loading" });
  const { lat, lon } = selectCoordinates(store.getState());
  // Compared with null because 0 is a real coordinate.
  if (lat === null || lon === null) {
    return Loca_dispatch("SET_NEARBY_LOCATIONS", { status: "failure", failureType: "GPS" });
  }
  try {
    const found = await fetchLocationsAround(lat, lon, radius, send);
    const locations = Loca_withDistances(found, lat, lon);
    if (isLatest()) Loca_dispatch("SET_NEARBY_LOCATIONS", { status: "success", locations });
  } catch (error) {
    report(error, { extra: { context: "Unable to get locations in radius" } });
    // An overtaken request is reported but not shown. The failure carries no locations, so the
    // next try begins with loading.
    if (isLatest()) Loca_dispatch("SET_NEARBY_LOCATIONS", { status: "failure", failureType: "Other" });
  }
}
