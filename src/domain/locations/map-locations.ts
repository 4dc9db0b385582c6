import { sendWatched } from "../../api/server-methods.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { Util_latest } from "../../base/util/latest.ts";
import { User_hasAppPrivilege } from "../../session/user.ts";
import { selectCoordinates, store } from "../../storage/legacy-state/state-store.ts";
import { fetchLocationsAround } from "./nearby-locations.ts";

/** Of everything that the map asks for, the latest answer counts. */
export const askForMap = Util_latest();

/** Shows the locations around the device on the map. */
export async function Loca_getInitialMapLocations({ send = sendWatched } = {}): Promise<void> {
  if (!User_hasAppPrivilege("manageLocations")) return;
  Logg_trackEvent("Start", { label: "location.getInitialMapLocations" });
  const { lat, lon } = selectCoordinates(store.getState());
  if (!lat || !lon) return;
  const isLatest = askForMap();
  const locations = await fetchLocationsAround(lat, lon, 1000, send);
  if (isLatest()) store.dispatch({ type: "location_MAP_LOCATIONS", locations });
}
