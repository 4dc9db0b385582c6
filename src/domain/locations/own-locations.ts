import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { IDB_locationsReadAll } from "../../storage/legacy-db/repositories.ts";
import { selectCoordinates, store } from "../../storage/legacy-state/state-store.ts";
import { Loca_dispatch, LocationStore } from "./location-store.ts";
import { type ListedLocation, Loca_withDistances } from "./with-distance.ts";

/** The person's locations, the nearest first when it is known where the device is. */
export async function Loca_readLocations(): Promise<ListedLocation[]> {
  const { lat, lon } = selectCoordinates(store.getState());
  return Loca_withDistances(await IDB_locationsReadAll().catch(() => []), lat, lon);
}

/** Reads the person's locations for the pages. */
export async function Loca_getLocations(): Promise<void> {
  Logg_trackEvent("Start", { label: "location.getLocations" });
  Loca_dispatch("SET_LOCATIONS", await Loca_readLocations());
}

/** Gives the pages what the start of the app has read already, for as long as they have nothing of their own. */
export function Loca_showKnownLocations(): void {
  const { entities, common } = store.getState();
  if (LocationStore.get().locations.length > 0 || entities.locations.length === 0) return;
  Loca_dispatch("SET_LOCATIONS", Loca_withDistances(entities.locations, common.lat, common.lon));
}
