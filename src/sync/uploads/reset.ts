import { createLogger } from "../../base/log/create-logger.ts";
import type { Logger } from "../../base/log/logger.ts";
import { Util_unreachable } from "../../base/util/errors.ts";
import { uploads } from "../../storage/device-db/device-db.ts";
import type { UploadRecord, UploadStatus } from "../../storage/rows/upload.ts";
import { changeRow } from "../../storage/transaction.ts";
import { deleteStrayChunks, isWhole } from "./content.ts";
import { Uplo_fileIds } from "./lists.ts";
import { Uplo_deleteUploads } from "./queue/release.ts";
import { Uplo_isActive } from "./states.ts";
import { unlessHeld, whenAlone } from "./tabs.ts";

/** Repairs what an interrupted run left. The start awaits it before anything is queued or sent. */
export function Uplo_resetTransientUploads(): Promise<void> {
  return whenAlone(async () => {
    const logger = createLogger("Uplo_resetTransientUploads");
    // A row that cannot be read or changed must hold up neither the others nor the app's start.
    const report = (fileId?: string) => (error: unknown) => void logger.error(error, { fileId });
    for (const fileId of await uploads().toCollection().primaryKeys()) {
      await resetUpload(fileId, logger).catch(report(fileId));
    }
    await deleteStrayChunks().catch(report());
  });
}

/**
 * Repairs uploads that are marked as under way though nobody works on them: their tab was closed while another stays
 * open, or the disk was too full to note their end. They would take places from others for good.
 */
export async function takeUpAbandoned(logger: Logger): Promise<void> {
  for (const fileId of Uplo_fileIds((await uploads().toArray()).filter(Uplo_isActive))) {
    const takeUp = () => resetUpload(fileId, logger, Uplo_isActive);
    await unlessHeld(fileId, takeUp).catch((error) => void logger.error(error, { fileId }));
  }
}

async function resetUpload(
  fileId: string,
  logger: Logger,
  isMeant = (_: UploadRecord) => true,
): Promise<void> {
  const upload = await uploads().get(fileId);
  if (!upload || !isMeant(upload)) return;
  const { status } = upload;

  const putBack = async (earlier: UploadStatus, own: Partial<UploadRecord>) => {
    logger.log(`Put upload back to ${earlier}`, { status, fileId });
    await changeRow(uploads(), fileId, (stored) =>
      stored?.status === status ? { ...stored, status: earlier, ...own } : undefined,
    );
  };
  const remove = async (reason: string) => {
    logger.log(`Deleting upload that ${reason}`, { status, fileId });
    await Uplo_deleteUploads(logger, [upload]);
  };

  switch (status) {
    case "UploadWritingFileToDisk":
    case "UploadWriteToDiskFailed":
      if (await isWhole(upload)) return putBack("UploadPendingSendFileMeta", { failCount: 0 });
      if (upload.deviceFile) return putBack("UploadWriteToDiskFailed", {}); // to be written again after the load
      return remove("did not make it to disk");
    case "UploadInvalid":
      return remove("did not make it to disk");
    case "UploadSendingFileMeta":
    case "UploadSendFileMetaFailed":
      return putBack("UploadPendingSendFileMeta", { failCount: 0 });
    case "UploadPendingRetryUploadFile":
    case "UploadUploadingFile":
      return putBack("UploadPendingRetryUploadFile", { failCount: 0 });
    case "UploadFailed":
    case "UploadCancelled":
      return remove("did not make it to the server");
    case "Uploaded":
      // Its group was released, and the app ended before it was deleted.
      if (upload.canBeDeletedWhenDone) await Uplo_deleteUploads(logger, [upload]);
      return;
    case "UploadPendingSendFileMeta":
      return;
    default:
      Util_unreachable(status);
  }
}
