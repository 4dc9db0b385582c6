/*
 * Takes uploads through the queue and checks what is stored, who is told and which files are
 * chosen next. Records come in through `addUpload`, or are put into the table by `store` in the
 * state that a test needs. The queue keeps no uploads in memory, so each test starts from a
 * cleared table, and even a second queue object can work on the same records. Subscribers, kept
 * tokens, spies and the clock do outlast a test, which is why the tests that touch them put them
 * back.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { patiently } from "../../../test/patiently.ts";
import {
  describeFile,
  logger,
  openDevice,
  signIn,
  signOut,
  statusOf,
  store,
  storedChunks,
} from "../../../test/uploading-device.ts";
import { allowedFileExtensions } from "../../base/files/file-types.ts";
import { Util_minute } from "../../base/util/time.ts";
import { keptCredentials } from "../../session/kept-credentials.ts";
import { DeviceDB_clearUploads, uploads } from "../../storage/device-db/device-db.ts";
import { photos } from "../../storage/main-db/main-db.ts";
import type { UploadRecord, UploadStatus } from "../../storage/rows/upload.ts";
import { Uplo_fileIds } from "./lists.ts";
import { Uplo_cleanUp, Uplo_releaseGroups, UploadQueue, uploadQueue } from "./queue.ts";

beforeAll(openDevice);
beforeEach(DeviceDB_clearUploads);

/**
 * Without a size limit of its own, so the queue's default applies. Customer 1 and the group
 * "report" are what the other tests count on.
 */
const add = (fileId: string, size?: number, accepted = allowedFileExtensions) =>
  uploadQueue.addUpload(describeFile(fileId, size), accepted, undefined, 1, "report");

test("follows an upload from its intake to the server", async () => {
  const statuses: UploadStatus[] = [];
  const groups: UploadRecord[][] = [];
  const onUpload = ({ status }: UploadRecord) => statuses.push(status);
  const onGroup = (uploads: UploadRecord[]) => groups.push(uploads);
  uploadQueue.subscribe("a", onUpload);
  uploadQueue.subscribeToGroup("report", onGroup);

  await add("a");
  // `addUpload` waits until subscribers have been told, so the group's first call is there without
  // polling.
  expect(groups).toHaveLength(1);
  await uploadQueue.writeToDiskComplete("a", logger);
  await uploadQueue.startingUploadFileMeta("a", logger);
  await uploadQueue.startingFileUpload("a", logger);
  await uploadQueue.updateProgress("a", 2, logger);
  expect(await uploadQueue.getUpload("a")).toMatchObject({ bytesUploaded: 2 });
  await uploadQueue.uploadComplete("a", logger);
  // The comparison is exact: `bytesUploaded` and `failCount` are gone, because a change of state
  // carries over only the fields that every state keeps.
  expect(await uploadQueue.getUpload("a")).toEqual({
    status: "Uploaded",
    fileUploadData: expect.objectContaining({ fileId: "a" }),
    groupId: "report",
    customer: 1,
    user: 1,
    canBeDeletedWhenDone: false,
  });
  // `UploadUploadingFile` comes twice, once for the start and once for the progress, which tells
  // subscribers without changing the status.
  expect(statuses).toEqual([
    "UploadWritingFileToDisk",
    "UploadPendingSendFileMeta",
    "UploadSendingFileMeta",
    "UploadUploadingFile",
    "UploadUploadingFile",
    "Uploaded",
  ]);

  uploadQueue.unsubscribe("a", onUpload);
  uploadQueue.unsubscribeToGroup("report", onGroup);
  // A handler can be removed once only; the second time is an error, not a silent success.
  expect(() => uploadQueue.unsubscribe("a", onUpload)).toThrow("Subscriber does not exist");
});

