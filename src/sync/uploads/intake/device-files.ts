import { type LocalFile, Plat_removeLocalFile, Plat_resolveLocalFile } from "../../../base/device/files.ts";
import { createLogger } from "../../../base/log/create-logger.ts";
import type { Logger } from "../../../base/log/logger.ts";
import { uploads } from "../../../storage/device-db/device-db.ts";
import type { UploadRecord } from "../../../storage/rows/upload.ts";
import { oneRunAtATime } from "../../one-run.ts";
import { Uplo_fileSource } from "../content.ts";
import { Uplo_fileId } from "../lists.ts";
import { Uplo_deleteUploads, uploadQueue } from "../queue.ts";
import { unlessHeld } from "../tabs.ts";
import { writeContent } from "./write-content.ts";

const noSuchFile = 1;

/** Takes over a file that the camera wrote. It is the only copy until all pieces are written. */
export async function takeOverFile(upload: UploadRecord, local: LocalFile, logger: Logger): Promise<void> {
  const isWritten = await writeContent(upload, Uplo_fileSource(local.file), logger);
  if (isWritten) await Plat_removeLocalFile(local.fileEntry);
}

/**
 * Takes over again what could not be written before, as on a full device. Never twice at a time: a file that one run has
 * just taken over would be missing for the other, which would delete its upload.
 */
export const Uplo_resumeDeviceFiles = oneRunAtATime("Quelby device files", async () => {
  for (const upload of await uploads().toArray()) {
    if (isUnkept(upload)) await takeOverAgain(upload, upload.deviceFile!);
  }
});

/** Whether the device itself holds all files of the group. What is still only where the camera left it is tried again. */
export async function Uplo_keepsAllFiles(groupId: string): Promise<boolean> {
  const hasUnkept = async () => (await uploadQueue.getReportUploads(groupId)).some(isUnkept);
  if (!(await hasUnkept())) return true;
  await Uplo_resumeDeviceFiles();
  return !(await hasUnkept());
}

const isUnkept = ({ status, deviceFile }: UploadRecord) =>
  status === "UploadWriteToDiskFailed" && deviceFile !== undefined;

async function takeOverAgain(upload: UploadRecord, deviceFile: string): Promise<void> {
  const logger = createLogger("Uplo_resumeDeviceFiles");
  const fileId = Uplo_fileId(upload);
  try {
    const local = await Plat_resolveLocalFile(deviceFile);
    await unlessHeld(fileId, async () => {
      await uploadQueue.writingToDiskAgain(fileId, logger);
      await takeOverFile(upload, local, logger);
    });
  } catch (error) {
    logger.error(error, { fileId });
    // The system has cleared it, and it will never come back. After any other failure the next run tries again.
    if (Object(error).status === noSuchFile) await Uplo_deleteUploads(logger, [upload]);
  }
}
