import { isOnlineForSync } from "../../api/is-online.ts";
import type { Bus } from "../../base/bus.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { User_isLoggedIn } from "../../session/user.ts";
import type { LegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import { Sync_noteRun, Sync_reset, syncTurn } from "../../sync/ask.ts";
import { oneRunPerPerson } from "../../sync/one-run.ts";
import type { SyncSession } from "../../sync/session.ts";
import { Devi_discardSavedCopies } from "./sync/device-data/saved-copies.ts";

/** Prepares the regular sync, and starts its timer. For once a run, when the databases are open. */
export function Sync_initialise(legacyStore: LegacyStore, bus: Bus): void {
  const { value: time } = legacyStore.getlastDBupdate("sync");
  if (time !== 0) legacyStore.dispatch({ type: "common_SET_LAST_SYNC_TIME", time });

  const runIfPossible = async (session: SyncSession) => {
    const logger = createLogger("sync");
    if (!User_isLoggedIn()) return logger.log("user not logged in");
    // Between a redirect and the end of its login the token is the new person's, and the work another's.
    if (Auth_getStatus() !== "complete") return logger.log("user is still signing in");
    if (!(await isOnlineForSync())) return logger.log("not online");
    const { Sync_syncMaster } = await import("./sync/master.ts"); // no screen waits for its code
    if (!session.isCurrent() || Auth_getStatus() !== "complete") return;
    const run = Sync_syncMaster(logger, legacyStore, bus);
    Sync_noteRun(run);
    await run;
  };
  bus.registerHandler("sync", oneRunPerPerson(syncTurn, runIfPossible));
  Devi_discardSavedCopies().catch(simpleError); // the app may have ended in the middle of a sign-out
  Sync_reset(bus);
}
