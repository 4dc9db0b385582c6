import type { Map as LeafletMap } from "leaflet";
import { sendWatched } from "../../../api/server-methods.ts";
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { Util_haversineKm } from "../../../base/util/distance.ts";
import { askForMap } from "../../../domain/locations/map-locations.ts";
import { fetchLocationsAround } from "../../../domain/locations/nearby-locations.ts";
import { User_hasAppPrivilege } from "../../../session/user.ts";
import { store } from "../../../storage/legacy-state/state-store.ts";
import type { Location } from "../../../storage/rows/location.ts";

const lowestZoom = 10;

/** Looks for everybody's locations in the part of the map that is shown, unless that is too large. */
export async function Loca_searchMapBounds(
  view: Pick<LeafletMap, "getBounds" | "getZoom">,
  { send = sendWatched } = {},
): Promise<void> {
  if (!User_hasAppPrivilege("manageLocations")) return;
  Logg_trackEvent("Start", { label: "location.searchMapBounds" });
  const isLatest = askForMap();
  if (view.getZoom() < lowestZoom) return show([]);
  const center = view.getBounds().getCenter();
  const corner = view.getBounds().getNorthEast();
  const km = Util_haversineKm(center.lat, center.lng, corner.lat, corner.lng, 2);
  const found = await fetchLocationsAround(center.lat, center.lng, Math.round(1000 * km), send);
  if (isLatest()) show(found);
}

/** Forgets the locations that were found: the next map begins with the person's own. */
export function clearMapLocations(): void {
  Logg_trackEvent("Start", { label: "location.clearMapLocations" });
  askForMap();
  show([]);
}

function show(locations: Location[]): void {
  store.dispatch({ type: "location_MAP_LOCATIONS", locations });
}
