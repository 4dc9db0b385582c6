/*
 * Checks the time limit, the retries, the parallel helpers and the task queue, all under fake
 * timers. Most tests pass a promise to `outcome`, which lets the timers run out and gives the
 * value or error together with the milliseconds it took. The queue's test records the order of its
 * steps instead.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import {
  TimeoutError,
  Util_filterAsync,
  Util_mapAsync,
  Util_retry,
  Util_sleep,
  Util_taskQueue,
  Util_withTimeout,
} from "./async.ts";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** How a promise ends, and after how long. */
async function outcome(promise: Promise<unknown>) {
  const start = Date.now();
  // Both handlers are attached before the timers run, so a rejection on the way does not count as
  // unhandled.
  const settled = promise.then(
    (value) => ({ value, after: Date.now() - start }),
    (error) => ({ error, after: Date.now() - start }),
  );
  await vi.runAllTimersAsync();
  return settled;
}

// The last task throws before it has given a promise, and must still end as a rejection.
test.each<[string, () => Promise<unknown>, unknown]>([
  ["in time", async () => Util_sleep(50).then(() => "done"), { value: "done", after: 50 }],
  ["too late", async () => Util_sleep(200), { error: new TimeoutError(), after: 100 }],
  ["failing", async () => Promise.reject("no"), { error: "no", after: 0 }],
  [
    "throwing",
    () => {
      throw "no";
    },
    { error: "no", after: 0 },
  ],
])("a task %s, with 100 ms to go", async (_, task, expected) => {
  expect(await outcome(Util_withTimeout(100, task))).toEqual(expected);
});

test("a time-out can be told from other failures", () => {
  expect(new TimeoutError().message).toBe("Timeout has timed out");
});

// The value is the number of calls, so two failures give 3. In the last row the fourth call is the
// final one, and its error is passed on.
test.each([
  [0, { value: 1, after: 0 }],
  [2, { value: 3, after: 1000 }],
  [9, { error: "failure 4", after: 2000 }],
])("four attempts at an action that fails %i times", async (failures, expected) => {
  let calls = 0;
  const action = async () => {
    calls++;
    if (calls <= failures) throw `failure ${calls}`;
    return calls;
  };
  expect(await outcome(Util_retry(4, action))).toEqual(expected);
});

test("maps and filters all items at once, in their order", async () => {
  const waits = [30, 10, 20];
  const map = Util_mapAsync((wait: number) => Util_sleep(wait).then(() => wait * 2));
  const filter = Util_filterAsync((wait: number) => Util_sleep(wait).then(() => wait > 10));
  // All waits run side by side: 30 ms is the longest of them, not their sum of 60.
  expect(await outcome(map(waits))).toEqual({ value: [60, 20, 40], after: 30 });
  expect(await outcome(filter(waits))).toEqual({ value: [30, 20], after: 30 });
});

test("tasks in a queue wait for each other, and outlive a failure", async () => {
  const inTurn = Util_taskQueue();
  const steps: string[] = [];
  // Gives a function rather than a running promise, so that the queue decides when the task
  // begins.
  const task = (name: string, wait: number) => async () => {
    steps.push(`${name} begins`);
    await Util_sleep(wait);
    steps.push(`${name} ends`);
    if (name === "second") throw new Error("no");
    return name;
  };
  const results = Promise.allSettled([
    inTurn(task("first", 20)),
    inTurn(task("second", 0)),
    inTurn(task("last", 0)),
  ]);
  await vi.runAllTimersAsync();
  expect((await results).map(({ status }) => status)).toEqual(["fulfilled", "rejected", "fulfilled"]);
  // Without the queue "second" and "last", which wait 0 ms, would end before "first" with its 20
  // ms.
  expect(steps).toEqual(["first", "second", "last"].flatMap((name) => [`${name} begins`, `${name} ends`]));
});
