/*
 * Checks what leaves the app as crash reports and usage events. A collecting service is registered
 * at the start, and what `err` and `sendToSentry` produce lands in `reports`; since it arrives
 * later than the call, tests await `settled` before they look. Usage events are watched through a
 * fake device shell. Environment, session and reports are reset around each test. The last tests
 * try the preparation of a report, the real service with `fetch` mocked, and the timer.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { DeviceShell } from "../device/shell.ts";
import { developmentEnv } from "../env.ts";
import { DS_setData } from "../store/data-store.ts";
import type { Customer, User } from "../store/session-records.ts";
import { Logg_startTimer } from "./analytics.ts";
import { customerSet, err, logout, register, sendToSentry, userSet } from "./crash-report.ts";
import { type CrashReport, openCrashService, prepareReport } from "./crash-service.ts";
import { TaggedError } from "./tagged-error.ts";
import { sendUsageEvent } from "./usage-event.ts";

const reports: CrashReport[] = [];
// The service is opened by an async function, so a report arrives only after the call that caused
// it has returned.
register("https://key@crashes.example/1", "70.2", async () => ({ send: (report) => reports.push(report) }));

const customer: Customer = { id: 5, name: "Acme", domainName: "acme" };
/**
 * Only the fields named here are replaced in the store. The clean-up after each test therefore has
 * to name all three.
 */
const signIn = (data: {
  customer?: Customer | null;
  user?: User | null;
  appCenterMetricsDisabled?: boolean;
}) => DS_setData("LoggedInAlready", () => data);

beforeEach(() => {
  // Production is the setting in which usage events go out. The copy keeps a test's changes to
  // `ENV` out of `developmentEnv`.
  globalThis.ENV = { ...developmentEnv, isProduction: true };
  vi.spyOn(console, "error").mockImplementation(() => {});
  vi.spyOn(console, "log").mockImplementation(() => {});
  logout(); // other tests may have left somebody signed in
});

afterEach(async () => {
  globalThis.deviceShell = undefined;
  signIn({ customer: null, user: null, appCenterMetricsDisabled: false });
  // Lets reports still under way arrive before the list is emptied, or they would count in the
  // next test.
  await settled();
  reports.length = 0;
});

/**
 * Serves as `onFailure`: by throwing, it makes a failure to send an event fail the test instead of
 * passing unnoticed.
 */
const fail = (error: unknown) => {
  throw error;
};

/**
 * A timer's callback runs after the promise callbacks that are already due, so chains without
 * timers of their own have finished by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

/**
 * Holds just the parts of a shell that usage events need. "wifi" is not among the cellular types,
 * so by default the network stops nothing.
 */
function shellWith(trackEvent: (name: string, properties: object) => Promise<void>, network = "wifi") {
  return { analytics: { trackEvent }, network: { type: network } } as unknown as DeviceShell;
}

test.each([
  [
    "throws",
    () => {
      throw new Error("no service");
    },
  ],
  ["reports a failure later", () => Promise.reject(new Error("no service"))],
])("one failure stays one report where analytics %s", async (_how, fail) => {
  const trackEvent = vi.fn(fail);
  globalThis.deviceShell = shellWith(trackEvent);
  err("x", {});
  await settled();
  expect(reports.map(({ error }) => error)).toEqual([new Error("x")]);
  // Exactly once: if the failure of this event were itself passed to `err`, it could send another
  // event that fails in the same way.
  expect(trackEvent).toHaveBeenCalledExactlyOnceWith("SentryError", { message: "x" });
});

test("a report carries what its error brings, and whom it is about", async () => {
  userSet(1, "ann@acme.example");
  customerSet(5, "Acme");
  // Both sides bring `context`, and the error's own wins, while the caller's `n` is kept.
  err(new TaggedError("x", { context: "error's" }, { kind: "a" }), { extra: { context: "caller's", n: 1 } });
  // Signs out before the first report has arrived. That report must still name Ann, so the person
  // is noted when the error happens, not when it is sent.
  logout();
  err(null, {});
  await settled();
  expect(reports).toMatchObject([
    {
      extra: { context: "error's", n: 1 },
      tags: { kind: "a", customerId: 5, customerName: "Acme", version: "70.2" },
      user: { id: "1", email: "ann@acme.example" },
    },
    {
      error: new Error("Unknown error"),
      tags: { customerId: null, customerName: null, version: "70.2" },
      user: { id: null, email: null },
    },
  ]);
});

