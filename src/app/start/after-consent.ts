/*
 * Carries out the part of the start that depends on consent, then splits on the sign-in status. A
 * complete sign-in is synced and the person is led back to where they were; any other is handed to
 * the code that takes up a sign-in. Both ways reach startedAfterConsent, by which the link handler
 * tells whether the start or the link itself has to go on with a sign-in.
 */
import type { Bus } from "../../base/bus.ts";
import { askShell } from "../../base/device/patience.ts";
import { Plat_isCapturePath, Plat_recoverPath } from "../../base/device/recovery.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { Acti_initialise } from "../../domain/visits/visit.ts";
import { hashHistory } from "../../router/history.ts";
import { Rout_toHome } from "../../router/home.ts";
import { Rout_push } from "../../router/navigate.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { askForLastingStorage } from "../../storage/disk.ts";
import { IDB_currentLegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import type { LegacyEntityStore } from "../../storage/legacy-state/state-store.ts";
import { Uplo_resumePhotoUploads } from "../../sync/uploads/photos.ts";
import { startedAfterConsent } from "./milestones.ts";
import { watchPosition } from "./position-watch.ts";
import type { WaysOn } from "./take-up-sign-in.ts";

const collaborators = {
  resumePhotoUploads: Uplo_resumePhotoUploads,
  recoverPath: Plat_recoverPath,
  toHome: Rout_toHome,
};

/** What must wait for the person's consent: once a run, at the end of the load or after Accept. */
export async function App_startAfterConsent(
  bus: Bus,
  lists: LegacyEntityStore,
  deps: Partial<typeof collaborators & WaysOn> = {},
): Promise<void> {
  // What a caller passes wins over the defaults, key by key; a key passed as undefined would
  // replace its default too.
  const use = { ...collaborators, ...deps };
  await initialiseImageCache();
  // A failed resume is reported and does not hold up the rest of the start.
  await use.resumePhotoUploads().catch(simpleError);
  watchPosition(lists);
  void askForLastingStorage();

  if (Auth_getStatus() === "complete") {
    startedAfterConsent.reach();
    return showSignedIn(lists, use);
  }
  // Loaded before the milestone is reached. The other way round, a link that arrives during the
  // download could start the login sync itself, and takeUpSignIn would then run beside it.
  const { takeUpSignIn } = await import("./take-up-sign-in.ts");
  startedAfterConsent.reach(); // links now take the sign-in further themselves: its status must be read at once
  await takeUpSignIn(bus, deps);
}

async function initialiseImageCache(): Promise<void> {
  const cache = globalThis.deviceShell?.imageCache;
  const options = { debug: !ENV.isProduction, withCredentials: true };
  if (cache) await askShell("imageCache.initialise", () => cache.initialise(options));
}

async function showSignedIn(
  lists: LegacyEntityStore,
  { recoverPath, toHome }: typeof collaborators,
): Promise<void> {
  lists.dispatch({ type: "SYNC_ALL" });
  void Acti_initialise(IDB_currentLegacyStore);
  const interrupted = await recoverPath();
  const loading = "/loading"; // the app ended while a page was being opened: nothing opens it any more
  if (hashHistory.current() === loading) hashHistory.replace("/");
  // An address of "/loading" has just become "/" and so leads home, while "/search?q=1" gives
  // "/search" and stays.
  const [route] = hashHistory.current().split("?");
  if (!route || route === "/") await toHome(true);
  if (!interrupted || interrupted === loading) return;
  if (Plat_isCapturePath(interrupted)) {
    const { reopenCapture } = await import("../../domain/visits/open-capture.ts");
    // If reopening fails, the error is reported and the path is still pushed below.
    await reopenCapture(interrupted).catch(simpleError);
  }
  Rout_push(interrupted); // so that going back leads home
}
