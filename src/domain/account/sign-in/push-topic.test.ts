/*
 * Checks that a push service which rejects or never settles can't make signing in or out fail or
 * hang. Each case gives both calls of a fake shell the same bad answer and moves a fake clock on.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { DS_setData } from "../../../base/store/data-store.ts";
import { Auth_subscribePushTopic, Auth_unsubscribePushTopic } from "./push-topic.ts";

beforeEach(() => {
  vi.useFakeTimers();
  DS_setData("LoggedInAlready", () => ({ user: { id: 1, email: "a@b.c" }, customer: { id: 7 } as any }));
});
afterEach(() => vi.useRealTimers());

const refused = () => Promise.reject(new Error("refused"));
const silent = () => new Promise<void>(() => {});

test.each([
  ["a sign-in", "refusal keeps nobody out", Auth_subscribePushTopic, refused, "done"],
  ["a sign-in", "silence is waited for five seconds", Auth_subscribePushTopic, silent, "done"],
  ["a sign-out", "refusal stops nothing", Auth_unsubscribePushTopic, refused, "done"],
  ["a sign-out", "silence is waited for five seconds", Auth_unsubscribePushTopic, silent, "done"],
])("%s: the push service's %s", async (_when, _what, change, answer, end) => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const shell = { platform: "ios", push: { subscribe: answer, unsubscribe: answer } } as any;
  const outcome = change(shell).then(
    () => "done",
    (error) => error.message,
  );
  // The silent promise never settles, so only a timer can end the wait. One longer than 5000 ms
  // would leave the outcome pending until the test times out.
  await vi.advanceTimersByTimeAsync(5000);
  expect(await outcome).toBe(end);
});
