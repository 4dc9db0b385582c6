/*
 * Checks that runs of one name take turns, even past the bus's timeout, a hanging run, a sleeping
 * page or a change of person. Each test runs once without and once with a device shell. Timeouts
 * and intervals are fake and move only when told. Animation frames stay real, and the tests wait
 * on them to let locks and promises proceed.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Bus } from "../base/bus.ts";
import { fakeShell } from "../base/device/fake-shell.ts";
import { DS_setData } from "../base/store/data-store.ts";
import { Util_minute } from "../base/util/time.ts";
import { oneRunAtATime, oneRunPerPerson } from "./one-run.ts";

beforeEach(
  () => void vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout", "setInterval", "clearInterval"] }),
);
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** Runs that end when the test says so. */
function heldRuns() {
  // One function for each run that has started, in order: the length counts the starts, and
  // calling an entry ends its run.
  const ends: (() => void)[] = [];
  const run = () => new Promise<void>((resolve) => void ends.push(resolve));
  // Turns are kept by name, so a run left hanging under a fixed name would hold up later tests.
  return { ends, task: oneRunAtATime(`test ${Math.random()}`, run) };
}

const places = [
  ["in a browser", undefined],
  ["on a device", fakeShell("Android").shell],
] as const;

const settle = () => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));
/** The browser hands locks over in its own time. */
const until = async (isSo: () => boolean) => {
  while (!isSo()) await settle();
};

test.each(places)("a sync that outlives the bus's patience is waited for, %s", async (_, shell) => {
  vi.stubGlobal("deviceShell", shell);
  const { ends, task } = heldRuns();
  const log = vi.fn();
  const bus = new Bus({
    singleHandlerPerType: true,
    singleTaskOfTypeInQueue: true,
    defaultTimeout: 5 * Util_minute,
    log,
    reportError: () => {},
  });
  bus.registerHandler("sync", task);

  const first = bus.addTask("sync", "first");
  await until(() => ends.length === 1);
  const second = bus.addTask("sync", "second");
  vi.advanceTimersByTime(5 * Util_minute);
  await expect(first).rejects.toThrow("timed out");
  await settle();
  expect(log).toHaveBeenCalledWith('Bus: Task sync "second" started. 0 tasks waiting.');
  // The bus has given up the first task and started the second, but the run behind the first still
  // holds its turn.
  expect(ends).toHaveLength(1);

  ends[0]!();
  await until(() => ends.length === 2);
  ends[1]!();
  await second;
});

test.each(places)("after half an hour a run counts as dead, %s", async (_, shell) => {
  vi.stubGlobal("deviceShell", shell);
  const { ends, task } = heldRuns();
  void task();
  await until(() => ends.length === 1);
  // Both ask before the next run has started, so they share it: two runs in all, not three.
  const waiting = [task(), task()];
  await settle();
  vi.advanceTimersByTime(30 * Util_minute - 1);
  await settle();
  expect(ends).toHaveLength(1);
  vi.advanceTimersByTime(1);
  await until(() => ends.length === 2);
  ends[1]!();
  await Promise.all(waiting);
  expect(ends).toHaveLength(2);
  expect(vi.getTimerCount()).toBe(0);
});

test.each(places)("a run goes on after a page has stood still for hours, %s", async (_, shell) => {
  vi.stubGlobal("deviceShell", shell);
  const { ends, task } = heldRuns();
  const first = task();
  await until(() => ends.length === 1);
  const second = task();
  vi.runOnlyPendingTimers(); // as it wakes up, each of its timers is overdue
  await settle();
  // Each pending timer has fired once, whatever its delay, and that alone must not make the first
  // run count as dead.
  expect(ends).toHaveLength(1);
  ends[0]!();
  await first;
  await until(() => ends.length === 2);
  ends[1]!();
  await second;
});

test.each(places)("tasks of one name take turns, %s", async (_, shell) => {
  vi.stubGlobal("deviceShell", shell);
  const runs: string[] = [];
  const tab = (name: string) =>
    oneRunAtATime("shared", async () => {
      runs.push(`${name} starts`);
      // Gives the other task time to start in between, if nothing held it back.
      await settle();
      runs.push(`${name} ends`);
    });
  await Promise.all([tab("one")(), tab("two")()]);
  expect(runs).toEqual(["one starts", "one ends", "two starts", "two ends"]);
});

test.each(places)(
  "who leaves before their turn does not take it as the next person, %s",
  async (_, shell) => {
    vi.stubGlobal("deviceShell", shell);
    const signIn = (accessToken: string) => DS_setData("LoginRedirectReceived", () => ({ accessToken }));
    const run = vi.fn(async () => {});
    run.mockReturnValueOnce(new Promise(() => {}));
    const task = oneRunPerPerson(`test ${Math.random()}`, run);
    signIn("Ann's");
    void task();
    await until(() => run.mock.calls.length === 1);
    // Queued behind the hanging run. By its turn its person has left, so it skips `run`: the two
    // calls are the first one and that of the next person.
    void task();
    signIn("Ben's");
    await task();
    expect(run).toHaveBeenCalledTimes(2);
  },
);
