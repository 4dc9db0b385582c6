import { Acti_initialise } from "../../activities/visit.ts";
import type { Bus } from "../../base/bus.ts";
import { Plat_recoverPath } from "../../base/device/recovery.ts";
import { err, simpleError } from "../../base/log/crash-report.ts";
import { hashHistory } from "../../router/history.ts";
import { Rout_toHome } from "../../router/home.ts";
import { Rout_push } from "../../router/navigate.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { askForLastingStorage } from "../../storage/disk.ts";
import { IDB_currentLegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import type { LegacyEntityStore } from "../../storage/legacy-state/state-store.ts";
import { Uplo_resumePhotoUploads } from "../../sync/uploads/photos.ts";
import { Auth_loginSync } from "../sign-in/login-sync.ts";
import { Auth_startLogin } from "../sign-in/single-sign-on.ts";
import { startedAfterConsent } from "./milestones.ts";
import { watchPosition } from "./position-watch.ts";
import { signInAfresh } from "./sign-in-afresh.ts";

const collaborators = {
  resumePhotoUploads: Uplo_resumePhotoUploads,
  startLogin: Auth_startLogin,
  signInAfresh,
  loginSync: Auth_loginSync,
  recoverPath: Plat_recoverPath,
  toHome: Rout_toHome,
};

/** What must wait for the person's consent: once a run, at the end of the load or after Accept. */
export async function App_startAfterConsent(
  bus: Bus,
  lists: LegacyEntityStore,
  deps: Partial<typeof collaborators> = {},
): Promise<void> {
  const use = { ...collaborators, ...deps };
  try {
    await globalThis.deviceShell?.imageCache?.initialise({
      debug: !ENV.isProduction,
      withCredentials: true,
    });
    await use.resumePhotoUploads();
  } catch (error) {
    simpleError(error);
  }
  watchPosition(lists);
  void askForLastingStorage();

  startedAfterConsent.reach();
  const status = Auth_getStatus();
  switch (status) {
    case "ready":
      void use.startLogin();
      break;
    case "pending-automatic-login":
      await use.signInAfresh();
      break;
    case "pending-sync":
      void use.loginSync(bus);
      break;
    case "complete":
      await showSignedIn(lists, use);
      break;
    case "dev-select":
    case "logged-out":
      break;
    case "failure":
    case "syncing":
    case "waiting-for-internet":
    case "waiting-for-redirect":
      err(`Unexpected auth state: ${status}`);
      break;
    default:
      err(`Unhandled auth state: ${status satisfies never}`);
  }
}

async function showSignedIn(
  lists: LegacyEntityStore,
  { recoverPath, toHome }: typeof collaborators,
): Promise<void> {
  lists.dispatch({ type: "SYNC_ALL" });
  void Acti_initialise(IDB_currentLegacyStore);
  const interrupted = await recoverPath();
  const [route] = hashHistory.current().split("?");
  if (!route || route === "/") await toHome(true);
  if (interrupted) Rout_push(interrupted); // so that going back leads home
}
