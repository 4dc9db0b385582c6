import { sendWatched } from "../../api/server-methods.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { IDB_locationRead, IDB_locationsDelete } from "../../storage/legacy-db/repositories.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import { Sync_whenEnded } from "../../sync/ask.ts";
import { holdSession, type SyncSession } from "../../sync/session.ts";
import { Loca_getLocations } from "./own-locations.ts";

/** Takes a location out of the person's own, on the server first. */
export async function Loca_removeStoreFromUser(location: number, { send = sendWatched } = {}): Promise<void> {
  Logg_trackEvent("Start", { label: "location.removeStoreFromUser" });
  const session = holdSession();
  await send("locations.removeStore", { location });
  session.check();
  await takeFromDevice(location);
  removeAfterSync(location, session).catch(simpleError); // nobody waits for it
}

/** A sync that has asked the server before brings the location back, and no later one takes it away. */
async function removeAfterSync(location: number, session: SyncSession): Promise<void> {
  await Sync_whenEnded();
  if ((await IDB_locationRead(location)) && session.isCurrent()) await takeFromDevice(location);
}

async function takeFromDevice(location: number): Promise<void> {
  await IDB_locationsDelete([location]).catch(() => {}); // it stays on the list, and can be removed again
  store.dispatch({ type: "SYNC_LOCATIONS" });
  await Loca_getLocations();
}
