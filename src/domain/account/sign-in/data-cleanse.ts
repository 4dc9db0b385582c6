import { Cust_flowImageCacheCleanup } from "../../../base/config/preferences.ts";
import { askShell } from "../../../base/device/patience.ts";
import { logout as forgetReportedPerson } from "../../../base/log/crash-report.ts";
import { Logg_identifyLoggedOut } from "../../../base/log/guides.ts";
import { DS_initialData } from "../../../base/store/app-data.ts";
import { DS_setData } from "../../../base/store/data-store.ts";
import { Util_sleep } from "../../../base/util/async.ts";
import { Rout_forgetTabReturns } from "../../../router/tab-returns.ts";
import { Rout_forgetWaysBack } from "../../../router/way-back.ts";
import { keptCredentials, type Owner } from "../../../session/kept-credentials.ts";
import { markSignedOut } from "../../../session/sign-in-mark.ts";
import { cachedImages } from "../../../storage/device-db/device-db.ts";
import { IDB_currentLegacyStore } from "../../../storage/legacy-db/legacy-store.ts";
import { store } from "../../../storage/legacy-state/state-store.ts";
import { Stor_migrate } from "../../../storage/local-storage/migrate.ts";
import { Sync_stop } from "../../../sync/ask.ts";
import { LocationStore } from "../../locations/location-store.ts";
import { PlannerStore } from "../../planner/planner-store.ts";
import { SmartDataStore } from "../../smart-data/smart-data-store.ts";
import { Rpts_deleteStateData } from "../../visits/report-state.ts";
import { ActivityStore } from "../../visits/visit-store.ts";
import { SettingsStore } from "../settings-store.ts";
import {
  changeKeptWork,
  Devi_confirmSavedCopies,
  forgetUnusedToken,
} from "../sync/device-data/saved-copies.ts";
import { releaseUploadsOf } from "./release-uploads.ts";
import { replaceDatabases } from "./replace-databases.ts";

const imageFilesPatience = 3000;

type Options = {
  /** The person's unsent work was copied to the device's own database: the copies become the work. */
  workIsSaved?: boolean;
  /** Who leaves: the device need not hold their files any longer. */
  leaving?: Owner;
};

const collaborators = { replaceDatabases, confirmSavedCopies: Devi_confirmSavedCopies };

let current: Promise<void> | undefined;

/**
 * Wipes the signed-in person's data from the device. Later callers share the running cleanse, and fail with
 * one that failed: only a new start of the app helps then.
 */
export function Auth_cleanse(options: Options = {}, deps: Partial<typeof collaborators> = {}): Promise<void> {
  current ??= cleanse(options, { ...collaborators, ...deps }).then(() => {
    current = undefined;
  });
  return current;
}

async function cleanse(options: Options, deps: typeof collaborators): Promise<void> {
  DS_setData("CleanseInitiated", () => ({ cleanse: { status: "in-progress" } }));
  Sync_stop();
  try {
    const dropsCachedImages = Cust_flowImageCacheCleanup();
    // The sign-in goes first: ended in the middle, the app must not start with it and half the data. And it goes as
    // the copies begin to count, or their originals would be sent, too.
    await changeKeptWork(async () => {
      if (options.workIsSaved) await deps.confirmSavedCopies();
      await markSignedOut();
    });
    forgetPerson();
    await Promise.all([
      deps.replaceDatabases(),
      Promise.race([clearImageFiles(), Util_sleep(imageFilesPatience)]),
      options.leaving && letGoOf(options.leaving, options),
    ]);
    if (dropsCachedImages) await cachedImages().clear();
    DS_setData("CleanseSuccess", () => ({ cleanse: { status: "ready" } }));
  } catch (error) {
    DS_setData("CleanseFailed", () => ({ cleanse: { status: "failure", error } }));
    throw error;
  }
}

/**
 * Lets go of the person's files and token. A log-out ends the session, and the token with it; after a safe one the
 * device still sends with it what waits.
 */
async function letGoOf(person: Owner, options: Options): Promise<void> {
  await releaseUploadsOf(person, options);
  if (options.workIsSaved) await forgetUnusedToken(person);
  else await keptCredentials.delete(person);
}

/** Empties local storage and everything in memory that is the person's. */
function forgetPerson(): void {
  IDB_currentLegacyStore?.logout();
  localStorage.clear();
  store.dispatch({ type: "common_CLEAR_DATA" });
  for (const pageStore of [ActivityStore, LocationStore, PlannerStore, SettingsStore, SmartDataStore])
    pageStore.reset();
  Rpts_deleteStateData();
  Rout_forgetTabReturns();
  Rout_forgetWaysBack();
  DS_setData("CleanseDataCleared", ({ auth, safeLogout }) => ({
    ...DS_initialData(),
    cleanse: { status: "in-progress" },
    onLoad: { status: "success" },
    auth,
    safeLogout,
  }));
  Stor_migrate();
  forgetReportedPerson();
  Logg_identifyLoggedOut();
}

async function clearImageFiles(): Promise<void> {
  const cache = globalThis.deviceShell?.imageCache;
  if (cache) await askShell("imageCache.clear", () => cache.clear());
}
