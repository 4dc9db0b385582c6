/*
 * Checks how a file is described, what each upload state means, when a retry is due and how lists
 * merge, all without a database. The helpers wrap a described PDF of one byte in a record, and the
 * tests vary its status or single fields. Where a result depends on the time, the test sets the
 * clock itself.
 */
import { expect, test, vi } from "vitest";
import { UnrecognisedExtensionError } from "../../base/files/file-types.ts";
import { Util_hour } from "../../base/util/time.ts";
import { UPLOAD_STATUSES, type UploadRecord, type UploadStatus } from "../../storage/rows/upload.ts";
import { Uplo_isWithinSizeLimit, Uplo_makeFileUploadData } from "./file-description.ts";
import { Uplo_fileIds, Uplo_findByFileIdPrefix, Uplo_mergeUploads } from "./lists.ts";
import {
  Uplo_isActive,
  Uplo_isDue,
  Uplo_isFileOnDisk,
  Uplo_isFinished,
  Uplo_isInvalid,
  Uplo_isUnsynced,
} from "./states.ts";

const describe = (name: string, size = 1) => Uplo_makeFileUploadData("id", name, size, "application/pdf");

const upload = (status: UploadStatus, own: Partial<UploadRecord> = {}): UploadRecord => ({
  status,
  fileUploadData: describe("a.pdf"),
  canBeDeletedWhenDone: false,
  ...own,
});

test("describes a file by a safe name and its extension", () => {
  // Accented letters and parentheses are dropped from the name, while spaces and the case of its
  // ending stay. Only the separate extension is in lower case.
  expect(describe("Résumé 2021 (final).PDF")).toMatchObject({
    fileName: "Rsum 2021 final.PDF",
    extension: ".pdf",
    status: "processing",
    fetchUrl: null,
  });
  expect(() => describe("b.exe")).toThrow(UnrecognisedExtensionError);
  expect(() => describe("none")).toThrow(UnrecognisedExtensionError);
  expect(Uplo_isWithinSizeLimit(describe("a.pdf", 1000), 1000)).toBe(false);
  expect(Uplo_isWithinSizeLimit(describe("a.pdf", 999), 1000)).toBe(true);
});

test.each([
  ["отчёт.PDF", "2026-03-05_0f8fad5b.pdf"],
  ["报告 (终).pdf", "2026-03-05_0f8fad5b.pdf"],
  ["Έκθεση 7.pdf", " 7.pdf"],
  ["план.v.pdf", ".v.pdf"],
])("the name %j, of which servers take no other letters, becomes %j", (name, expected) => {
  // Months count from 0, so this is 5 March, half an hour after local midnight. In a zone an hour
  // ahead of UTC it is still the 4th in UTC, so the name must carry the local day.
  vi.useFakeTimers({ now: new Date(2026, 2, 5, 0, 30) });
  const { fileName } = Uplo_makeFileUploadData("0f8fad5b-d9cb-469f", name, 1, "application/pdf");
  vi.useRealTimers();
  expect(fileName).toBe(expected);
});

test("tells what each state means", () => {
  // Keeps the order of UPLOAD_STATUSES, so the lists expected below must follow that order too.
  const which = (holds: (upload: UploadRecord) => boolean) =>
    UPLOAD_STATUSES.filter((status) => holds(upload(status)));
  expect(which(Uplo_isInvalid)).toEqual(["UploadInvalid"]);
  expect(which(Uplo_isActive)).toEqual([
    "UploadWritingFileToDisk",
    "UploadSendingFileMeta",
    "UploadUploadingFile",
  ]);
  expect(which(Uplo_isFinished)).toEqual(["UploadFailed", "Uploaded", "UploadCancelled"]);
  expect(which(Uplo_isDue)).toEqual(["UploadPendingSendFileMeta", "UploadPendingRetryUploadFile"]);
  expect(which((one) => !Uplo_isFileOnDisk(one))).toEqual([
    "UploadInvalid",
    "UploadWritingFileToDisk",
    "UploadWriteToDiskFailed",
  ]);
  // UploadWriteToDiskFailed is absent because these records have no deviceFile; the next test adds
  // one.
  expect(which(Uplo_isUnsynced)).toEqual([
    "UploadWritingFileToDisk",
    "UploadPendingSendFileMeta",
    "UploadSendingFileMeta",
    "UploadPendingRetryUploadFile",
    "UploadUploadingFile",
  ]);
});

test("a photo that the device could not write yet is unsynced work", () => {
  const photo = upload("UploadWriteToDiskFailed", { deviceFile: "file:///photo.jpg" });
  expect(Uplo_isUnsynced(photo)).toBe(true);
});

test.each([
  ["that has passed", -1, true],
  ["of just now", 0, false],
  ["within the hour", Util_hour, false],
  ["further away than any wait, since the clock was set back", Util_hour + 1, true],
])("an upload with a next attempt %s", (_when, wait, isDue) => {
  // With the date frozen the wait is exact to the millisecond: at 0 the upload is not due, at -1
  // it is. That is why endWaits has to set nextRetry one millisecond back.
  vi.useFakeTimers({ toFake: ["Date"] });
  const nextRetry = new Date(Date.now() + wait);
  expect(Uplo_isDue(upload("UploadPendingRetryUploadFile", { nextRetry }))).toBe(isDue);
  vi.useRealTimers();
});

test("merges lists by file", () => {
  const of = (fileId: string, bytesUploaded = 0) =>
    upload("UploadUploadingFile", { bytesUploaded, fileUploadData: { ...describe("a.pdf"), fileId } });
  // File "a" is in both lists: it keeps its first place but takes the later record, with 5 bytes
  // uploaded.
  const merged = Uplo_mergeUploads([of("a"), of("b")], [of("c"), of("a", 5)]);
  expect(Uplo_fileIds(merged)).toEqual(["a", "b", "c"]);
  expect(merged[0]?.bytesUploaded).toBe(5);
  expect(Uplo_findByFileIdPrefix(merged, "b")).toBe(merged[1]);
});
