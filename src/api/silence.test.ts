import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { DS_setData } from "../base/store/data-store.ts";
import { Serv_send } from "./server-methods.ts";
import { httpClient } from "./service.ts";

let sent: SilentRequest[];

class SilentRequest {
  upload = { onprogress: (_: object) => {} };
  onabort = () => {};
  open() {}
  setRequestHeader() {}
  send() {
    sent.push(this);
  }
  abort() {
    this.onabort();
  }
}

beforeEach(() => {
  sent = [];
  vi.useFakeTimers();
  vi.stubGlobal("XMLHttpRequest", SilentRequest);
  vi.spyOn(console, "error").mockImplementation(() => {});
  const customer = { id: 1, name: "Acme", domainName: "acme.example" };
  DS_setData("LoggedInAlready", () => ({ accessToken: "T", customer }));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test.each<[seconds: number, name: string, call: () => Promise<unknown>]>([
  [15, "a new action", () => httpClient.addSchedule({})],
  [15, "a comment", () => Serv_send("postComments.add", {})],
  [300, "a photo", () => Serv_send("file.put", {})],
])("on a line that carries nothing, after %i seconds %s has failed", async (seconds, _, call) => {
  const failed = vi.fn();
  call().catch(failed);
  await vi.advanceTimersByTimeAsync(1000 * seconds - 1);
  expect(failed).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(failed).toHaveBeenCalled();
});

test("on a weak line a comment may wait behind a photo, for a minute", async () => {
  const failed = vi.fn();
  const comment = () => Serv_send("postComments.add", {}).catch(failed);
  const photoMoves = async (seconds: number) => {
    for (let second = 0; second < seconds; second++) {
      sent[0]!.upload.onprogress({});
      await vi.advanceTimersByTimeAsync(1000);
    }
  };
  Serv_send("file.put", {}).catch(() => {});
  comment();
  await photoMoves(59);
  expect(failed).not.toHaveBeenCalled();
  await photoMoves(1);
  expect(failed).toHaveBeenCalledTimes(1);

  comment();
  await photoMoves(10);
  await vi.advanceTimersByTimeAsync(13_999);
  expect(failed).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(1);
  expect(failed).toHaveBeenCalledTimes(2);
});
