import { sendWatched } from "../../api/server-methods.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { IDB_locationsDelete } from "../../storage/legacy-db/repositories.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import { holdSession } from "../../sync/session.ts";
import { Loca_getLocations } from "./own-locations.ts";

/** Takes a location out of the person's own, on the server first. */
export async function Loca_removeStoreFromUser(location: number, { send = sendWatched } = {}): Promise<void> {
  Logg_trackEvent("Start", { label: "location.removeStoreFromUser" });
  const session = holdSession();
  await send("locations.removeStore", { location });
  session.check();
  await IDB_locationsDelete([location]).catch(() => {}); // the next sync takes it away, too
  store.dispatch({ type: "SYNC_LOCATIONS" });
  await Loca_getLocations();
}
