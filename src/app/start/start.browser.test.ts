import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { type FakeRequest, fakeRequests } from "../../../test/fake-requests.ts";
import { fakeShell } from "../../base/device/fake-shell.ts";
import { Plat_takePendingResult } from "../../base/device/recovery.ts";
import { developmentEnv } from "../../base/env.ts";
import { DS_initialData } from "../../base/store/app-data.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { testBus } from "../../base/test-bus.ts";
import { Flow_reportsPrune } from "../../domain/reports/prune.ts";
import { Todo_doneReportsPrune, Todo_scheduledInstancesPrune } from "../../domain/todo/prune.ts";
import { pruneReports } from "../../domain/visits/prune-reports.ts";
import {
  DeviceDB_lookup,
  deviceCompletedData,
  deviceDBInitialise,
} from "../../storage/device-db/device-db.ts";
import { createLegacyEntityStore, selectCoordinates } from "../../storage/legacy-state/state-store.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { DB_handle, DB_open } from "../../storage/main-db/main-db.ts";
import { App_startAfterConsent } from "./after-consent.ts";
import { startDeviceSync, startTodoWork } from "./background-work.ts";
import { App_acceptPrivacyPolicy, isConsentGiven } from "./consent.ts";
import { App_trackActivity, followActivity } from "./input.ts";
import { followLanguage } from "./language.ts";
import { App_openLink } from "./links.ts";
import { databasesDeclared, loadEnded, signInRestored, startedAfterConsent } from "./milestones.ts";
import { watchPosition } from "./position-watch.ts";
import { App_onResume } from "./resume.ts";
import { signInAfresh } from "./sign-in-afresh.ts";
import { takeUpSignIn } from "./take-up-sign-in.ts";

const errors = vi.spyOn(console, "error").mockImplementation(() => {});
vi.spyOn(console, "log").mockImplementation(() => {});
/**
 * Keeps the browser from asking for the position, and lets the consent test count how often it is
 * followed.
 */
const followPosition = vi.spyOn(navigator.geolocation, "watchPosition").mockReturnValue(1);

const bus = testBus();
const lists = () => createLegacyEntityStore(() => (next) => next);
const ann = { id: 1, name: "Ann", email: "ann@acme.example" };
const customer = { id: 7, name: "Acme", domainName: "acme" };

beforeAll(DB_open);
beforeEach(() => {
  globalThis.ENV = { ...developmentEnv };
  errors.mockClear();
  followPosition.mockClear();
  // Puts back the initial data, except that the load counts as done; tests about an unfinished
  // load set it back to loading themselves.
  DS_setData("CleanseDataCleared", () => ({ ...DS_initialData(), onLoad: { status: "success" } }));
});

afterEach(() => {
  localStorage.clear();
  vi.useRealTimers();
});

/** Operations that only write down that they were called. */
function recorder<Name extends string>(...names: Name[]) {
  const calls: string[] = [];
  // The name is noted at the call, before anything is awaited, so the list shows the order in
  // which the calls began. The result is undefined, which the code under test has to cope with.
  const deps = Object.fromEntries(names.map((name) => [name, async () => void calls.push(name)]));
  return { calls, deps: deps as Record<Name, () => Promise<any>> };
}

// A row holds the sign-in status, the calls expected in their order, and how many errors are
// logged. For syncing nothing is called and one error is logged.
test.each([
  ["ready", ["startLogin"], 0],
  ["pending-automatic-login", ["signInAfresh"], 0],
  ["pending-sync", ["loginSync"], 0],
  ["logged-out", [], 0],
  ["complete", ["recoverPath", "toHome"], 0],
  ["syncing", [], 1],
] as const)("after consent, somebody whose sign-in is %s", async (status, expected, failures) => {
  const { calls, deps } = recorder("startLogin", "signInAfresh", "loginSync", "recoverPath", "toHome");
  DS_setData("LoggedInAlready", () => ({ auth: { status } }));
  await App_startAfterConsent(bus, lists(), { ...deps, resumePhotoUploads: async () => {} });
  expect(calls).toEqual(expected);
  expect(errors).toHaveBeenCalledTimes(failures);
});

