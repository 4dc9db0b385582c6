/*
 * Checks that an update is merged into the one live record and reaches the subscribers, even past
 * one that throws.
 */
import { expect, test, vi } from "vitest";
import { DS_setData, dataSubscribe, dataUnsubscribe } from "./data-store.ts";
import { DS_getData } from "./get-data.ts";

const errors = vi.spyOn(console, "error").mockImplementation(() => {});
vi.spyOn(console, "log").mockImplementation(() => {});

test("a change replaces what it names, and reaches every subscriber", () => {
  const data = DS_getData();
  const failing = () => {
    throw new Error("screen");
  };
  const seen = vi.fn(() => data.lastSyncTime);
  // Subscribed first, to show that its failure does not keep the change from `seen`.
  dataSubscribe(failing);
  dataSubscribe(seen);

  DS_setData("SyncSuccess", ({ lastSyncTime }) => ({ lastSyncTime: lastSyncTime + 5 }));
  expect(seen).toHaveReturnedWith(5);
  expect(DS_getData()).toBe(data);
  expect(data.syncInterval).toBe(60_000);

  // Here the update itself throws, so nobody is told.
  expect(() => DS_setData("SyncSuccess", failing)).toThrow("screen");
  expect(seen).toHaveBeenCalledOnce();

  // The second removal of `seen` finds nothing, which gives the second message.
  for (const subscriber of [failing, seen, seen]) dataUnsubscribe(subscriber);
  expect(errors.mock.calls.map(([error]) => error.message)).toEqual([
    "screen",
    "Tried to unsubscribe, but could not find subscription",
  ]);
});
