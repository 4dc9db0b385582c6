/*
 * Runs the start as one fixed sequence: the device's shell, environment and crash reporting,
 * databases, stored sign-in, language, background work, and at last consent with what hangs on it.
 * A wrapper around the sequence turns a failure into a status in the data store and marks the load
 * as ended either way. On its way the sequence reaches milestones by which links and activity
 * tracking know how far the start has got. It is meant for one run per page, since its steps set
 * up handlers and timers.
 */
import type { Bus } from "../../base/bus.ts";
import { askShell } from "../../base/device/patience.ts";
import { Plat_initSounds } from "../../base/device/sounds.ts";
import { Logg_startTimer, Logg_trackEvent } from "../../base/log/analytics.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { Cust_loadFeatureFlags } from "../../domain/account/customer-settings.ts";
import { Auth_checkInactivity } from "../../domain/account/inactivity.ts";
import { Auth_restoreStoredLogin } from "../../domain/account/restore.ts";
import { followSignInsElsewhere } from "../../domain/account/sign-ins-elsewhere.ts";
import { Sync_initialise } from "../../domain/account/sync-task.ts";
import { Flow_followOtherTabs } from "../../domain/reports/report-updates.ts";
import { I18N_restoreLanguage } from "../../i18n/server-language.ts";
import { deviceDBInitialise } from "../../storage/device-db/device-db.ts";
import { IDB_createLegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import { IDB_open } from "../../storage/legacy-db/open.ts";
import type { LegacyEntityStore } from "../../storage/legacy-state/state-store.ts";
import { Stor_migrate } from "../../storage/local-storage/migrate.ts";
import { DB_open } from "../../storage/main-db/main-db.ts";
import { Uplo_resetTransientUploads } from "../../sync/uploads/reset.ts";
import { App_startAfterConsent } from "./after-consent.ts";
import { applyUpdateAtStart } from "./apply-update.ts";
import { startDeviceSync, startLater, startReportPrune, startTodoWork } from "./background-work.ts";
import { isConsentGiven, readConsent } from "./consent.ts";
import { followLanguage } from "./language.ts";
import {
  applyServerPreferences,
  guardRendering,
  installCrashReporting,
  noteUnreadNotifications,
  receivePushMessages,
  recordActiveUnits,
  takeUpStoredEnvironment,
} from "./load-steps.ts";
import { databasesDeclared, loadEnded, signInRestored } from "./milestones.ts";
import { exposeRunningApp, followTestDriver } from "./window-interface.ts";

/** Brings the app up. Never rejects: a failure ends on the error card, and nothing tries again. */
export async function App_onLoad(
  bus: Bus,
  lists: LegacyEntityStore,
  { openLegacyDatabase = IDB_open } = {},
): Promise<void> {
  try {
    await load(bus, lists, openLegacyDatabase);
  } catch (error) {
    DS_setData("OnLoadFailed", () => ({ onLoad: { status: "failure", error } }));
    simpleError(error);
    globalThis.deviceShell?.hideSplashScreen(); // it covers the card
  }
  // Reached after a failure too, so whoever waits for it, such as the page preload, still goes on.
  // The status is already in the store by then: a login link reads it right after this wait, and
  // signs in only on success.
  loadEnded.reach();
}

/** Each step needs those above it. What is not awaited only starts here, and reports its own failures. */
async function load(bus: Bus, lists: LegacyEntityStore, openLegacyDatabase: typeof IDB_open): Promise<void> {
  const shell = globalThis.deviceShell;
  // Waited for first, because the steps below use parts of the shell such as push and updates.
  if (shell) await askShell("ready", () => shell.ready);
  receivePushMessages();
  const timer = Logg_startTimer();
  guardRendering();
  // Has to come before crash reporting, which reads ENV.isProduction: the stored record may change
  // that value.
  takeUpStoredEnvironment();
  installCrashReporting();

  Stor_migrate();
  DB_open();
  deviceDBInitialise();
  // Until this point App_trackActivity writes nothing, as it would need the main database.
  databasesDeclared.reach();
  // Needs the device database, which holds the mark of an awaited sign-in. It comes before the
  // stored sign-in is restored, since an update starts the page anew and that work would be lost.
  await applyUpdateAtStart();
  const legacyStore = await IDB_createLegacyStore(await openLegacyDatabase(), lists);

  await Auth_restoreStoredLogin();
  followSignInsElsewhere();
  Flow_followOtherTabs();
  await followLanguage();
  // Sign-on redirects wait for this, so the up to five seconds that followLanguage may take hold
  // them up as well.
  signInRestored.reach();
  await Uplo_resetTransientUploads();
  // Must not be awaited: it waits for loadEnded, which is reached only after this function has
  // finished, so the start would hang for good.
  void startLater();
  await recordActiveUnits();
  void Cust_loadFeatureFlags();
  Plat_initSounds();

  Sync_initialise(legacyStore, bus);
  void startTodoWork(bus);
  void noteUnreadNotifications();
  followTestDriver(bus);
  // Caught here so that a failed read does not end the start; isConsentGiven reads the answer
  // again below and shows the prompt if need be.
  const consentRead = readConsent().catch(simpleError);
  startDeviceSync(bus, consentRead);

  await I18N_restoreLanguage();
  exposeRunningApp(bus, lists, legacyStore);
  applyServerPreferences();
  startReportPrune();

  await consentRead; // on a device's first start the answer is only being written
  // Without consent the load still ends as a success, with the prompt on screen.
  // App_acceptPrivacyPolicy then makes this call later.
  if (await isConsentGiven()) await App_startAfterConsent(bus, lists);
  globalThis.deviceShell?.hideSplashScreen();
  void Auth_checkInactivity();
  DS_setData("OnLoadSucceeded", ({ user }) => ({
    onLoad: { status: "success" },
    forcedLogoutCanLogoutWithoutWarning: !!user,
  }));
  Logg_trackEvent("OnLoadComplete", { time: timer.getDurationInWholeSeconds() });
}