test("a language whose texts are slow to come keeps nobody from starting", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  DS_setData("LoggedInAlready", () => ({ user: { ...ann, language: "de-DE" } }));
  let arrive = () => {};
  const texts = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  const started = followLanguage({ loadLanguage: () => texts });
  // The texts are still pending after these five seconds, so started can only resolve because
  // followLanguage stops waiting for them. Their arrival further down must still take effect,
  // although nobody awaits it any more.
  await vi.advanceTimersByTimeAsync(5000);
  await started;
  expect(DS_getData().textsIn).toBe("");
  arrive();
  await expect.poll(() => DS_getData().textsIn).toBe("de-DE");
});

test("texts that could not be fetched are English for now, and are asked for again", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  DS_setData("LoggedInAlready", () => ({ user: { ...ann, language: "fr-FR" } }));
  // Only the first call rejects. Later ones fall back to the function given to vi.fn, which
  // succeeds, so the repeated request within the next minute brings the French texts.
  const loadLanguage = vi.fn(async () => {}).mockRejectedValueOnce(new Error("offline"));
  await followLanguage({ loadLanguage });
  expect([DS_getData().textsIn, document.documentElement.lang]).toEqual(["", "en-GB"]);
  await vi.advanceTimersByTimeAsync(60_000);
  expect([DS_getData().textsIn, document.documentElement.lang]).toEqual(["fr-FR", "fr-FR"]);
});

test.each([
  ["shortly after the load", "syncing", 0],
  ["not at all", "ready", 1],
] as const)("a sign-on page is left with a link that the host hands over %s", async (_, next, logins) => {
  deviceDBInitialise();
  await DeviceDB_lookup("awaitsLogin").set(new Date());
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  vi.stubGlobal("deviceShell", fakeShell("iOS").shell);
  DS_setData("LoggedInAlready", () => ({ auth: { status: "ready" } }));
  const startLogin = vi.fn(async () => {});
  await takeUpSignIn(bus, { startLogin });
  // The timer is set only after some asynchronous work. Moving the clock before it exists would
  // miss it, and the test would see no login in either case.
  await expect.poll(() => vi.getTimerCount()).toBe(1);
  expect(startLogin).not.toHaveBeenCalled();
  // What happens during the wait decides: a sign-in that is syncing by now needs no new login, one
  // that is still ready gets it within three seconds.
  DS_setData("LoginSyncInitiated", () => ({ auth: { status: next } }));
  await vi.advanceTimersByTimeAsync(3000);
  expect(startLogin).toHaveBeenCalledTimes(logins);
  vi.unstubAllGlobals();
  // The device database is not cleared between tests, so the mark must be taken back here.
  await DeviceDB_lookup("awaitsLogin").set(null);
});

// Both rows must end in the same calls. A rejection tests the error path; a promise that never
// settles tests that the start waits for the cache for a limited time, which the five seconds
// below cover.
test.each([
  ["refuses", () => Promise.reject(new Error("no room"))],
  ["never answers", () => new Promise<void>(() => {})],
])("photos are sent on and the app shows when the shell's picture cache %s", async (_, initialise) => {
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  vi.stubGlobal("deviceShell", fakeShell("iOS", { imageCache: { initialise } as any }).shell);
  DS_setData("LoggedInAlready", () => ({ auth: { status: "complete" } }));
  const { calls, deps } = recorder("resumePhotoUploads", "recoverPath", "toHome");
  const started = App_startAfterConsent(bus, lists(), deps);
  await vi.advanceTimersByTimeAsync(5000);
  await started;
  expect(calls).toEqual(["resumePhotoUploads", "recoverPath", "toHome"]);
  vi.unstubAllGlobals();
});

test("text from a keyboard that sends no keys is activity", async () => {
  databasesDeclared.reach();
  followActivity();
  const field = document.body.appendChild(document.createElement("textarea"));
  // No keydown goes before it, as with on-screen keyboards that compose text. A listener for keys
  // alone would leave lastActivity unset.
  field.dispatchEvent(new InputEvent("input", { bubbles: true, inputType: "insertCompositionText" }));
  await expect.poll(DB_lookup("lastActivity").get).toBeInstanceOf(Date);
  field.remove();
});

// Object.entries makes pairs of name and function, so the name of the function fills the title of
// its test.
test.each(
  Object.entries({
    App_trackActivity,
    Flow_reportsPrune,
    Todo_doneReportsPrune,
    Todo_scheduledInstancesPrune,
    pruneReports,
  }),
)("%s reports no failure while a sign-in or a log-out wipes the data", async (_, work) => {
  databasesDeclared.reach();
  globalThis.ENV = { ...developmentEnv, locationPreferenceOverride: "single" };
  DS_setData("LoggedInAlready", () => ({ auth: { status: "complete" } }));
  await DB_handle().open();
  // Not awaited on purpose: the work has to run into a database that is being deleted. The
  // deletion is awaited only after the check, and the database is then opened again for the tests
  // that follow, as beforeAll does it just once.
  const wiped = DB_handle().delete();
  await work();
  expect(errors).not.toHaveBeenCalled();
  await wiped;
  DB_open();
});

