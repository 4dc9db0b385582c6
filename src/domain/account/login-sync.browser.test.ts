/*
 * Drives Auth_loginSync and Auth_fetchUser through the app's store, while the recorders from
 * login() take the place of the steps of a sign-in. Where the path matters, the recorded names are
 * compared with everything, the full order for a change of person. The tests with a slow server
 * leave fetchUser out of the recorders, so that the real request and its time limit run against
 * faked requests and a faked clock.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, test, vi } from "vitest";
import { fakeRequests } from "../../../test/fake-requests.ts";
import { patiently } from "../../../test/patiently.ts";
import { acme, ann, ben, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { Serv_send } from "../../api/server-methods.ts";
import type { Bus } from "../../base/bus.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import type { AuthStatus, User } from "../../base/store/session-records.ts";
import { User_change } from "../../session/user.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { Auth_fetchUser, Auth_loginSync } from "./login-sync.ts";

beforeAll(openDatabases);

const bus = {} as Bus;

/** A login of the given person whose steps only write down that they ran. */
function login(user: User, failing?: string) {
  const steps: string[] = [];
  const step =
    <Result>(name: string, result: Result) =>
    async (...args: unknown[]) => {
      // The name is noted before the step can throw, so a failing step still counts as begun, but
      // leaves no arguments in seen.
      steps.push(name);
      if (name === failing) throw new Error(`${name} fails`);
      deps.seen[name] = args;
      return result;
    };
  const deps = {
    seen: {} as Record<string, unknown[]>,
    fetchUser: step("fetchUser", user),
    keepWorkOf: step("keepWorkOf", leaving),
    leavePushTopic: step("leavePushTopic", undefined),
    cleanse: step("cleanse", undefined),
    sendKeptWork: step("sendKeptWork", undefined),
    download: step("download", { time: new Date(1), units: [] }),
    recoverWork: step("recoverWork", undefined),
    finish: step("finish", undefined),
  };
  return { steps, deps };
}

const leaving = { userId: ann.id, customerId: acme.id };
/**
 * This is the order of the calls in takeOver when the device holds somebody else's data;
 * keepWorkOf has to come before cleanse, or there would be nothing left to keep.
 */
const everything = [
  "fetchUser",
  "keepWorkOf",
  "leavePushTopic",
  "cleanse",
  "sendKeptWork",
  "download",
  "recoverWork",
  "finish",
];
const present = { accessToken: "new", customer: acme };

// The device still remembers ann at acme, while the store already has the new token. That
// remembered sign-in is what takeOver compares with the fetched user.
beforeEach(() => setSignIn({ status: "pending-sync" }, present, { customer: acme, user: ann }));

test("the same person goes on with what is on the device", async () => {
  const { steps, deps } = login(ann);
  await Auth_loginSync(bus, deps);
  expect(steps).toEqual(["fetchUser", "finish"]);
});

test("for somebody else the earlier person's work is kept, and then the device is wiped", async () => {
  const { steps, deps } = login(ben);
  await Auth_loginSync(bus, deps);
  expect(steps).toEqual(everything);
  expect(deps.seen.keepWorkOf).toEqual([{ accessToken: null, customer: acme, user: ann }]);
  // The owner that keepWorkOf returned is handed on, which tells the cleanse that the work is
  // saved. Had it returned nothing, cleanse would get an empty object.
  expect(deps.seen.cleanse).toEqual([{ workIsSaved: true, leaving }]);
  expect(DS_getData()).toMatchObject({ accessToken: "new", customer: acme, user: ben });
});

test("a customer without an id is never the same one", async () => {
  // Both sides hold the same null id, so a plain comparison would find them equal and leave the
  // device's data in place.
  const nobody = { ...acme, id: null as unknown as number };
  setSignIn(
    { status: "pending-sync" },
    { accessToken: "new", customer: nobody },
    { customer: nobody, user: ann },
  );
  const { steps, deps } = login(ann);
  await Auth_loginSync(bus, deps);
  expect(steps).toEqual(everything);
});

