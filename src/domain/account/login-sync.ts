import { Serv_send } from "../../api/server-methods.ts";
import { hurryOpenRequests, type Patience, watchedPatience } from "../../api/silence.ts";
import type { Bus } from "../../base/bus.ts";
import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import { Logg_startTimer, Logg_trackEvent } from "../../base/log/analytics.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import type { Logger } from "../../base/log/logger.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import type { Customer, User } from "../../base/store/session-records.ts";
import { Util_retry, Util_sleep } from "../../base/util/async.ts";
import { Util_unixTime } from "../../base/util/date-value.ts";
import { Util_minute } from "../../base/util/time.ts";
import type { Owner } from "../../session/kept-credentials.ts";
import { markSignedIn } from "../../session/sign-in-mark.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { User_get } from "../../session/user.ts";
import type { WorkOwner } from "../../session/work-owner.ts";
import { IDB_currentLegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import { Stor_userWrite } from "../../storage/local-storage/stored-values.ts";
import { Imag_cacheImages, Imag_unitImageUrls } from "../../sync/pictures/image-cache.ts";
import { holdSession, SessionOver } from "../../sync/session.ts";
import { User_sendPreferences, User_withUnsentPreferences } from "./preferences.ts";
import { Auth_rememberRecentUser } from "./recent-users.ts";
import { Auth_cleanse } from "./sign-in/data-cleanse.ts";
import { Auth_finishLogin } from "./sign-in/finish-login.ts";
import { introducePerson } from "./sign-in/introduce-person.ts";
import { isSameSignIn, keepWorkOf } from "./sign-in/previous-owner.ts";
import { Auth_unsubscribePushTopic } from "./sign-in/push-topic.ts";
import { readStoredSignIn } from "./stored-sign-in.ts";

const collaborators = {
  fetchUser: requestUserInTime,
  keepWorkOf,
  leavePushTopic: (person: WorkOwner) => Auth_unsubscribePushTopic(globalThis.deviceShell, person),
  cleanse: Auth_cleanse,
  // Only a sign-in needs this code.
  sendKeptWork: async (owner: Owner) => {
    const { Devi_sendKeptWorkOf } = await import("./sync-completed-data.ts");
    await Devi_sendKeptWorkOf(owner);
  },
  download: async (logger: Logger) => (await import("./first-download.ts")).firstDownload(logger),
  recoverWork: async (customerId: number, userId: number) => {
    const { Devi_recoverInProgressData } = await import("./sync/device-data/recover-in-progress-data.ts");
    await Devi_recoverInProgressData(customerId, userId);
  },
  finish: Auth_finishLogin,
};

type Deps = typeof collaborators;

const isSyncing = () => Auth_getStatus() === "syncing";

let running = Promise.resolve();
let runs = 0;

/**
 * Takes over after a sign-in: downloads the workspace, unless the device still has it from the same person.
 * Never fails to its caller. Callers at the same time share one run, but a new sign-in waits for no earlier one,
 * which may hang.
 */
export function Auth_loginSync(bus: Bus, deps: Partial<Deps> = {}): Promise<void> {
  if (!isSyncing()) running = loginSync(bus, { ...collaborators, ...deps });
  return running;
}

async function loginSync(bus: Bus, deps: Deps): Promise<void> {
  runs += 1;
  const own = runs;
  const goesOn = () => own === runs && isSyncing();
  const logger = createLogger("Auth_loginSync");
  Logg_trackEvent("Start", { label: "LoginSync" });
  DS_setData("LoginSyncInitiated", () => ({ auth: { status: "syncing" } }));
  void tellWhenSlow(logger, goesOn);
  try {
    await takeOver(bus, logger, goesOn, deps);
  } catch (error) {
    if (error instanceof SessionOver) return;
    logger.error(error);
    if (goesOn()) DS_setData("LoginSyncFailed", () => ({ auth: { status: "failure" } }));
  }
}

async function takeOver(bus: Bus, logger: Logger, goesOn: () => boolean, deps: Deps): Promise<void> {
  const timer = Logg_startTimer();
  const previous = readStoredSignIn();
  const { accessToken, customer } = DS_getData();
  const user = await deps.fetchUser(goesOn);
  if (!goesOn()) return;
  if (isSameSignIn(previous, user, customer!)) {
    await makeCurrent(user, customer!);
    if (goesOn()) await deps.finish(user, bus);
    return;
  }

  const leaving = await deps.keepWorkOf(previous);
  if (previous) void deps.leavePushTopic(previous);
  await deps.cleanse(leaving ? { workIsSaved: true, leaving } : {});
  if (!goesOn()) return;
  DS_setData("LoginDataReset", () => ({ accessToken, auth: { status: "syncing" }, customer, user }));
  await makeCurrent(user, customer!);

  await deps.sendKeptWork({ userId: user.id, customerId: customer!.id });
  if (!goesOn()) return;
  const { time, units } = await deps.download(logger);
  await deps.recoverWork(customer!.id, user.id);
  if (!goesOn()) return;
  if (!Cust_isSingleLocationMode()) Imag_cacheImages(Imag_unitImageUrls(units)).catch(simpleError);
  stampSync(time.getTime());
  await deps.finish(user, bus);
  Logg_trackEvent("LoginComplete", { time: timer.getDurationInWholeSeconds() });
}

/** The next sync asks for what has changed since then. */
function stampSync(time: number): void {
  IDB_currentLegacyStore!.setlastDBupdate("sync", Util_unixTime(time));
  store.dispatch({ type: "common_SET_LAST_SYNC_TIME", time });
  DS_setData("LoginSyncCompleted", () => ({ lastSyncTime: time }));
}

async function tellWhenSlow(logger: Logger, goesOn: () => boolean): Promise<void> {
  await Util_sleep(Util_minute);
  if (!goesOn()) return;
  DS_setData("LoginTakingAWhile", () => ({ auth: { status: "syncing", takingAWhile: true } }));
  logger.warn("login taking awhile");
}

/**
 * Fetches the signed-in person's record anew. An answer that comes after a sign-out changes nothing, nor does one that
 * was asked for before a change that the person has made meanwhile: the next sync brings a newer one.
 */
export async function Auth_fetchUser(customer: Customer): Promise<{ user: User }> {
  let before = User_get();
  const session = holdSession();
  const request = () => {
    session.check();
    before = User_get();
    return requestUser();
  };
  await User_sendPreferences();
  const user = await User_withUnsentPreferences(await Util_retry(attempts, request));
  if (session.isCurrent() && User_get() === before) {
    // After the import of a data dump the device has somebody else's record.
    if (user.id !== before?.id) await markSignedIn(user, customer);
    Stor_userWrite(user);
    await makeCurrent(user, customer);
  }
  return { user };
}

const attempts = 4;

async function requestUser(patience?: Patience): Promise<User> {
  return (await Serv_send<{ user: User }>("user.get", {}, {}, patience)).user;
}

/**
 * For a sign-in, which somebody waits for: all tries together have a minute. An answer that does not come may be lost,
 * or only late: a second request then goes out beside the first, and the one that succeeds counts.
 */
async function requestUserInTime(goesOn: () => boolean): Promise<User> {
  hurryOpenRequests();
  const end = Date.now() + Util_minute;
  const request = () => {
    if (!goesOn()) throw new SessionOver("The person has left"); // it would go with the next one's token
    return requestUser({ silence: end - Date.now() });
  };
  const first = Util_retry(attempts, request, end);
  const isOverdue = Util_sleep(watchedPatience.silence).then(() => true);
  if (!(await Promise.race([first.then(() => false), isOverdue]))) return first;
  return Promise.any([first, Util_retry(attempts, request, end)]).catch(() => first);
}

async function makeCurrent(user: User, customer: Customer): Promise<void> {
  DS_setData("UserFetched", () => ({ user }));
  introducePerson(user, customer);
  await Auth_rememberRecentUser(user);
}
