import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { testBus } from "../../base/test-bus.ts";
import { AppCore_waitForIdle } from "./waits.ts";

/** As of a browser that does not come to rest: it calls only when the time is up. */
const requestIdleCallback: any = (callback: () => void, { timeout }: IdleRequestOptions = {}) =>
  timeout && setTimeout(callback, timeout);

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("requestIdleCallback", requestIdleCallback);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

function sync(): Promise<void> {
  // The bus is handed the function directly, whereas the list's wait finds it as a global.
  const bus = testBus({ requestIdleCallback });
  bus.registerHandler("sync", async () => {});
  return bus.addTask("sync", "A");
}

test.each([
  ["a list", AppCore_waitForIdle],
  ["a sync", sync],
])("%s waits for a page that is never idle a second at most", async (_, work) => {
  const done = vi.fn();
  void work().then(done);
  await vi.advanceTimersByTimeAsync(1000);
  expect(done).toHaveBeenCalled();
});
