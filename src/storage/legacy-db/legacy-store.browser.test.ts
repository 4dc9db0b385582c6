/*
 * Checks how the legacy store keeps values in local storage: sync times that outlast one store
 * object, a stored `undefined`, and failed writes. Local storage is emptied before each test and
 * spies are undone after it, so no test sees another's values or its failing `setItem`.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Util_unixTime } from "../../base/util/date-value.ts";
import { createLegacyEntityStore } from "../legacy-state/state-store.ts";
import { IDB_createLegacyStore, IDB_currentLegacyStore } from "./legacy-store.ts";
import { IDB_lastUpdateName } from "./schema.ts";

/**
 * The connection is only kept, not used, in these tests, so an empty object will do.
 */
const create = () => IDB_createLegacyStore({} as any, createLegacyEntityStore());

beforeEach(() => localStorage.clear());
afterEach(() => vi.restoreAllMocks());

test("the times of the last syncs are kept until the logout", async () => {
  const store = await create();
  expect(store.getlastDBupdate("sync")).toEqual(Util_unixTime(0));
  store.setlastDBupdate("sync", Util_unixTime(7));
  store.setlastDBupdate("timeline", Util_unixTime(Number.NaN));
  // JSON has no NaN and writes null, which `getlastDBupdate` later reads as time 0.
  expect(localStorage.getItem(IDB_lastUpdateName)).toBe('{"sync":7,"timeline":null}');
  // A second store has only local storage to learn the times from.
  const next = await create();
  expect(IDB_currentLegacyStore).toBe(next);
  expect(next.getlastDBupdate("sync")).toEqual(Util_unixTime(7));
  expect(next.getlastDBupdate("timeline")).toEqual(Util_unixTime(0));
  next.logout();
  expect(next.getlastDBupdate("sync")).toEqual(Util_unixTime(0));
});

test("a stored nothing reads as nothing", async () => {
  const store = await create();
  expect(store.getObj("nextDeletion")).toBeUndefined();
  // `JSON.stringify(undefined)` gives no text, so the word "undefined" is stored, and `getObj`
  // recognises it before parsing.
  store.setObj("nextDeletion", undefined);
  expect(store.getObj("nextDeletion")).toBeUndefined();
  expect(store.removeObj("never written")).toBe(true);
});

// The number is how many window events are expected: only an error whose text names the quota
// fires one, but both are thrown on.
test.each([
  [new DOMException("no room", "QuotaExceededError"), 1],
  [new Error("denied"), 0],
])("%s reaches the caller", async (error, events) => {
  const store = await create();
  const onFull = vi.fn();
  window.addEventListener("mure.QuotaExceededError", onFull);
  vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw error;
  });
  expect(() => store.setObj("nextDeletion", {})).toThrow(error);
  expect(onFull).toHaveBeenCalledTimes(events);
});
