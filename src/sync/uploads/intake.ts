import { Plat_removeLocalFile, Plat_resolveLocalFile } from "../../base/device/files.ts";
import { Plat_isDevice } from "../../base/device/host.ts";
import {
  allowedFileExtensions,
  extensionFromMimeType,
  extensionFromUrl,
} from "../../base/files/file-types.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_newId } from "../../base/util/new-id.ts";
import type { FileUploadData, UploadInvalidReason, UploadRecord } from "../../storage/rows/upload.ts";
import { Uplo_fileSource } from "./content.ts";
import { Uplo_makeFileUploadData } from "./file-description.ts";
import { takeOverFile } from "./intake/device-files.ts";
import { namedByType } from "./intake/named-by-type.ts";
import { Uplo_selectFileOnDevice, Uplo_selectFilesInBrowser } from "./intake/select-files.ts";
import { keepContent } from "./intake/write-content.ts";
import { uploadQueue } from "./queue.ts";

export { Uplo_keepsAllFiles, Uplo_resumeDeviceFiles } from "./intake/device-files.ts";

/** The queue does not take this file. */
export class UploadRefusedError extends Error {
  override name = "UploadRefusedError";

  constructor(readonly reason: UploadInvalidReason) {
    super(`The file is refused: ${reason.type}`);
  }
}

/** Lets the person pick files, and queues them for the group. `follow` gets the work that begins with the choice. */
export async function Uplo_selectFile(
  groupId: string,
  acceptedExtensions: readonly string[],
  customer: number,
  follow = <Result>(work: Promise<Result>) => work,
): Promise<(FileUploadData | null)[]> {
  const logger = createLogger("Uplo.selectFile");
  const selection = { groupId, acceptedExtensions, customer, logger, follow };
  return Plat_isDevice() ? [await Uplo_selectFileOnDevice(selection)] : Uplo_selectFilesInBrowser(selection);
}

/**
 * Queues a picture or drawing that is in memory. It would be gone with the app: whoever refers to the file waits
 * until the device holds it, and refers to nothing when this fails.
 */
export async function blobSaveAndUpload(
  groupId: string,
  blob: Blob,
  customer: number,
): Promise<FileUploadData> {
  if (!blob.type) throw new Error("Blob has no mimetype");
  const fileId = Util_newId();
  const fileName = fileId + (extensionFromMimeType(blob.type) ?? "");
  const file = Uplo_makeFileUploadData(fileId, fileName, blob.size, blob.type);
  const upload = await uploadQueue.addUpload(file, allowedFileExtensions, undefined, customer, groupId);
  failWhenRefused(upload);
  await keepContent(upload, Uplo_fileSource(blob), createLogger("blobSaveAndUpload"));
  return file;
}

/** Queues a file that the device's camera wrote, and takes it over. Gives its extension. */
export async function Uplo_saveFile(
  fileId: string,
  groupId: string,
  devicePath: string,
  customer: number,
): Promise<string> {
  const logger = createLogger("Uplo.saveFile");
  const local = await Plat_resolveLocalFile(devicePath);
  const extension = extensionFromUrl(await namedByType(devicePath, local.file.type));
  const file = Uplo_makeFileUploadData(fileId, fileId + extension, local.file.size, local.file.type);
  const upload = await uploadQueue.addUpload(
    file,
    allowedFileExtensions,
    undefined,
    customer,
    groupId,
    devicePath,
  );
  if (upload.reason) await Plat_removeLocalFile(local.fileEntry);
  failWhenRefused(upload);
  void Util_sleep(0).then(() => takeOverFile(upload, local, logger));
  return extension;
}

function failWhenRefused({ reason }: UploadRecord): void {
  if (reason) throw new UploadRefusedError(reason);
}
