/*
 * Checks against the device database which waiting uploads findServer lets go again. One stored
 * upload waits because nobody answered it, the other because it failed in another way. Only a
 * search that found no answer at first may end a wait, and only that of the first upload.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { logger, openDevice, store } from "../../../test/uploading-device.ts";
import { DeviceDB_clearUploads, uploads } from "../../storage/device-db/device-db.ts";
import { findServer } from "./connection.ts";
import { uploadQueue } from "./queue.ts";

beforeAll(openDevice);
beforeEach(DeviceDB_clearUploads);

const isDue = async () => (await uploadQueue.getUploadsToProcess()).length > 0;

test("only a server that could not be reached ends the waits once it answers", async () => {
  await store("a", { status: "UploadUploadingFile" });
  await uploadQueue.uploadUnanswered("a", { failCount: 7, unanswered: 1 }, logger);
  expect(await uploads().get("a")).toMatchObject({ failCount: 7, unanswered: 2 });
  await store("refused", { failCount: 1, nextRetry: new Date(Date.now() + 60_000) });

  const sleep = vi.fn(async () => {});
  await findServer({ online: async () => true, sleep });
  expect(await isDue()).toBe(false);

  const online = vi.fn(async () => true);
  online.mockResolvedValueOnce(false).mockResolvedValueOnce(false);
  // The first look and the one after the first sleep fail, the third succeeds: two sleeps of 5000
  // ms, then endWaits runs.
  await findServer({ online, sleep });
  expect(sleep.mock.calls).toEqual([[5000], [5000]]);
  expect(await uploadQueue.getUploadsToProcess()).toMatchObject([{ failCount: 7 }]);
  expect((await uploads().get("a"))?.unanswered).toBeUndefined();
});