test("nothing is wiped when the work cannot be kept", async () => {
  const { steps, deps } = login(ben, "keepWorkOf");
  await Auth_loginSync(bus, deps);
  // The error leaves takeOver before leavePushTopic and cleanse, and loginSync turns it into the
  // failure status, because the run is still current.
  expect(steps).toEqual(["fetchUser", "keepWorkOf"]);
  expect(DS_getData().auth.status).toBe("failure");
  expect(localStorage.getItem("user")).toContain("Ann Lee");
});

test.each<[during: string, failing: string | undefined, steps: string[]]>([
  ["fetchUser", undefined, ["fetchUser"]],
  ["download", undefined, everything.slice(0, -1)],
  ["download", "recoverWork", everything.slice(0, -1)],
])(
  "a session that ends during %s (failing: %s) ends the login quietly",
  async (during, failing, expected) => {
    const { steps, deps } = login(ben, failing);
    const status: AuthStatus = "logged-out";
    const original = deps[during as "download"];
    // The session ends before the step answers, so the next goesOn() in takeOver is false. After
    // download that check comes only behind recoverWork, which is why recoverWork is still among
    // the expected steps.
    deps[during as "download"] = async (...args) => {
      DS_setData("SessionExpired", () => ({ auth: { status } }));
      return original(...args);
    };
    await Auth_loginSync(bus, deps);
    expect(steps).toEqual(expected);
    // When recoverWork throws, the error is logged, but the status stays logged-out: loginSync
    // reports a failure only for a run that still goes on.
    expect(DS_getData().auth.status).toBe(status);
  },
);

test("two callers share one run", async () => {
  const { steps, deps } = login(ann);
  // The first call sets the status to syncing before it waits for anything, so the second one
  // finds it and gets the same promise.
  await Promise.all([Auth_loginSync(bus, deps), Auth_loginSync(bus, deps)]);
  expect(steps).toEqual(["fetchUser", "finish"]);
});

test("a new sign-in does not wait for an ended one, whose late answer changes nothing", async () => {
  const hanging = login(ben);
  let answerLate = (_user: User) => {};
  hanging.deps.fetchUser = () =>
    new Promise((resolve) => {
      answerLate = resolve;
    });
  const first = Auth_loginSync(bus, hanging.deps);
  DS_setData("SessionExpired", () => ({ auth: { status: "logged-out" } }));

  setSignIn({ status: "pending-sync" }, present, { customer: acme, user: ann });
  const { steps, deps } = login(ann);
  // The old answer arrives while the new run is syncing, so the status cannot tell the two apart.
  // Only the run number does: the old run has 1 less than the current count. Waiting for first
  // makes sure that it has had its chance to do harm.
  deps.finish = async () => {
    steps.push("finish");
    answerLate(ben);
    await first;
  };
  await Auth_loginSync(bus, deps);
  expect([steps, hanging.steps]).toEqual([["fetchUser", "finish"], []]);
  expect(DS_getData()).toMatchObject({ auth: { status: "syncing" }, user: ann });
});

/** What the server answers when it takes so long for the first request, and for the others. */
function answerAfter(first: number, later = first): void {
  let seconds = first;
  fakeRequests((request) => {
    request.responseText = JSON.stringify({ user: ben });
    setTimeout(request.answer, 1000 * seconds);
    // Each request reads the delay when it is sent, so only the first one gets the first value.
    seconds = later;
  });
}

