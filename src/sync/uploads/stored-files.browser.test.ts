/*
 * Runs the storage of file contents and the repair of uploads against the browser's own IndexedDB.
 * The first tests cut files into pieces and read them back, the others leave rows and pieces in a
 * broken state and check what a write, a start or a later pass makes of them. All share one device
 * database, which is emptied before each test, so what a test expects in storage is only what it
 * put there itself.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import {
  describeFile,
  logger,
  openDevice,
  statusOf,
  store,
  storedChunks,
} from "../../../test/uploading-device.ts";
import { fakeShell } from "../../base/device/fake-shell.ts";
import { DeviceDB_clearUploads, fileChunks, uploads } from "../../storage/device-db/device-db.ts";
import type { UploadRecord } from "../../storage/rows/upload.ts";
import {
  readBlob,
  Uplo_bufferSource,
  Uplo_chunkCount,
  Uplo_chunkReader,
  Uplo_fileSource,
  Uplo_readChunk,
  Uplo_writeChunks,
} from "./content.ts";
import { writeContent } from "./intake/write-content.ts";
import { Uplo_fileId } from "./lists.ts";
import { takeUpAbandoned, Uplo_deleteUploads, Uplo_resetTransientUploads, uploadQueue } from "./queue.ts";
import { holdFile, letFileGo, unlessHeld } from "./tabs.ts";

beforeAll(openDevice);
beforeEach(DeviceDB_clearUploads);

const partSize = 1000;
// Small pieces keep the test files small: 1001 bytes already need two.
ENV.uploadPartSize = partSize;

test("cuts a file into pieces and puts it together again", async () => {
  // 2001 bytes make two full pieces and a third of one byte. 251 does not divide 1000, so the
  // second piece starts with 247 instead of 0, and pieces put together in the wrong order would
  // show.
  const bytes = new Uint8Array(2 * partSize + 1).map((_, index) => index % 251);
  await store("a", { fileUploadData: describeFile("a", bytes.length) });
  for (const source of [Uplo_bufferSource(bytes), Uplo_fileSource(new Blob([bytes]))]) {
    await Uplo_writeChunks("a", source);
    expect(await storedChunks()).toEqual(["a-0", "a-1", "a-2"]);
    expect((await Uplo_readChunk("a", 2)).byteLength).toBe(1);
    const blob = await readBlob("a");
    expect(blob?.type).toBe("application/pdf");
    expect(indexedDB.cmp(await blob!.arrayBuffer(), bytes)).toBe(0); // byte for byte
  }
  // With its middle piece gone the file must fail to read, not come back shorter.
  await fileChunks().delete("a-1");
  await expect(readBlob("a")).rejects.toThrow("piece 1");
});

test("knows the limits of a file", async () => {
  // A size of -1, as photoAsUpload gives it, counts as no pieces. A full piece does not open
  // another: 1000 bytes make one, 1001 make two.
  expect([-1, 0, 1, partSize, partSize + 1].map(Uplo_chunkCount)).toEqual([0, 0, 1, 1, 2]);
  // Three bytes fill only piece 0, so index 1 is the first one out of bounds.
  await expect(Uplo_chunkReader(Uplo_bufferSource(new Uint8Array(3)))(1)).rejects.toMatchObject({
    message: "Chunk index out of bounds",
    chunkIndex: 1,
    totalBytes: 3,
  });
  await store("empty", { fileUploadData: describeFile("empty", 0) });
  expect(await readBlob("empty")).toBeNull();
  expect(await readBlob("unknown")).toBeNull();
});

test("a file that is deleted while it is written leaves no pieces", async () => {
  await store("a", { status: "UploadWritingFileToDisk" });
  const source = Uplo_bufferSource(new Uint8Array(3));
  // Deletes the upload in the middle of the write, after its bytes were asked for and before they
  // are handed over.
  const slice = async (start: number, end: number) => {
    await Uplo_deleteUploads(logger, [await uploadQueue.getUpload("a")]);
    return source.slice(start, end);
  };
  expect(await writeContent(await uploadQueue.getUpload("a"), { ...source, slice }, logger)).toBe(false);
  expect(await storedChunks()).toEqual([]);
});

test("a start repairs what an interrupted run left", async () => {
  const nextRetry = new Date(Date.now() + 1000);
  // The row claims 1001 bytes, but store puts only piece 0 beside it, so the file does not count
  // as whole.
  const inTwoPieces = (fileId: string) => ({ fileUploadData: describeFile(fileId, partSize + 1) });
  // The keys serve as file ids. Each entry stands for a state in which the app may have ended.
  const left: Record<string, Partial<UploadRecord>> = {
    "a full disk": { status: "UploadSendingFileMeta" },
    refused: { status: "UploadInvalid" },
    "half written": { status: "UploadWritingFileToDisk", ...inTwoPieces("half written") },
    "half written, on a device": {
      status: "UploadWritingFileToDisk",
      deviceFile: "file:///photo.jpg",
      ...inTwoPieces("half written, on a device"),
    },
    "written, but not noted": { status: "UploadWritingFileToDisk" },
    "not writable": { status: "UploadWriteToDiskFailed", ...inTwoPieces("not writable") },
    waiting: { status: "UploadPendingRetryUploadFile", failCount: 9, nextRetry },
    describing: { status: "UploadSendingFileMeta" },
    sending: { status: "UploadUploadingFile", bytesUploaded: 2 },
    failed: { status: "UploadFailed" },
    cancelled: { status: "UploadCancelled" },
    sent: { status: "Uploaded" },
    "sent and released": { status: "Uploaded", canBeDeletedWhenDone: true },
  };
  for (const [fileId, own] of Object.entries(left)) await store(fileId, own);
  // A piece without a row, which deleteStrayChunks has to find.
  await fileChunks().put({ data: new ArrayBuffer(1) }, "of a deleted file-0");
  // Only the first put fails. Rows are repaired in the order of their ids, so it hits "a full
  // disk", which keeps its status while all after it are still repaired.
  vi.spyOn(Object.getPrototypeOf(uploads()), "put").mockRejectedValueOnce(new Error("QuotaExceededError"));
  await Uplo_resetTransientUploads();

  const kept = await uploads().toArray((rows) => rows.map((row) => [Uplo_fileId(row), row]));
  // The half written file survives only with a deviceFile to write it from again. The waiting one
  // loses its failures but keeps its nextRetry, since putBack changes nothing but the status and
  // the fields it is given.
  expect(Object.fromEntries(kept)).toMatchObject({
    "a full disk": { status: "UploadSendingFileMeta" },
    describing: { status: "UploadPendingSendFileMeta", failCount: 0 },
    sending: { status: "UploadPendingRetryUploadFile", failCount: 0 },
    sent: { status: "Uploaded" },
    "half written, on a device": { status: "UploadWriteToDiskFailed", deviceFile: "file:///photo.jpg" },
    "written, but not noted": { status: "UploadPendingSendFileMeta", failCount: 0 },
    waiting: { status: "UploadPendingRetryUploadFile", failCount: 0, nextRetry },
  });
  // Each row that stays still has its piece, and no piece is left without a row.
  expect(await storedChunks()).toEqual(kept.map(([fileId]) => `${fileId}-0`));
});

test("a file that cannot be written whole leaves the disk at once", async () => {
  const fileUploadData = describeFile("a", partSize + 1);
  await store("a", { status: "UploadWritingFileToDisk", fileUploadData });
  const source = Uplo_bufferSource(new Uint8Array(partSize + 1));
  // The piece at 0 can be read and the one at 1000 fails, so the write breaks off halfway through
  // the file.
  const slice = async (start: number, end: number) => {
    if (start > 0) throw new Error("QuotaExceededError");
    return source.slice(start, end);
  };
  expect(await writeContent(await uploadQueue.getUpload("a"), { ...source, slice }, logger)).toBe(false);
  expect(await storedChunks()).toEqual([]);
  // Unlike after a deletion, the row stays and tells of the failure.
  expect(await statusOf("a")).toBe("UploadWriteToDiskFailed");
});

test("a file that is written goes on its way, also when that could not be noted at once", async () => {
  await store("a", { status: "UploadWritingFileToDisk" });
  // The pieces are all written, but the row still says UploadWritingFileToDisk. The pass finds the
  // file whole and sends it on instead of deleting it.
  const noted = vi.spyOn(uploadQueue, "writeToDiskComplete").mockRejectedValueOnce(new Error("full"));
  await writeContent(await uploadQueue.getUpload("a"), Uplo_bufferSource(new Uint8Array(3)), logger);
  noted.mockRestore();
  await takeUpAbandoned(logger);
  expect(await statusOf("a")).toBe("UploadPendingSendFileMeta");
});

test.each([
  ["in a browser", undefined],
  ["on a device", fakeShell("Android").shell],
])("%s a pass takes up what nobody works on, though it says so", async (_where, shell) => {
  vi.stubGlobal("deviceShell", shell);
  // Incomplete and without a deviceFile, so the pass deletes it, and it is missing from the list
  // at the end.
  const file = { fileUploadData: describeFile("half written", partSize + 1) };
  await store("half written", { status: "UploadWritingFileToDisk", ...file });
  await store("being written", { status: "UploadWritingFileToDisk" });
  await store("sending", { status: "UploadUploadingFile" });
  await store("being sent", { status: "UploadUploadingFile" });
  // Two ways to hold a file: holdFile until letFileGo, and unlessHeld for as long as its callback
  // runs. The pass asks unlessHeld for each active upload and so skips both, though their status
  // alone would have them reset.
  await holdFile("being written");
  await unlessHeld("being sent", () => takeUpAbandoned(logger));
  letFileGo("being written");
  vi.unstubAllGlobals();
  expect(await uploads().toArray((rows) => rows.map((row) => [Uplo_fileId(row), row.status]))).toEqual([
    ["being sent", "UploadUploadingFile"],
    ["being written", "UploadWritingFileToDisk"],
    ["sending", "UploadPendingRetryUploadFile"],
  ]);
});

// The whole repair runs inside whenAlone, the search for stray pieces included, so none of it
// touches a file that another tab may be writing.
test("a start leaves the uploads alone while another tab is open", async () => {
  await store("of the other tab", { status: "UploadWritingFileToDisk" });
  await Uplo_resetTransientUploads(); // this page counts as open since its first start
  expect(await storedChunks()).toEqual(["of the other tab-0"]);
});
