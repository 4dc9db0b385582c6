/*
 * Runs Auth_checkInactivity on a frozen clock with replaced collaborators, and judges it by two
 * counts: calls of logout and timers still pending. The helper check starts one run and returns
 * its promise together with the logout spy. A pending timer means that the check will look again;
 * no timer and no logout means that it rests until somebody calls it anew.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { DS_setData } from "../../base/store/data-store.ts";
import { Auth_checkInactivity } from "./inactivity.ts";

const now = new Date("2026-01-01T12:00:00Z");
const minutesAgo = (minutes: number) => new Date(now.getTime() - minutes * 60_000);

beforeEach(() => {
  vi.useFakeTimers({ now });
  DS_setData("LoggedInAlready", () => ({ user: { id: 1 } }));
});
// Going back to real timers drops the pending fake ones, so a timer of one case is not counted in
// the next.
afterEach(() => vi.useRealTimers());

const check = (own: object) => {
  const logout = vi.fn(async () => {});
  const deps = {
    // With 1.5 minutes allowed and the last input 2 minutes ago, -30 seconds remain, so the
    // defaults alone lead to a logout.
    settings: async () => ({ on: true, timeInMins: 1.5 }),
    lastActivity: async () => minutesAgo(2) as Date | undefined,
    openVisit: async () => undefined,
    isAway: () => false,
    lastReturn: () => 0,
    loadSignOut: async () => ({ hasUnsyncedData: async () => false, logout }),
    ...own,
  };
  return { logout, done: Auth_checkInactivity(deps) };
};

test.each<[string, object, logouts: number, timers: number]>([
  ["the time is over", {}, 1, 0],
  ["switched off", { settings: async () => ({ on: false, timeInMins: 1 }) }, 0, 0],
  ["a visit is open", { openVisit: async () => ({}) }, 0, 0],
  ["something is not sent", { loadSignOut: async () => ({ hasUnsyncedData: async () => true }) }, 0, 0],
  ["input a minute ago", { lastActivity: async () => minutesAgo(1) }, 0, 1],
  ["no input known", { lastActivity: async () => undefined }, 0, 1],
  ["somebody is in the camera", { isAway: () => true }, 0, 1],
  ["a picture came a minute ago", { lastReturn: () => minutesAgo(1).getTime() }, 0, 1],
  ["a read fails", { openVisit: async () => Promise.reject(new Error("gone")) }, 0, 1],
])("%s", async (_name, own, logouts, timers) => {
  const { logout, done } = check(own);
  await done;
  expect([logout.mock.calls.length, vi.getTimerCount()]).toEqual([logouts, timers]);
});

test("checks again when the rest of the time is over", async () => {
  let last = minutesAgo(1);
  const { logout, done } = check({ lastActivity: async () => last });
  await done;
  last = new Date(now.getTime() + 10_000); // input meanwhile
  // The first check left 30 seconds. When its timer fires, input at 10 seconds plus 90 allowed
  // gives 100, so another 70 remain.
  await vi.advanceTimersByTimeAsync(30_000);
  expect(logout).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(70_000);
  expect(logout).toHaveBeenCalledOnce();
});

test("input while the sign-out is being prepared stops it", async () => {
  let last = minutesAgo(2);
  const openVisit = async () => {
    // openVisit runs between the two looks at the remaining time: the first finds -30 seconds, the
    // second 90.
    last = now;
  };
  const { logout, done } = check({ lastActivity: async () => last, openVisit });
  await done;
  expect([logout.mock.calls.length, vi.getTimerCount()]).toEqual([0, 1]);
});

test("nobody signed in: no timer", async () => {
  DS_setData("LoggedOut", () => ({ user: null }));
  await check({}).done;
  expect(vi.getTimerCount()).toBe(0);
});
