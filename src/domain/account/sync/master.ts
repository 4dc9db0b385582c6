/*
 * Asks the server for changes, forms and fixes since the stored time, saves them together and only
 * then moves that time on, so a sync that breaks off is repeated over the same span.
 * Sync_syncMaster puts the busy sign and the handling of errors around sync, which does the work
 * in order. The session held at the start is checked after the longer waits, so that one person's
 * answer is not stored for the next. If the server demands a logout and nothing is left to send,
 * the sync ends without saving.
 */
import { Serv_send } from "../../../api/server-methods.ts";
import type { Bus } from "../../../base/bus.ts";
import { Logg_startTimer, Logg_trackEvent } from "../../../base/log/analytics.ts";
import type { Logger } from "../../../base/log/logger.ts";
import { DS_setData } from "../../../base/store/data-store.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { Util_unixTime } from "../../../base/util/date-value.ts";
import { E2E_SyncSuccess } from "../../../base/window-events.ts";
import type { LegacyStore } from "../../../storage/legacy-db/legacy-store.ts";
import { Sync_reset } from "../../../sync/ask.ts";
import { holdSession, type SyncSession } from "../../../sync/session.ts";
import { readStamp } from "../../../sync/stamp.ts";
import { Todo_queueSync } from "../../todo/sync.ts";
import { hasOpenVisit } from "../../visits/visit-store.ts";
import { Cust_sync } from "../customer-settings.ts";
import { Auth_fetchUser } from "../login-sync.ts";
import { Sync_hasUnsyncedData } from "../unsynced.ts";
import { reportDevice } from "./device-report.ts";
import { Sync_forcedLogout } from "./forced-logout.tsx";
import { Sync_saveData } from "./save.ts";

/**
 * The functions a sync works with; a caller such as a test can replace some of them through deps
 * and keeps the rest.
 */
const collaborators = {
  send: Serv_send,
  syncFeatureFlags: Cust_sync,
  queueTodoSync: Todo_queueSync,
  fetchUser: Auth_fetchUser,
  reportDevice,
  hasUnsyncedData: Sync_hasUnsyncedData,
  forceLogout: Sync_forcedLogout,
  saveData: Sync_saveData,
  resetTimer: Sync_reset,
};

type Deps = typeof collaborators;

type SyncAnswer = {
  result: object;
  /**
   * Comes as a Date or as text; sync turns both into milliseconds.
   */
  time: Date | string;
  syncInterval?: number;
  disableAppCenterMetrics?: boolean;
  userMustLogOut?: boolean;
};

/** One regular sync: brings down what changed since the last one, and sends what was done here. */
export async function Sync_syncMaster(
  logger: Logger,
  legacyStore: LegacyStore,
  bus: Bus,
  deps: Partial<Deps> = {},
): Promise<void> {
  const session = holdSession();
  const showSyncing = (syncing: boolean) =>
    legacyStore.dispatch({ type: "common_SET_CURRENTLY_SYNCING", syncing });
  showSyncing(true);
  logger.log("Sync_syncMaster");
  try {
    await sync(logger, legacyStore, bus, session, { ...collaborators, ...deps });
  } catch (error) {
    // Any error counts as the expected end once the person has left, because the session checks in
    // sync throw for that very reason. The promise then resolves.
    if (!session.isCurrent()) return logger.log("the person has left during the sync");
    throw logger.error(error, {}, { context: "Error during sync" });
  } finally {
    // Runs after success, failure and a change of person alike, or the busy sign would stay on.
    showSyncing(false);
    logger.log("done");
  }
}

