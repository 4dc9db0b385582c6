import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { DS_setData } from "../base/store/data-store.ts";
import { isOnline } from "./is-online.ts";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("a ping without an answer takes up no connection after five seconds", async () => {
  const customer = { id: 1, name: "Acme", domainName: "acme.example" };
  DS_setData("LoggedInAlready", () => ({ accessToken: "T", customer }));
  const open = new Set<object>();
  class SilentRequest {
    upload = {};
    onabort = () => {};
    open() {}
    setRequestHeader() {}
    send = () => open.add(this);
    abort() {
      open.delete(this);
      this.onabort();
    }
  }
  vi.stubGlobal("XMLHttpRequest", SilentRequest);
  vi.spyOn(console, "error").mockImplementation(() => {});
  const answer = isOnline();
  await vi.advanceTimersByTimeAsync(4999);
  expect(open.size).toBe(1);
  await vi.advanceTimersByTimeAsync(1);
  expect(open.size).toBe(0);
  expect(await answer).toBe(false);
});