test("refuses what is of another kind or too big", async () => {
  const refusal = async (size: number, accepted?: string[]) => (await add("a", size, accepted)).reason;
  // The limit itself is already too much: 1,000,000,000 bytes are refused and 999,999,999 pass.
  // When both the size and the extension are wrong, the extension is the reason given.
  expect(await refusal(1_000_000_000)).toEqual({ type: "FileTooBig", limit: 1_000_000_000 });
  expect(await refusal(999_999_999)).toBeUndefined();
  expect(await refusal(1_000_000_000, [".png"])).toEqual({
    type: "InvalidExtension",
    validExtensions: [".png"],
  });
  // All three calls used the same id, so the last refusal has replaced the accepted record before
  // it.
  expect(await statusOf("a")).toBe("UploadInvalid");
  await expect(uploadQueue.writeToDiskComplete("a", logger)).rejects.toThrow(
    "Upload status cannot be updated from UploadInvalid",
  );
  await expect(uploadQueue.writeToDiskComplete("b", logger)).rejects.toThrow(
    "Tried to update status upload which does not exist",
  );
});

test("nothing that comes late changes a finished upload", async () => {
  await store("done", { status: "UploadUploadingFile" });
  // Not awaited, so that the progress below is asked for while this change is still under way.
  // Each change checks the stored status inside its own transaction, so the progress finds
  // `Uploaded` and is refused.
  const late = uploadQueue.uploadComplete("done", logger);
  await expect(uploadQueue.updateProgress("done", 1, logger)).rejects.toThrow("from Uploaded");
  await late;
  expect(await statusOf("done")).toBe("Uploaded");
  // Cancelling is allowed from every state, but leaves a file that the server has as it is.
  await uploadQueue.cancelUpload("done", logger);
  expect(await statusOf("done")).toBe("Uploaded");

  await store("cancelled", { status: "UploadUploadingFile" });
  await uploadQueue.cancelUpload("cancelled", logger);
  // Unlike the late progress above, this does not throw: a change to a cancelled upload ends
  // quietly and stores nothing.
  await uploadQueue.uploadComplete("cancelled", logger);
  expect(await statusOf("cancelled")).toBe("UploadCancelled");
});

test("a write that the database refuses is tried again, a change that the queue refuses is not", async () => {
  await store("a", { status: "UploadUploadingFile" });
  const table = uploads();
  // The spies sit on the prototype, so they also catch calls through another table object of the
  // same kind.
  const put = vi.spyOn(Object.getPrototypeOf(table), "put").mockRejectedValueOnce(new Error("busy"));
  const get = vi.spyOn(Object.getPrototypeOf(table), "get");
  try {
    await uploadQueue.uploadComplete("a", logger);
    // The first `put` fails and takes its transaction with it; the retry reads and writes afresh,
    // which makes two.
    expect(put).toHaveBeenCalledTimes(2);
    get.mockClear();
    // The refusal is thrown after the retried part has ended, so the record is read once and not
    // five times.
    await expect(uploadQueue.uploadFailed("a", 1, logger)).rejects.toThrow("from Uploaded");
    expect(get).toHaveBeenCalledTimes(1);
  } finally {
    vi.restoreAllMocks();
  }
  expect(await statusOf("a")).toBe("Uploaded");
});

