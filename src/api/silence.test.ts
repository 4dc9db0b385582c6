/*
 * Checks how long requests wait when the line is dead, when a photo keeps it busy, and when others
 * stand in the queue before them. Requests go to a fake that collects them in `sent` and answers
 * nothing by itself, so time moves only as each test advances it. Open requests are shared by the
 * whole module, which is why every test has to let its own run out.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type FakeRequest, fakeRequests } from "../../test/fake-requests.ts";
import { DS_setData } from "../base/store/data-store.ts";
import { fetchPatiently } from "./fetch-patiently.ts";
import { isOnline, isOnlineForSync } from "./is-online.ts";
import { Serv_send, sendWatched } from "./server-methods.ts";
import { httpClient } from "./service.ts";

let sent: FakeRequest[];

beforeEach(() => {
  sent = [];
  vi.useFakeTimers();
  fakeRequests((request) => sent.push(request));
  vi.spyOn(console, "error").mockImplementation(() => {});
  const customer = { id: 1, name: "Acme", domainName: "acme.example" };
  DS_setData("LoggedInAlready", () => ({ accessToken: "T", customer }));
});
afterEach(async () => {
  // 300 seconds is the longest patience used here. This must come before the real timers return,
  // or requests left open would count in the next test's queue.
  await vi.advanceTimersByTimeAsync(300_000); // no request stays open
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test.each<[seconds: number, name: string, call: () => Promise<unknown>]>([
  [15, "a new action", () => httpClient.addSchedule({})],
  [15, "a comment", () => sendWatched("postComments.add", {})],
  [300, "a photo", () => Serv_send("file.put", {})],
])("on a line that carries nothing, after %i seconds %s has failed", async (seconds, _, call) => {
  const failed = vi.fn();
  call().catch(failed);
  await vi.advanceTimersByTimeAsync(1000 * seconds - 1);
  expect(failed).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(failed).toHaveBeenCalled();
});

/** A photo that fills the line for so long. */
async function photoMoves(seconds: number): Promise<void> {
  // `sent[0]` has to be the photo, so it is sent first. An event without a length still counts as
  // a sign and restarts the line timer of every open request.
  for (let second = 0; second < seconds; second++) {
    sent[0]!.upload.onprogress({});
    await vi.advanceTimersByTimeAsync(1000);
  }
}

test.each([
  ["page", isOnline, 5],
  ["sync", isOnlineForSync, 60],
])("behind a photo a %s waits for its ping, for %i seconds", async (_, ask, seconds) => {
  Serv_send("file.put", {}).catch(() => {});
  const answered = vi.fn();
  ask().then(answered);
  await photoMoves(seconds - 1);
  expect(answered).not.toHaveBeenCalled();
  await photoMoves(1);
  expect(answered).toHaveBeenCalledWith(false);
});

test("the ping of a sync waits a minute, too, when a slow server has six other requests", async () => {
  // With six requests ahead the ping has index 6, so its line timer starts over instead of
  // failing. Its own timer still ends it after a minute.
  for (const request of "123456") Serv_send(request, {}).catch(() => {});
  const answered = vi.fn();
  isOnlineForSync().then(answered);
  await vi.advanceTimersByTimeAsync(59_999);
  expect(answered).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(answered).toHaveBeenCalledWith(false);
});

test("the ping of a sync waits behind no pictures that the server lacks", async () => {
  vi.stubGlobal("fetch", async () => new Response("Not found", { status: 404 }));
  // Had these ended fetches stayed among the open requests, the ping would wait the whole minute
  // instead of 5 seconds.
  for (const picture of "123456") expect((await fetchPatiently(picture)).status).toBe(404);
  const answered = vi.fn();
  isOnlineForSync().then(answered);
  await vi.advanceTimersByTimeAsync(5000);
  expect(answered).toHaveBeenCalledWith(false);
});

test("on a weak line a comment may wait behind a photo, for a minute", async () => {
  const failed = vi.fn();
  const comment = () => sendWatched("postComments.add", {}).catch(failed);
  Serv_send("file.put", {}).catch(() => {});
  comment();
  await photoMoves(59);
  expect(failed).not.toHaveBeenCalled();
  await photoMoves(1);
  expect(failed).toHaveBeenCalledTimes(1);

  comment();
  await photoMoves(10);
  // The photo last moved at second 9, so the 15 seconds of silence end at second 24: 10 + 14.
  await vi.advanceTimersByTimeAsync(13_999);
  expect(failed).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(1);
  expect(failed).toHaveBeenCalledTimes(2);
});
