/*
 * Searches locations by name on the server and puts the result, with distances from the stored
 * coordinates, into the location store. Searches may overlap, and only the one asked for last may
 * write its answer.
 */
import { Serv_send } from "../api/server-methods.ts";
import { Logg_trackEvent } from "../base/log/analytics.ts";
import { Util_latest } from "../base/util/latest.ts";
import { selectCoordinates, store } from "../storage/legacy-state/state-store.ts";
import type { Location } from "../storage/rows/location.ts";
import { Loca_dispatch } from "./location-store.ts";
import { Loca_withDistances } from "./with-distance.ts";

const askForText = Util_latest();

/** Looks for locations among everybody's, by name. */
export async function Loca_getSearchLocations(text: string, { send = Serv_send } = {}): Promise<void> {
  Logg_trackEvent("Start", { label: "location.getSearchLocations" });
  const { lat, lon } = selectCoordinates(store.getState());
  // Has to be taken before the wait: a later search then makes this one outdated, and its late
  // answer is dropped below.
  const isLatest = askForText();
  const answer: { locations?: Location[] } = await send("locations.search", { locationName: text.trim() });
  if (!isLatest()) return;
  // An answer without locations counts as an empty result, still with status "success".
  const found = (answer.locations ?? []).map((location) => ({ ...location, locationId: location.id }));
  Loca_dispatch("SET_SEARCH_LOCATIONS", {
    status: "success",
    locations: Loca_withDistances(found, lat, lon),
  });
}
