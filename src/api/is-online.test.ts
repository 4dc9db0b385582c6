/*
 * Checks with faked time that a ping nobody answers is ended at five seconds and makes `isOnline`
 * give false.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type FakeRequest, fakeRequests } from "../../test/fake-requests.ts";
import { DS_setData } from "../base/store/data-store.ts";
import { isOnline } from "./is-online.ts";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("a ping without an answer takes up no connection after five seconds", async () => {
  const customer = { id: 1, name: "Acme", domainName: "acme.example" };
  // The client refuses to send without a token and a customer.
  DS_setData("LoggedInAlready", () => ({ accessToken: "T", customer }));
  const sent: FakeRequest[] = [];
  fakeRequests((request) => sent.push(request));
  vi.spyOn(console, "error").mockImplementation(() => {});
  const answer = isOnline();
  // At 4999 ms the request must still be open; the one millisecond that follows ends it.
  await vi.advanceTimersByTimeAsync(4999);
  expect(sent).toMatchObject([{ isOver: false }]);
  await vi.advanceTimersByTimeAsync(1);
  expect(sent).toMatchObject([{ isOver: true }]);
  expect(await answer).toBe(false);
});