test("the sign-out's closed database is no failure to report", async () => {
  const message = "Failed to execute 'transaction' on 'IDBDatabase': The database connection is closing.";
  sendToSentry(new DOMException(message, "InvalidStateError"), {});
  // Has the same name but another message, and is the one report expected: the name alone does not
  // silence an error.
  sendToSentry(new DOMException("Another", "InvalidStateError"), {});
  await settled();
  expect(reports).toHaveLength(1);
});

test("a usage event names the customer, and has a text for everything", () => {
  const trackEvent = vi.fn(async () => {});
  signIn({ customer });
  sendUsageEvent("SyncEnd", { duration: null, count: 2 }, fail, shellWith(trackEvent));
  expect(trackEvent).toHaveBeenCalledWith("SyncEnd", { customerName: "Acme", duration: "null", count: "2" });
});

// Each row upsets one condition. Without that, the environment, network and session set up here
// would let the event through.
test.each([
  ["during development", { env: { isProduction: false } }],
  ["over a cellular network", { network: "4g" }],
  ["for staff", { data: { user: { id: 1, quelbyStaff: true } } }],
  ["for the test customer", { data: { customer: { ...customer, name: "Test Server" } } }],
  ["where the server has switched them off", { data: { appCenterMetricsDisabled: true } }],
])("no usage events %s", (_when, { env, network, data }: any) => {
  const trackEvent = vi.fn(async () => {});
  // Changes the copy made in `beforeEach`, so it lasts for this test only.
  Object.assign(ENV, env);
  signIn(data ?? {});
  sendUsageEvent("Start", { label: "Sync" }, fail, shellWith(trackEvent, network));
  expect(trackEvent).not.toHaveBeenCalled();
});

test("a report holds no token, and on a device only the files' names", () => {
  const filename = "file:///apps/1234/www/assets/main.js";
  const event = {
    exception: {
      values: [{ value: "No answer from /a?token=T&b=1", stacktrace: { frames: [{ filename }] } }],
    },
  };
  const short = "/main.js";
  const reported = (name: string) => ({
    exception: { values: [{ value: "No answer from /a?b=1", stacktrace: { frames: [{ filename: name }] } }] },
  });
  expect(prepareReport(event, false)).toEqual(reported(filename));
  expect(prepareReport(event, true)).toEqual({ ...reported(short), culprit: short });
  // The culprit is shortened even where the event has no exception.
  expect(prepareReport({ culprit: filename }, true)).toEqual({ culprit: short });
});

test("a report reaches the service with its labels and its person", async () => {
  const send = vi.spyOn(globalThis, "fetch").mockResolvedValue(new Response("{}"));
  const service = openCrashService(`https://${"a".repeat(32)}@crashes.example/42`);
  const user = { id: "1", email: "ann@acme.example" };
  service.send({
    error: new Error("No answer from /?token=T"),
    extra: { n: 1 },
    tags: { customerId: 5 },
    user,
  });

  // `send` returns before the request goes out, so the call has to be waited for.
  await expect.poll(() => send).toHaveBeenCalledOnce();
  const [address, request] = send.mock.calls[0]!;
  expect(String(address)).toMatch("https://crashes.example/api/42/envelope/");
  // The body is an envelope of lines: its header, the item's header, then the event itself at
  // index 2.
  const event = JSON.parse(String(request!.body).split("\n")[2]!);
  expect(event).toMatchObject({ extra: { n: 1 }, tags: { customerId: 5 }, user });
  expect(event.exception.values[0]).toMatchObject({ type: "Error", value: "No answer from /" });
  expect(event.breadcrumbs).toBeUndefined();
});

test("a timer gives whole seconds, halves up", () => {
  // The timer starts at 1000 ms. Reading it at 2400 gives 1.4 s, hence "1", and at 2500 gives 1.5
  // s, hence "2".
  const now = vi.spyOn(performance, "now").mockReturnValue(1000);
  const timer = Logg_startTimer();
  const readings = [2400, 2500].map((time) => {
    now.mockReturnValue(time);
    return timer.getDurationInWholeSeconds();
  });
  expect(readings).toEqual(["1", "2"]);
});