describe("with a slow server", () => {
  // Only these three are faked; other ways of scheduling, such as setImmediate, go on by
  // themselves.
  beforeEach(() => void vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout", "Date"] }));
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  test.each<[first: number, later: number, limit: number, steps: string[], status: AuthStatus]>([
    [50, 50, 50, everything.slice(1), "syncing"],
    [70, 70, 61, [], "failure"],
    [70, 5, 20, everything.slice(1), "syncing"], // one answer is lost
  ])("that takes %i seconds, then %i, a sign-in has ended after %i", async (...row) => {
    const [first, later, limit, expected, status] = row;
    answerAfter(first, later);
    const { steps, deps } = login(ben);
    // Without this entry loginSync falls back on the real requestUserInTime, and so fetchUser is
    // missing from the expected steps.
    const { fetchUser: _, ...others } = deps;
    const run = Auth_loginSync(bus, others);
    // In the last row the answer must be there after 20 seconds although the first request takes
    // 70: a second one has to go out by 15 and is answered 5 later. With 70 for both, the shared
    // minute runs out, and 61 seconds show the failure.
    await vi.advanceTimersByTimeAsync(1000 * limit);
    await run;
    expect([steps, DS_getData().auth.status]).toEqual([expected, status]);
  });

  test("who has left meanwhile asks for nothing more, which would go in the next person's name", async () => {
    const send = vi.fn();
    fakeRequests(send);
    const { fetchUser: _, ...others } = login(ben).deps;
    const run = Auth_loginSync(bus, others);
    await vi.advanceTimersByTimeAsync(10_000);
    // The new sign-in is pending, not syncing, so goesOn() is false and the second request throws
    // SessionOver before it is sent.
    setSignIn({ status: "pending-sync" }, { ...present, accessToken: "next" });
    await vi.advanceTimersByTimeAsync(60_000);
    await run;
    expect(send).toHaveBeenCalledOnce();
  });

  test("a sign-in stands behind no requests of the last person for long", async () => {
    answerAfter(70);
    const givenUp = vi.fn();
    for (const request of "123456") Serv_send(request, {}).catch(givenUp);
    const cutOff = vi.fn();
    // This request brings its own token. Unlike the six above, it must outlive the hurry that
    // requestUserInTime starts with.
    Serv_send("kept work", {}, { accessToken: "kept" }).catch(cutOff);
    const { fetchUser: _, ...others } = login(ben).deps;
    const run = Auth_loginSync(bus, others);
    await vi.advanceTimersByTimeAsync(15_000);
    expect(givenUp).toHaveBeenCalledTimes(6);
    // Together that makes 61 seconds: the sign-in's minute is over and the run can end, while the
    // answers would come only after 70.
    await vi.advanceTimersByTimeAsync(46_000);
    await run;
    expect(cutOff).not.toHaveBeenCalled();
  });

  test("a sync has time", async () => {
    answerAfter(200);
    await DB_lookup("unsentPrefs").set({ vibrate: "off" });
    const fetched = vi.fn();
    Auth_fetchUser(acme).then(fetched);
    // Auth_fetchUser sends the preferences before it asks for the record, so a single wait of 200
    // seconds may not reach the second answer.
    await patiently(async () => {
      await vi.advanceTimersByTimeAsync(200_000);
      expect(fetched).toHaveBeenCalledWith({ user: ben });
    });
  });
});

test("settings that were saved after their record was asked for stay", async () => {
  let server = ann;
  fakeRequests((request) => {
    request.responseText = JSON.stringify({ user: server });
    if (server.nickname) return request.answer();
    server = { ...ann, nickname: "Annie" };
    // The answer was already written with the old record. This change replaces the user in the
    // store, so Auth_fetchUser no longer finds the one it noted before the request, and drops the
    // answer.
    User_change("SettingUserUpdate", { nickname: "Annie" });
    request.answer();
  });
  setSignIn({ status: "complete" }, { ...present, user: ann });
  await Auth_fetchUser(acme);
  expect(DS_getData().user).toMatchObject({ nickname: "Annie" });
  expect(localStorage.getItem("user")).toContain("Annie");
  // Nothing changes during this second fetch, so its answer is taken over whole.
  server = { ...server, jobTitle: "Welder" };
  await Auth_fetchUser(acme);
  expect(DS_getData().user).toEqual(server);
});

test("says so when it takes longer than a minute", async () => {
  vi.useFakeTimers();
  const { deps } = login(ann);
  let arrive = (_user: User) => {};
  deps.fetchUser = () =>
    new Promise((resolve) => {
      arrive = resolve;
    });
  const run = Auth_loginSync(bus, deps);
  await vi.advanceTimersByTimeAsync(59_999);
  expect(DS_getData().auth.takingAWhile).toBeUndefined();
  await vi.advanceTimersByTimeAsync(1);
  expect(DS_getData().auth).toEqual({ status: "syncing", takingAWhile: true });
  // The rest of the run may need timers, so the real ones return before the answer arrives.
  vi.useRealTimers();
  arrive(ann);
  await run;
});
