import { Util_unreachable } from "../../shell/util/errors.ts";
import type { UploadRecord, UploadStatus } from "./records.ts";

const isOneOf =
  (...statuses: UploadStatus[]) =>
  ({ status }: UploadRecord): boolean =>
    statuses.includes(status);

export const Uplo_isInvalid = isOneOf("UploadInvalid");

export const isBeingSent = isOneOf("UploadSendingFileMeta", "UploadUploadingFile");

/** These count against the number of uploads at once. */
export const Uplo_isActive = (upload: UploadRecord): boolean =>
  upload.status === "UploadWritingFileToDisk" || isBeingSent(upload);

export const Uplo_isFinished = isOneOf("UploadFailed", "Uploaded", "UploadCancelled");

const isPending = isOneOf("UploadPendingSendFileMeta", "UploadPendingRetryUploadFile");

export function Uplo_isDue(upload: UploadRecord): boolean {
  return isPending(upload) && (!upload.nextRetry || upload.nextRetry.getTime() < Date.now());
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

export function Uplo_isUnsynced({ status }: UploadRecord): boolean {
  switch (status) {
    case "UploadInvalid":
    case "UploadWriteToDiskFailed":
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
