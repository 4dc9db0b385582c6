import type { Collection } from "dexie";
import { Plat_removeLocalFile, Plat_resolveLocalFile } from "../../../base/device/files.ts";
import { createLogger } from "../../../base/log/create-logger.ts";
import type { Logger } from "../../../base/log/logger.ts";
import { fileChunks, uploads } from "../../../storage/device-db/device-db.ts";
import type { UploadRecord } from "../../../storage/rows/upload.ts";
import { Uplo_deleteChunks } from "../content.ts";
import { Uplo_fileId, Uplo_fileIds } from "../lists.ts";
import { Uplo_isActive, Uplo_isFinished } from "../states.ts";

// A file stays on the device until the owner of its group has released it and its upload is finished.

/** Deletes the uploads with everything that the device holds of their files. */
export async function Uplo_deleteUploads(logger: Logger, files: readonly UploadRecord[]): Promise<void> {
  const fileIds = Uplo_fileIds(files);
  await uploads().db.transaction("rw", uploads(), fileChunks(), async () => {
    await uploads().bulkDelete(fileIds);
    await Uplo_deleteChunks(files);
  });
  logger.log("deleted uploads", { fileIds });
  logger.log("deleted file chunks", { fileIds });
  for (const { deviceFile } of files) if (deviceFile) void removeDeviceFile(deviceFile);
}

async function removeDeviceFile(address: string): Promise<void> {
  const found = await Plat_resolveLocalFile(address).catch(() => undefined);
  if (found) await Plat_removeLocalFile(found.fileEntry);
}

/** The owner of these groups no longer needs their files: each goes once it is finished. Never fails. */
export async function Uplo_releaseGroups(logger: Logger, groupIds: readonly string[]): Promise<void> {
  logger.log("releasing uploads for groups", { groupIds });
  await release(logger, () => uploads().where("groupId").anyOf(groupIds));
}

/** The same for all that pass the test. */
export async function Uplo_releaseUploads(
  logger: Logger,
  isReleased: (upload: UploadRecord) => boolean,
): Promise<void> {
  await release(logger, () => uploads().filter(isReleased));
}

type Find = () => Collection<UploadRecord, string>;

async function release(logger: Logger, find: Find): Promise<void> {
  try {
    const released = await markReleased(find);
    const unfinished = released.filter((upload) => !Uplo_isFinished(upload));
    const finished = released.filter(Uplo_isFinished);
    if (unfinished.length > 0) {
      const fileIds = Uplo_fileIds(unfinished);
      logger.log("marked uploads as deletable", { fileIds, count: fileIds.length });
    }
    if (finished.length > 0) await Uplo_deleteUploads(logger, finished);
  } catch (error) {
    logger.error(error);
  }
}

/**
 * For groups whose files nobody wants any more: deletes them, so that they keep no others from being sent. One that is
 * on its way ends by itself, and the next start deletes it. Never fails.
 */
export async function Uplo_cancelGroups(logger: Logger, groupIds: readonly string[]): Promise<void> {
  try {
    const cancelled = await uploads().db.transaction("rw", uploads(), async () => {
      const ofGroups = uploads().where("groupId").anyOf(groupIds);
      const before = await ofGroups.toArray();
      await ofGroups.modify({ status: "UploadCancelled" });
      return before;
    });
    const atRest = cancelled.filter((upload) => !Uplo_isActive(upload));
    logger.log("cancelled uploads of groups", { groupIds, fileIds: Uplo_fileIds(cancelled) });
    await Uplo_deleteUploads(logger, atRest);
  } catch (error) {
    logger.error(error);
  }
}

/** Finished ones are marked, too: should the app end before they are deleted, its next start does it. */
function markReleased(find: Find): Promise<UploadRecord[]> {
  return uploads().db.transaction("rw", uploads(), async () => {
    const released = (await find().toArray()).map((upload) => ({ ...upload, canBeDeletedWhenDone: true }));
    await uploads().bulkPut(released, Uplo_fileIds(released));
    return released;
  });
}

/** Follows every upload: a finished one goes when its group was released before. */
export async function Uplo_cleanUp(upload: UploadRecord): Promise<void> {
  if (!Uplo_isFinished(upload)) return;
  const fileId = Uplo_fileId(upload);
  const logger = createLogger("Uplo.cleanUp");
  if (!upload.canBeDeletedWhenDone) return logger.log("upload done but not ready to be deleted", { fileId });
  await Uplo_deleteUploads(logger, [upload]).catch((error) => logger.error(error, { fileId }));
}