test("an app that ended while a visit was being started begins at home", async () => {
  location.hash = "#/loading";
  DS_setData("LoggedInAlready", () => ({ auth: { status: "complete" } }));
  const toHome = vi.fn(async () => {});
  const recoverPath = async () => "/loading";
  await App_startAfterConsent(bus, lists(), { recoverPath, toHome, resumePhotoUploads: async () => {} });
  expect(toHome).toHaveBeenCalledOnce();
  expect(location.hash).toBe("#/");
});

test("consent given twice in a hurry starts the app once", async () => {
  deviceDBInitialise();
  DS_setData("SkipPrivacyPolicyPrompt", () => ({
    skipPrivacyPolicyPrompt: false,
    auth: { status: "logged-out" },
  }));
  // The second call begins before the first has finished, so a check of the stored consent alone
  // could come too late. One watch of the position stands for one start.
  await Promise.all([App_acceptPrivacyPolicy(bus, lists()), App_acceptPrivacyPolicy(bus, lists())]);
  expect(followPosition).toHaveBeenCalledOnce();
  expect(await isConsentGiven()).toBe(true);
});

test("another person's sign-in waits until the earlier one's work is kept", async () => {
  // The inner quotes belong to the value: it is stored as JSON and read back as T.
  localStorage.setItem("accessToken", '"T"');
  localStorage.setItem("customer", JSON.stringify(customer));
  localStorage.setItem("user", JSON.stringify(ann));
  const startLogin = vi.fn(async () => {});
  let isFailing = true;
  const safeLogout = vi.fn(async () => {
    // Checked inside the logout, because this is the moment that counts: the logout saves the work
    // of the person in the store, so Ann must be there before it begins.
    expect(DS_getData()).toMatchObject({ accessToken: "T", customer, user: ann });
    // The failure is told through the store and not by a rejection. signInAfresh must therefore
    // look at the status after the logout, and starts no login unless it is ready.
    if (isFailing) DS_setData("SafeLogoutFailed", () => ({ safeLogout: { status: "failure" } }));
  });
  await signInAfresh({ safeLogout, startLogin });
  expect(startLogin).not.toHaveBeenCalled();

  isFailing = false;
  DS_setData("SafeLogoutSuccess", () => ({ safeLogout: { status: "ready" } }));
  await signInAfresh({ safeLogout, startLogin });
  expect(startLogin).toHaveBeenCalledOnce();
});

test("whoever follows a link back to their ended session keeps what is on the device", async () => {
  localStorage.setItem("customer", JSON.stringify(customer));
  localStorage.setItem("user", JSON.stringify(ann));
  DS_setData("AutomaticLoginRequested", () => ({
    auth: { status: "pending-automatic-login", email: ann.email },
  }));
  const { calls, deps } = recorder("safeLogout", "startLogin");
  // Ann's stored address equals the one in the pending login, so signInAfresh returns before it
  // gets to the logout.
  await signInAfresh(deps);
  expect(calls).toEqual(["startLogin"]);
});

// A link for the person who is signed in changes nothing, unless their session has ended. Somebody
// else's link is noted and followed at once after the load, but only noted while that is running.
// A foreign scheme is ignored.
test.each([
  { link: "quelby://login?email=ann@acme.example", status: "success", expected: [] },
  {
    link: "quelby://login?email=ann@acme.example",
    status: "success",
    hasEnded: true,
    expected: ["requestLogin", "signIn"],
  },
  { link: "quelby://login?email=bob@acme.example", status: "success", expected: ["requestLogin", "signIn"] },
  { link: "quelby://login?email=bob@acme.example", status: "loading", expected: ["requestLogin"] },
  { link: "other://login?email=bob@acme.example", status: "success", expected: [] },
])("$link while the load is at $status", async ({ link, status, hasEnded, expected }) => {
  const { calls, deps } = recorder("handleRedirect", "loginSync", "requestLogin", "signIn");
  const auth = { status: hasEnded ? "logged-out" : "complete" } as const;
  DS_setData("LoggedInAlready", () => ({ user: ann, auth, onLoad: { status } as any }));
  // Earlier tests may have reached it, and the flag is all that can be set back.
  startedAfterConsent.isReached = false;
  await App_openLink(bus, link, deps as any);
  expect(calls).toEqual(expected);
});

