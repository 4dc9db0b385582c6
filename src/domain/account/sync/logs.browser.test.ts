/*
 * Fills the log table beyond its limit, lets the upload fail and checks that the sync then drops
 * just the oldest records.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { openDevice } from "../../../../test/uploading-device.ts";
import { DS_setData } from "../../../base/store/data-store.ts";
import { logs } from "../../../storage/main-db/main-db.ts";
import { Logg_sync } from "./logs.ts";

beforeAll(openDevice);

test("only the newest log records stay as long as none can be sent", async () => {
  const keepNone = { sendLogs: { disabled: true } }; // no lines of the test's own
  DS_setData("FeatureFlagsLoaded", () => ({ featureFlags: ["logs/add"], serverPrefs: keepNone }));
  const record = {
    logLevel: "log" as const,
    logGroupId: "group",
    logGroupName: "test",
    timeDiff: 0,
    message: "",
  };
  // The index serves as the time: 5003 records run from 0 to 5002, so 0, 1 and 2 have to go and 3
  // is the oldest left.
  const recordAt = (_: unknown, index: number) => ({ ...record, timestamp: new Date(index) });
  await logs().clear();
  await logs().bulkAdd(Array.from({ length: 5003 }, recordAt));
  const send = vi.spyOn(XMLHttpRequest.prototype, "send").mockImplementation(function (this: XMLHttpRequest) {
    this.onerror!({} as ProgressEvent);
  });
  await Logg_sync();
  // One request although there are 51 batches: the first failure ends the upload.
  expect(send).toHaveBeenCalledOnce();
  send.mockRestore();
  expect(await logs().count()).toBe(5000);
  expect((await logs().orderBy("timestamp").first())?.timestamp).toEqual(new Date(3));
});
