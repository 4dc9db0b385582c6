import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { DS_setData } from "../base/store/data-store.ts";
import { Serv_send } from "./server-methods.ts";
import { httpClient } from "./service.ts";

class SilentRequest {
  upload = {};
  onabort = () => {};
  open() {}
  setRequestHeader() {}
  send() {}
  abort() {
    this.onabort();
  }
}

beforeEach(() => {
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