// Must stay ahead of the tests that call loadEnded.reach, since the promise would otherwise be
// resolved already and the sync would run.
test("who comes back while the app still starts is not synced before the start has set that up", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  DS_setData("LoggedInAlready", () => ({ onLoad: { status: "loading" }, auth: { status: "complete" } }));
  const sync = vi.fn(async () => {});
  void App_onResume(bus, new Event("resume"), { checkInactivity: async () => {}, sync });
  // Well past the 300 ms that App_onResume sleeps, so only the milestone can still be holding the
  // sync back.
  await vi.advanceTimersByTimeAsync(1000);
  expect(sync).not.toHaveBeenCalled();
});

test("a link to sign in that the start came too early to find is followed as soon as that has ended", async () => {
  const { calls, deps } = recorder("requestLogin", "signIn");
  DS_setData("LoggedInAlready", () => ({ onLoad: { status: "loading" } }));
  startedAfterConsent.reach();
  const opened = App_openLink(bus, "quelby://login?email=bob@acme.example", deps as any);
  // The request is noted while the load is running, and signIn is not yet among the calls; it may
  // follow only when loadEnded is reached.
  await expect.poll(() => calls).toEqual(["requestLogin"]);
  DS_setData("OnLoadSucceeded", () => ({ onLoad: { status: "success" } }));
  loadEnded.reach();
  await opened;
  expect(calls).toEqual(["requestLogin", "signIn"]);
});

test("the return from signing in waits for the stored sign-in, and leaves the sync to a start without consent", async () => {
  const { calls, deps } = recorder("handleRedirect", "loginSync", "requestLogin", "signIn");
  DS_setData("LoginRedirectReceived", () => ({ auth: { status: "pending-sync" } }));
  const open = () => App_openLink(bus, "quelby://callback?token=T", deps as any);
  startedAfterConsent.isReached = false;
  const handled = open();
  // A short wait in real time gives a handler that does not wait for signInRestored the chance to
  // show up in the calls.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(calls).toEqual([]);
  signInRestored.reach();
  await handled;
  expect(calls).toEqual(["handleRedirect"]);
  // With the start under way, opening the link a second time adds the sync that the first opening
  // left out.
  startedAfterConsent.reach();
  await open();
  expect(calls).toEqual(["handleRedirect", "handleRedirect", "loginSync"]);
});

test.each([
  { user: ann, status: "complete", withoutWarning: false, synced: ["App resumed"] },
  { user: null, status: "ready", withoutWarning: true, synced: [] },
] as const)("coming back to the app while $status", async ({ user, status, withoutWarning, synced }) => {
  DS_setData("LoggedInAlready", () => ({ user, auth: { status } }));
  const sync = vi.fn(async () => {});
  loadEnded.reach();
  await App_onResume(bus, new Event("resume"), { checkInactivity: async () => {}, sync });
  expect(DS_getData().forcedLogoutCanLogoutWithoutWarning).toBe(withoutWarning);
  expect(sync.mock.calls.map(([label]: any) => label)).toEqual(synced);
});

test.each([
  { taken: "a photo", result: "/a.jpg", told: { open: true, title: "Camera" } },
  { taken: "the code of a unit", result: { text: "A1" }, told: { open: false } },
])("who took $taken that no page takes is told only of a photo", async ({ result, told }) => {
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  loadEnded.reach();
  const resume = Object.assign(new Event("resume"), { pendingResult: { status: "OK", result } });
  void App_onResume(bus, resume, { checkInactivity: async () => {}, sync: async () => {} });
  // The message is due after twenty seconds: at 19 the dialog is still closed, one second later it
  // is open for the photo and stays closed for the code.
  await vi.advanceTimersByTimeAsync(19_000);
  expect(DS_getData().dialog.props.open).toBe(false);
  await vi.advanceTimersByTimeAsync(1000);
  expect(DS_getData().dialog.props).toMatchObject(told);
  expect(Plat_takePendingResult()).toBeUndefined(); // an update would wait for it
});