async function sync(
  logger: Logger,
  legacyStore: LegacyStore,
  bus: Bus,
  session: SyncSession,
  use: Deps,
): Promise<void> {
  if (DS_getData().shouldResync) {
    // The stored time is reset before the flag: should this sync fail, the next one still asks for everything.
    legacyStore.setlastDBupdate("sync", Util_unixTime(0));
    DS_setData("RsyncTriggered", () => ({ shouldResync: false }));
  }
  // Read after the possible reset above, so that a full download asks since 0. The stamp is kept
  // until the end, where moveTo leaves the time alone if another feature has reset it meanwhile.
  const stamp = readStamp(legacyStore, "sync");
  const { since } = stamp;
  const timer = Logg_startTimer();
  Logg_trackEvent("Start", { label: "Sync" });
  await use.syncFeatureFlags();
  session.check();
  use.queueTodoSync("Regular sync", bus).catch(() => {}); // the bus reports it

  logger.log("requesting sync data from server", { since });
  // Sends at once, so the three requests below run side by side while the person is fetched. The
  // empty catch keeps an early failure from being reported as unhandled; the returned promise
  // still rejects.
  const ask = <Answer>(method: string, parameters: object): Promise<Answer> => {
    const answer = use.send<Answer>(method, { since, ...parameters });
    answer.catch(() => {}); // it fails below, where it is waited for
    return answer;
  };
  const changes = ask<SyncAnswer>("sync.v2", { shouldFilterUnitListItemsByDate: false });
  const forms = ask<object>("forms.getAll", { shouldFilterQuestionsOnDate: false });
  const fixes = ask<object>("buzz.getFixes", {});
  // Needs a customer in the store. A failure here ends the sync before anything is saved, and the
  // time stays where it was.
  await use.fetchUser(DS_getData().customer!);
  session.check();

  // Not waited for: the settings take effect as soon as this answer is in, even if the forms, the
  // fixes or the saving fail later.
  changes
    .then((answer) => {
      if (session.isCurrent()) applySettings(answer, logger, () => use.resetTimer(bus));
    })
    .catch(() => {});
  const unsentReports = await use.reportDevice(logger);
  const { result, time, userMustLogOut } = await changes;
  session.check();
  // An undefined count is not 0, so reports that could not be counted prevent the logout as well.
  // The check of the other stores comes last and runs only if it can still matter.
  if (userMustLogOut && unsentReports === 0 && (await isAllWorkSent(logger, use))) {
    logger.warn("user must log out");
    // Not awaited, so the sync ends and the busy sign goes while the countdown runs.
    use.forceLogout().catch((error) => logger.error(error));
    return;
  }

  // Merged from left to right: a key in the fixes replaces the same key in the forms, and both
  // replace one in the result.
  const response = { ...result, ...(await forms), ...(await fixes) };
  session.check();
  logger.log("received data from server");
  const lastSyncTime = new Date(time).getTime();
  const times = { since, time: lastSyncTime };
  const isStored = await use.saveData(logger, legacyStore, { response }, times, session);
  session.check();
  logger.log("saved data from server");
  // Returns before the time moves, so the next sync has the same since and gets the whole span
  // once more.
  if (!isStored) return void logger.warn("not all data could be stored: it is asked for again");

  // Moves to the time the server gave, not the device's, so a clock that is wrong here cannot make
  // the next sync skip changes. The dispatch below takes the device's own time instead.
  stamp.moveTo(lastSyncTime);
  legacyStore.dispatch({ type: "common_SET_LAST_SYNC_TIME", time: Date.now() });
  DS_setData("SyncSuccess", () => ({ forcedLogoutCanLogoutWithoutWarning: false, lastSyncTime }));
  Logg_trackEvent("SyncEnd", { duration: timer.getDurationInWholeSeconds() });
  E2E_SyncSuccess();
}

/** Settings of the customer that come with every answer. */
function applySettings(answer: SyncAnswer, logger: Logger, resetTimer: () => void): void {
  const { syncInterval, disableAppCenterMetrics } = answer;
  const present = DS_getData();
  // A missing interval leaves the present one as it is, and an equal one does not restart the
  // timer.
  if (syncInterval !== undefined && syncInterval !== present.syncInterval) {
    // A value of 10_000 is still taken; anything lower is logged as an error and the present
    // interval stays.
    if (syncInterval < 10_000) {
      logger.error("Badly configured syncInterval", { syncInterval });
    } else {
      DS_setData("SyncIntervalChanged", () => ({ syncInterval }));
      resetTimer();
    }
  }
  // Unlike the interval, a missing value has an effect: it counts as false and so ends an earlier
  // disabling.
  const appCenterMetricsDisabled = !!disableAppCenterMetrics;
  if (appCenterMetricsDisabled !== present.appCenterMetricsDisabled) {
    DS_setData("DisableAppCenterMetrics", () => ({ appCenterMetricsDisabled }));
  }
}

/** A check that fails counts as work that would be lost. */
async function isAllWorkSent(logger: Logger, { hasUnsyncedData }: Deps): Promise<boolean> {
  try {
    // An open visit settles the matter at once, without asking the stores.
    return !hasOpenVisit() && !(await hasUnsyncedData());
  } catch (error) {
    logger.error(error);
    return false;
  }
}
