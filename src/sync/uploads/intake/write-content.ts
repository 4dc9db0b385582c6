import type { Logger } from "../../../base/log/logger.ts";
import { uploads } from "../../../storage/device-db/device-db.ts";
import type { UploadRecord } from "../../../storage/rows/upload.ts";
import { type ByteSource, isWhole, Uplo_deleteChunks, Uplo_writeChunks } from "../content.ts";
import { uploadQueue } from "../queue.ts";
import { letFileGo } from "../tabs.ts";

/** Copies a queued file into the device's own pieces, and gives whether that went well. It never fails. */
export async function writeContent(
  upload: UploadRecord,
  source: ByteSource,
  logger: Logger,
): Promise<boolean> {
  const { fileId } = upload.fileUploadData;
  try {
    logger.log("Starting writeFileContentToDisk.", { fileId });
    await Uplo_writeChunks(fileId, source);
    logger.log("Starting writeToDiskComplete.", { fileId });
    await uploadQueue.writeToDiskComplete(fileId, logger);
    logger.log("Updated queue that file was written to disk.", { fileId });
    return true;
  } catch (error) {
    logger.error(error, { fileId });
    await giveUp(upload, logger).catch((failure) => logger.error(failure, { fileId }));
    return false;
  } finally {
    letFileGo(fileId);
  }
}

/** The same for content that is in memory only. It fails when the device cannot keep it: the content would be lost. */
export async function keepContent(...given: Parameters<typeof writeContent>): Promise<void> {
  if (!(await writeContent(...given))) throw new Error("The device could not keep the file");
}

async function giveUp(upload: UploadRecord, logger: Logger): Promise<void> {
  const { fileId } = upload.fileUploadData;
  const isQueued = !!(await uploads().get(fileId)); // or it was deleted while it was written
  if (isQueued && (await isWhole(upload))) return; // the next pass finds it
  // Nobody needs a part of a file, and the disk may be full.
  await Uplo_deleteChunks([upload]);
  if (isQueued) await uploadQueue.failedToWriteToDisk(fileId, logger);
}