test("a position counts from its fourth decimal", () => {
  const store = lists();
  let report: (position: any) => void = () => {};
  watchPosition(store, { watchPosition: (follow: typeof report) => (report = follow) } as any);
  const at = (latitude: number, longitude: number) => {
    report({ coords: { latitude, longitude } });
    return selectCoordinates(store.getState());
  };
  expect(at(51.5, -0.12)).toEqual({ lat: 51.5, lon: -0.12 });
  // 51.50004 rounds to 51.5000 like the stored value and is dropped; 51.50006 rounds to 51.5001
  // and is stored unrounded. The comparison is with the stored position, not the last one
  // reported, so small steps add up to a change in the end.
  expect(at(51.50004, -0.12)).toEqual({ lat: 51.5, lon: -0.12 });
  expect(at(51.50006, -0.12)).toEqual({ lat: 51.50006, lon: -0.12 });
  report({});
  expect(selectCoordinates(store.getState())).toEqual({ lat: null, lon: null });
});

test("a position that is allowed later is followed from the next return to the app on", () => {
  const refusals: ((error: object) => void)[] = [];
  const clearWatch = vi.fn();
  // push returns the new length, so the first watch gets the id 1, which clearWatch must receive.
  const watch = (_: unknown, refuse: (typeof refusals)[0]) => refusals.push(refuse);
  watchPosition(lists(), { watchPosition: watch, clearWatch } as any);
  const comeBack = () => document.dispatchEvent(new Event("resume"));
  // A timeout is no refusal: the watch goes on, and coming back must not start another beside it.
  refusals[0]!({ code: 3, message: "Timeout" });
  comeBack();
  expect(refusals).toHaveLength(1);
  refusals[0]!({ code: 1, message: "User denied Geolocation" });
  comeBack();
  // The listener was registered with once, so the second return adds no third watch.
  comeBack();
  expect(refusals).toHaveLength(2);
  expect(clearWatch.mock.calls).toEqual([[1]]);
});

test("the to-do prunes run at once, and later from as far into a minute as the first ones ended", async () => {
  vi.useFakeTimers({ now: new Date("2024-05-01T12:00:20.500Z") });
  const runs: string[] = [];
  // Keeps minutes and seconds of the time, such as 00:20. The 150 seconds from 12:00:20.5 end at
  // 12:02:50.5, after the run at 02:41 and before another could be due a minute later.
  const prune = async () => void runs.push(new Date().toISOString().slice(14, 19));
  void startTodoWork(bus, [prune]);
  await vi.advanceTimersByTimeAsync(150_000);
  expect(runs).toEqual(["00:20", "01:41", "02:41"]);
});

// Three tasks compete: two device syncs and the sync of the next person. The request of the first
// is left unanswered, which shows who waits for whom, and is answered only at the end.
test("other work waits twenty seconds for a request of the device's own sync, which goes on alone", async () => {
  deviceDBInitialise();
  const photo = { fileName: "a.jpeg", dataURI: "data:image/jpeg;base64,AA==", extension: "jpeg" };
  const kept = { userId: 2, customer, accessToken: "Ben's", type: "photo", value: photo };
  await deviceCompletedData().put(kept as any);
  const sent: FakeRequest[] = [];
  fakeRequests((request) => sent.push(request));
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  const reportError = vi.fn();
  const ownBus = testBus({ reportError });
  const nextPersons = vi.fn(async () => {});
  ownBus.registerHandler("sync", nextPersons);
  startDeviceSync(ownBus, new Promise(() => {}));

  const complete = vi.fn();
  addEventListener("E2E_DeviceSyncComplete", complete);

  void ownBus.addTask("device_sync", "hangs");
  void ownBus.addTask("device_sync", "waits for its end");
  void ownBus.addTask("sync", "next person's");
  // The request must be out before the clock moves, or the forty seconds would pass without
  // anything to wait for.
  await expect.poll(() => sent).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(40_000);
  await expect.poll(() => nextPersons.mock.calls).toHaveLength(1);
  // Giving up the wait is neither a failure nor an end: no error is reported, and no device sync
  // counts as complete while its request is open.
  expect([reportError.mock.calls, complete.mock.calls]).toEqual([[], []]);

  sent[0]!.answer();
  await expect.poll(() => complete.mock.calls).toHaveLength(2);
  // Both device syncs end after the one answer, yet there was a single request: the second found
  // the photo already sent and removed. Running them side by side would have sent it twice.
  expect([sent.length, await deviceCompletedData().count()]).toEqual([1, 0]);
  vi.unstubAllGlobals();
});