test("a failure sets the time of the next attempt", async () => {
  // Only `Date` is faked. Real timers keep running, so database work and retries cannot get stuck.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date("2026-01-01T10:00Z") });
  try {
    await store("meta", { status: "UploadSendingFileMeta" });
    await uploadQueue.sendingFileMetaFailed("meta", 1, logger);
    await store("file", { status: "UploadUploadingFile" });
    await uploadQueue.uploadFailed("file", 31, logger);
    // One failure means a wait of one minute, 31 in a row a wait of ten. A failed description goes
    // back to the state before it, a failed transfer to its own retry state. "file" comes first
    // because the table gives its rows in the order of their keys.
    expect(await uploadQueue.getUploads()).toMatchObject([
      {
        status: "UploadPendingRetryUploadFile",
        failCount: 31,
        nextRetry: new Date("2026-01-01T10:10Z"),
      },
      { status: "UploadPendingSendFileMeta", failCount: 1, nextRetry: new Date("2026-01-01T10:01Z") },
    ]);
    // Exactly at `nextRetry` the upload is not due yet; one millisecond later it is. The other one
    // still waits until 10:10.
    vi.setSystemTime(Date.now() + Util_minute);
    expect(await uploadQueue.getUploadsToProcess()).toEqual([]);
    vi.setSystemTime(Date.now() + 1);
    expect(await uploadQueue.getUploadsToProcess()).toMatchObject([{ failCount: 1 }]);
  } finally {
    vi.useRealTimers();
  }

  await store("forgotten", { status: "UploadUploadingFile" });
  // The file was being sent, but has to be described again, so it returns to the state before the
  // description and not to the retry of the transfer.
  await uploadQueue.fileMetaLost("forgotten", 1, logger);
  expect(await statusOf("forgotten")).toBe("UploadPendingSendFileMeta");
  await store("last", { status: "UploadUploadingFile" });
  // After 151 failures in a row there is no further wait, and the upload has failed for good. A
  // queue made without retries gets there at the first failure.
  await uploadQueue.uploadFailed("last", 151, logger);
  expect(await statusOf("last")).toBe("UploadFailed");
  await store("once", { status: "UploadUploadingFile" });
  await new UploadQueue(5, false).uploadFailed("once", 1, logger);
  expect(await statusOf("once")).toBe("UploadFailed");
});

test("starts the oldest uploads, five at once, and only for who is signed in", async () => {
  const createdAt = (minute: number) => ({
    fileUploadData: { ...describeFile("x"), createdAt: new Date(minute * Util_minute) },
  });
  for (const minute of [3, 1, 2]) await store(`due${minute}`, createdAt(minute));
  await store("other customer's", { customer: 2 });
  const active = ["UploadWritingFileToDisk", "UploadSendingFileMeta", "UploadUploadingFile"] as const;
  for (const status of active) await store(status, { status });
  const started = async () =>
    (await uploadQueue.getUploadsToProcess()).map(({ fileUploadData }) => fileUploadData.createdAt.getTime());
  // Three of the five places are taken by the active uploads, which leaves two for the oldest that
  // are due, from minutes 1 and 2. Minute 3 has to wait, and the other customer's file is not
  // considered.
  expect(await started()).toEqual([Util_minute, 2 * Util_minute]);
  // Two more active uploads fill all five places.
  for (const id of ["one", "two"]) await store(id, { status: "UploadUploadingFile" });
  expect(await started()).toEqual([]);

  expect(await uploadQueue.hasUnsyncedData()).toBe(true);
  signOut();
  // The records are still in the table, but nobody who is signed out gets to see them.
  expect(await uploadQueue.getUploads()).toEqual([]);
  expect(await uploadQueue.hasUnsyncedData()).toBe(false);
  signIn();
});

test("large files go one at a time, and the others beside them", async () => {
  const file = (minute: number, size: number) => ({
    fileUploadData: { ...describeFile(`${minute}`, size), createdAt: new Date(minute * Util_minute) },
  });
  // The two sides of the border: 2,000,000 bytes still count as small, one more makes a file
  // large.
  const [small, large] = [2_000_000, 2_000_001];
  await store("1", file(1, large));
  await store("2", file(2, large));
  await store("3", file(3, small));
  await store("4", { ...file(4, small), nextRetry: new Date(0) });
  const started = async () => Uplo_fileIds(await uploadQueue.getUploadsToProcess());
  // "4" leads because its `nextRetry`, at time 0, ranks it instead of its creation at minute 4.
  // "2" is left out although places are free, since "1" is large as well.
  expect(await started()).toEqual(["4", "1", "3"]);
  await uploadQueue.startingUploadFileMeta("1", logger);
  // "1" is now under way and still keeps the other large file back.
  expect(await started()).toEqual(["4", "3"]);
  // It has failed, and stands behind the one that waited meanwhile.
  await store("1", { ...file(1, large), nextRetry: new Date(5 * Util_minute) });
  // Its `nextRetry` is long past, so "1" is due, but it ranks at minute 5, behind "2" from minute
  // 2. The one turn for a large file therefore goes to "2".
  expect(await started()).toEqual(["4", "2", "3"]);
});

