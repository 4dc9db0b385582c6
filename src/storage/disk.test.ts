/*
 * Runs `askForLastingStorage` with a made-up browser and a `sleep` that returns at once, then
 * compares the waits and the number of requests.
 */
import { expect, test, vi } from "vitest";
import { Util_hour } from "../base/util/time.ts";
import { askForLastingStorage } from "./disk.ts";

test.each([
  ["Chromium is asked each hour, until it agrees,", ["Not A;Brand", "Chromium"], [Util_hour, Util_hour]],
  ["a browser that may ask the person is asked once", undefined, []],
])("%s to keep the data when space runs out", async (_, brands, waits) => {
  // Refuses twice and agrees at the third call: three requests with two waits between them.
  const persist = vi.fn(async () => persist.mock.calls.length > 2);
  const sleep = vi.fn(async (_: number) => {});
  const userAgentData = brands && { brands: brands.map((brand) => ({ brand })) };
  await askForLastingStorage({ browser: { userAgentData, storage: { persist } }, sleep });
  expect(sleep.mock.calls.flat()).toEqual(waits);
  expect(persist).toHaveBeenCalledTimes(waits.length + 1);
});
