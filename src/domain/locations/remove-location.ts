import { sendWatched } from "../../api/server-methods.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { IDB_locationRead, IDB_locationsDelete } from "../../storage/legacy-db/repositories.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import { syncTurn } from "../../sync/ask.ts";
import { oneRunAtATime } from "../../sync/one-run.ts";
import { holdSession, type SyncSession } from "../../sync/session.ts";
import { Loca_getLocations } from "./own-locations.ts";

/** What was removed here, and not added again since. */
const removed = new Set<number>();

export const forgetRemoval = (location: number): unknown => removed.delete(location);

/** Takes a location out of the person's own, on the server first. */
export async function Loca_removeStoreFromUser(location: number, { send = sendWatched } = {}): Promise<void> {
  Logg_trackEvent("Start", { label: "location.removeStoreFromUser" });
  const session = holdSession();
  await send("locations.removeStore", { location });
  session.check();
  removed.add(location);
  await takeFromDevice(location);
  removeAfterSync(location, session).catch(simpleError); // nobody waits for it
}

/** A sync that has asked the server before brings the location back, and no later one takes it away. */
const removeAfterSync = (location: number, session: SyncSession): Promise<void> =>
  oneRunAtATime(syncTurn, async () => {
    const isBack = removed.has(location) && (await IDB_locationRead(location));
    if (isBack && session.isCurrent()) await takeFromDevice(location);
  })();

async function takeFromDevice(location: number): Promise<void> {
  await IDB_locationsDelete([location]).catch(() => {}); // it stays on the list, and can be removed again
  store.dispatch({ type: "SYNC_LOCATIONS" });
  await Loca_getLocations();
}
