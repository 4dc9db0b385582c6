import { notBuilt } from "../../shell/not-built.ts";
import type { FileUploadData } from "./records.ts";

/** Lets the person pick files, and queues them for the group. */
export const Uplo_selectFile: (
  groupId: string,
  acceptedExtensions: readonly string[],
  customer: number,
) => Promise<(FileUploadData | null)[]> = notBuilt("Uplo_selectFile", Promise.resolve([]));

/** Queues a picture or drawing that is in memory. Rejects when the queue refuses it. */
export const blobSaveAndUpload: (groupId: string, blob: Blob, customer: number) => Promise<FileUploadData> =
  notBuilt("blobSaveAndUpload", Promise.resolve() as never);

/** Queues a file that the device's camera wrote, and takes it over. Rejects when the queue refuses it. */
export const Uplo_saveFile: (
  fileId: string,
  groupId: string,
  devicePath: string,
  customer: number,
) => Promise<void> = notBuilt("Uplo_saveFile", Promise.resolve());

/** Writes again the device's files that an earlier run left unwritten. For after the load sequence. */
export const Uplo_resumeDeviceFiles: () => Promise<void> = notBuilt(
  "Uplo_resumeDeviceFiles",
  Promise.resolve(),
);
