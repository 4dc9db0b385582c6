import { Util_unreachable } from "../../base/util/errors.ts";
import type { UploadRecord, UploadStatus } from "../../storage/rows/upload.ts";
import { longestWait } from "./retries.ts";

const isOneOf =
  (...statuses: UploadStatus[]) =>
  ({ status }: UploadRecord): boolean =>
    statuses.includes(status);

export const Uplo_isInvalid = isOneOf("UploadInvalid");

/** These count against the number of uploads at once. */
export const Uplo_isActive = isOneOf(
  "UploadWritingFileToDisk",
  "UploadSendingFileMeta",
  "UploadUploadingFile",
);

export const Uplo_isFinished = isOneOf("UploadFailed", "Uploaded", "UploadCancelled");

const isPending = isOneOf("UploadPendingSendFileMeta", "UploadPendingRetryUploadFile");

export function Uplo_isDue(upload: UploadRecord): boolean {
  if (!upload.nextRetry) return isPending(upload);
  const wait = Number(upload.nextRetry) - Date.now();
  // No file waits for a date that cannot be read, nor longer than the app ever sets: the clock was set back since.
  const isWaiting = wait >= 0 && wait <= longestWait;
  return isPending(upload) && !isWaiting;
}

/** Whether the content can be read from the device. */
export function Uplo_isFileOnDisk({ status }: UploadRecord): boolean {
  switch (status) {
    case "UploadInvalid":
    case "UploadWritingFileToDisk":
    case "UploadWriteToDiskFailed":
      return false;
    case "UploadPendingSendFileMeta":
    case "UploadSendingFileMeta":
    case "UploadSendFileMetaFailed":
    case "UploadPendingRetryUploadFile":
    case "UploadUploadingFile":
    case "UploadFailed":
    case "Uploaded":
    case "UploadCancelled":
      return true;
    default:
      Util_unreachable(status);
      return true;
  }
}

export function Uplo_isUnsynced({ status, deviceFile }: UploadRecord): boolean {
  switch (status) {
    case "UploadWriteToDiskFailed":
      return deviceFile !== undefined; // the next start writes it again
    case "UploadInvalid":
    case "UploadSendFileMetaFailed":
    case "UploadFailed":
    case "Uploaded":
    case "UploadCancelled":
      return false;
    case "UploadWritingFileToDisk":
    case "UploadPendingSendFileMeta":
    case "UploadSendingFileMeta":
    case "UploadPendingRetryUploadFile":
    case "UploadUploadingFile":
      return true;
    default:
      Util_unreachable(status);
      return true;
  }
}