// The empty object stands where a date should be. "a" would come first by its key, so its place
// behind "b" is due to the missing time alone.
test.each([
  ["when it was made", { fileUploadData: { ...describeFile("a"), createdAt: {} as Date } }],
  ["when it goes again", { nextRetry: {} as Date }],
])("a file that does not say %s goes behind the others, and holds up none", async (_, unreadable) => {
  await store("a", unreadable);
  await store("b", {});
  expect(Uplo_fileIds(await uploadQueue.getUploadsToProcess())).toEqual(["b", "a"]);
});

test("what somebody else left goes only with their own token, and holds nobody back", async () => {
  await store("left", { user: 2 });
  // Without a kept token the file is not chosen, and since it belongs to user 2 it does not count
  // as unsynced for the person who is here.
  expect(await uploadQueue.getUploadsToProcess()).toEqual([]);
  expect(await uploadQueue.hasUnsyncedData()).toBe(false);
  const owner = { userId: 2, customerId: 1 };
  // A token counts only for the server it was kept for: the queue asks with the domain of the
  // signed-in customer, and this is another one.
  await keptCredentials.set(owner, "elsewhere.example", "theirs");
  expect(await uploadQueue.getUploadsToProcess()).toEqual([]);
  await keptCredentials.set(owner, "127.0.0.1", "theirs");
  expect(await uploadQueue.getUploadsToProcess()).toMatchObject([{ user: 2 }]);
  await keptCredentials.delete(owner);
});

test("a released group's files go as soon as they are finished", async () => {
  await store("done", { status: "Uploaded" });
  await store("sending", { status: "UploadUploadingFile" });
  await store("kept", { status: "Uploaded", groupId: "another" });
  await Uplo_releaseGroups(logger, ["report"]);
  // The finished file of the group is gone at once. "sending" keeps its content until it has
  // arrived, and "kept" belongs to a group that was not released.
  expect(await storedChunks()).toEqual(["kept-0", "sending-0"]);

  uploadQueue.subscribeToAll(Uplo_cleanUp);
  await uploadQueue.uploadComplete("sending", logger);
  // `uploadComplete` does not wait for the work that its subscribers begin, so the deletion may
  // end later and has to be polled for.
  await patiently(async () => expect(await storedChunks()).toEqual(["kept-0"]));
  expect(await uploads().toCollection().primaryKeys()).toEqual(["kept"]);
  // The queue is shared by all tests here; a handler left behind would go on cleaning up in the
  // next ones.
  uploadQueue.unsubscribeToAll(Uplo_cleanUp);
});

test("shows a report's photos among its files", async () => {
  const dataURI = "data:image/jpeg;base64,AA==";
  const photo = { dataURI, extension: "jpeg", status: "pendingUpload" as const };
  await photos().put({ ...photo, fileName: "id.jpeg", reportClientId: "report" });
  await store("a", {});
  // Files come before photos. A photo is shown as `Uploaded` even while it is still to be sent,
  // its id is the file name without the extension, and its image is fetched from the data URI
  // itself.
  expect(await uploadQueue.getReportUploads("report")).toMatchObject([
    { fileUploadData: { fileId: "a" } },
    {
      status: "Uploaded",
      fileUploadData: { fileId: "id", fileSizeInBytes: -1, extension: ".jpeg", fetchUrl: dataURI },
    },
  ]);
});
