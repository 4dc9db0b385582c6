/*
 * Asks the server for locations by name and puts the answer, with distances, into the location
 * store. Searches may overlap: one for which isLatest() no longer holds leaves the store alone,
 * though its error still reaches the caller.
 */
import { sendWatched } from "../../api/server-methods.ts";
import type { LoadStatus } from "../../base/dispatcher.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { Util_latest } from "../../base/util/latest.ts";
import { selectCoordinates, store } from "../../storage/legacy-state/state-store.ts";
import type { Location } from "../../storage/rows/location.ts";
import { Loca_dispatch, LocationStore } from "./location-store.ts";
import { Loca_withDistances } from "./with-distance.ts";

const askForText = Util_latest();

/** Looks for locations among everybody's, by name. */
export async function Loca_getSearchLocations(text: string, { send = sendWatched } = {}): Promise<void> {
  Logg_trackEvent("Start", { label: "location.getSearchLocations" });
  // The position is taken before the request, so distances count from where the device was when
  // the search began.
  const { lat, lon } = selectCoordinates(store.getState());
  const isLatest = askForText();
  showUnanswered("loading");
  let answer: { locations?: Location[] };
  try {
    answer = await send("locations.search", { locationName: text.trim() });
  } catch (error) {
    if (isLatest()) showUnanswered("failure");
    throw error;
  }
  if (!isLatest()) return;
  // An answer without a list counts as a success with nothing found, and so empties the earlier
  // results.
  const found = (answer.locations ?? []).map((location) => ({ ...location, locationId: location.id }));
  Loca_dispatch("SET_SEARCH_LOCATIONS", {
    status: "success",
    locations: Loca_withDistances(found, lat, lon),
  });
}

/** What was found last stays on show until the next answer. */
function showUnanswered(status: Exclude<LoadStatus, "success">): void {
  if (LocationStore.get().searchLocations.locations?.length) return;
  Loca_dispatch("SET_SEARCH_LOCATIONS", { status, locations: [] });
}
