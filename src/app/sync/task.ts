import { isOnline } from "../../api/is-online.ts";
import type { Bus } from "../../base/bus.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { DS_getData } from "../../base/store/data-store.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_second } from "../../base/util/time.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { User_isLoggedIn } from "../../session/user.ts";
import type { LegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import { oneRunAtATime } from "../../sync/one-run.ts";
import { Devi_discardSavedCopies } from "./device-data/saved-copies.ts";
import { Sync_syncMaster } from "./master.ts";

let timer: ReturnType<typeof setInterval> | undefined;
let running: Promise<unknown> = Promise.resolve();

/** Prepares the regular sync, and starts its timer. For once a run, when the databases are open. */
export function Sync_initialise(legacyStore: LegacyStore, bus: Bus): void {
  const { value: time } = legacyStore.getlastDBupdate("sync");
  if (time !== 0) legacyStore.dispatch({ type: "common_SET_LAST_SYNC_TIME", time });

  const run = async () => {
    const logger = createLogger("sync");
    if (!User_isLoggedIn()) return logger.log("user not logged in");
    // Between a redirect and the end of its login the token is the new person's, and the work another's.
    if (Auth_getStatus() !== "complete") return logger.log("user is still signing in");
    if (!(await isOnline())) return logger.log("not online");
    if (Auth_getStatus() !== "complete") return;
    const current = Sync_syncMaster(logger, legacyStore, bus);
    running = current.catch(() => {});
    await current;
  };
  bus.registerHandler("sync", oneRunAtATime("Quelby sync", run));
  Devi_discardSavedCopies().catch(simpleError); // the app may have ended in the middle of a sign-out
  Sync_reset(bus);
}

/** Resolves when no sync is running, or after five seconds: a request may never be answered. */
export async function Sync_whenIdle(): Promise<void> {
  await Promise.race([running, Util_sleep(5 * Util_second)]);
}

/** Queues a sync; settles with the run that follows. */
export function Sync_sync(label: string, bus: Bus): Promise<void> {
  return bus.addTask("sync", label);
}

/** Starts the timer of the regular sync anew. */
export function Sync_reset(bus: Bus): void {
  Sync_stop();
  timer = setInterval(() => {
    Sync_sync("Regular sync", bus).catch(() => {}); // the bus reports it
  }, DS_getData().syncInterval);
}

export function Sync_stop(): void {
  clearInterval(timer);
}
