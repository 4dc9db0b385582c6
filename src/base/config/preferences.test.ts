/*
 * Checks that the override in `ENV` beats the server's preference for single-location mode, and
 * that the flow image cache is on only in that mode.
 */
import { expect, test } from "vitest";
import { developmentEnv } from "../env.ts";
import { DS_setData } from "../store/data-store.ts";
import { Cust_flowImageCacheEnabled, Cust_isSingleLocationMode } from "./preferences.ts";

test.each([
  { override: null, single: undefined, answer: false },
  { override: null, single: true, answer: true },
  { override: "multiple", single: true, answer: false },
  { override: "single", single: false, answer: true },
] as const)("single-location mode: override $override, server $single", ({ override, single, answer }) => {
  globalThis.ENV = { ...developmentEnv, locationPreferenceOverride: override };
  // The cache is enabled throughout, so `answer` holds for both functions: with the override
  // "multiple" it is off although the server enables it.
  const serverPrefs = { location: { single }, cache: { flowImages: { enabled: true } } };
  DS_setData("ServerPrefsFetched", () => ({ serverPrefs }));
  expect(Cust_isSingleLocationMode()).toBe(answer);
  expect(Cust_flowImageCacheEnabled()).toBe(answer);
});
