/*
 * Checks how the bus queues, merges and times out tasks, with fake timers so that five minutes
 * pass at once. `watchedBus` records log lines, reported errors and runs, and its `handle`
 * registers handlers that stay open until a test calls the matching function in `end`. A test adds
 * tasks, lets a `turn` pass, and compares the records.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { BusOptions } from "./bus.ts";
import { testBus } from "./test-bus.ts";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function watchedBus(options: Partial<BusOptions> = {}) {
  const lines: string[] = [];
  const reported: unknown[] = [];
  const bus = testBus({
    defaultTimeout: 300_000,
    log: (line) => lines.push(line),
    reportError: (error) => reported.push(error),
    ...options,
  });
  const runs: string[] = [];
  const end: Record<string, () => void> = {};
  /** A handler that runs until the test ends it. */
  const handle = (type: string) =>
    bus.registerHandler(type, () => {
      runs.push(type);
      return new Promise<void>((resolve) => {
        // A later run of the same type replaces this function, so `end.sync` ends the latest run.
        end[type] = resolve;
      });
    });
  return { bus, lines, reported, runs, end, handle };
}

/**
 * Advancing by zero milliseconds runs the timers that are due and lets waiting promise callbacks
 * go on.
 */
const turn = () => vi.advanceTimersByTimeAsync(0);

test("requests made during a run cost one more run, whose outcome they all learn", async () => {
  const { bus, lines, runs, end, handle } = watchedBus();
  handle("sync");
  const settled: string[] = [];
  const request = (label: string) => void bus.addTask("sync", label).then(() => settled.push(label));

  request("running");
  await turn();
  // These come too late for the run in progress, so they share a new one: A is queued, and B and C
  // join it.
  for (const label of ["A", "B", "C"]) request(label);
  end.sync!();
  await turn();
  expect(settled).toEqual(["running"]);
  end.sync!();
  await turn();

  expect(runs).toEqual(["sync", "sync"]);
  expect(settled).toEqual(["running", "A", "B", "C"]);
  expect(lines).toEqual([
    'Bus: Task sync "running" queued. 1 tasks in queue.',
    'Bus: Task sync "running" started. 0 tasks waiting.',
    'Bus: Task sync "A" queued. 1 tasks in queue.',
    'Bus: Task sync "B" deffered to previous task "A"',
    'Bus: Task sync "C" deffered to previous task "A"',
    'Bus: Task sync "running" completed successfully',
    'Bus: Task sync "A" started. 0 tasks waiting.',
    'Bus: Task sync "A" completed successfully',
  ]);
  expect(bus.isProcessing).toBe(false);
});

test("a handler that never ends is given up after the time-out, and the next task runs", async () => {
  const { bus, reported, runs, handle } = watchedBus();
  handle("sync");
  handle("todo_sync");
  // A time-out of 0 falls back to the default of 300,000 ms, while T has its own 1,000 ms, so they
  // are given up at 300,000 and 301,000.
  const callers = Promise.allSettled([bus.addTask("sync", "A", 0), bus.addTask("todo_sync", "T", 1000)]);

  await vi.advanceTimersByTimeAsync(299_999);
  expect(runs).toEqual(["sync"]);
  await vi.advanceTimersByTimeAsync(1);
  expect(runs).toEqual(["sync", "todo_sync"]);
  await vi.advanceTimersByTimeAsync(1000);

  const timedOut = expect.objectContaining({ message: "Timeout has timed out" });
  expect(await callers).toEqual([
    { status: "rejected", reason: timedOut },
    { status: "rejected", reason: timedOut },
  ]);
  expect(reported).toEqual([timedOut, timedOut]);
});

test("a type has exactly one handler", async () => {
  const { bus, lines, handle } = watchedBus();
  await expect(bus.addTask("sync", "A")).rejects.toThrow("No registered handler for task type sync");
  handle("sync");
  // Registering throws at once, where adding a task rejects its promise, hence the function
  // wrapped round this call.
  expect(() => handle("sync")).toThrow("Already has handler registered for task type sync");
  expect(lines).toEqual([]);
});

test("each task waits until the page is idle", async () => {
  const idle: (() => void)[] = [];
  const { bus, runs, handle } = watchedBus({ requestIdleCallback: (callback) => idle.push(callback) });
  handle("sync");
  void bus.addTask("sync", "A");
  await turn();
  expect(runs).toEqual([]);
  // The test plays the browser here: calling the stored callback is what lets the task start.
  idle.pop()!();
  await turn();
  expect(runs).toEqual(["sync"]);
});
