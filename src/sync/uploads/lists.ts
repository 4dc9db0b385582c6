import type { UploadRecord } from "../../storage/rows/upload.ts";

export const Uplo_fileId = (upload: UploadRecord): string => upload.fileUploadData.fileId;

export const Uplo_fileIds = (uploads: readonly UploadRecord[]): string[] => uploads.map(Uplo_fileId);

export function Uplo_findByFileIdPrefix(
  uploads: readonly UploadRecord[],
  id: string,
): UploadRecord | undefined {
  return uploads.find((upload) => Uplo_fileId(upload).startsWith(id));
}

/** One record for each file, in the order of first appearance; what comes in replaces what was there. */
export function Uplo_mergeUploads(
  current: readonly UploadRecord[],
  incoming: readonly UploadRecord[],
): UploadRecord[] {
  const merged = new Map(current.map((upload) => [Uplo_fileId(upload), upload]));
  for (const upload of incoming) merged.set(Uplo_fileId(upload), upload);
  return [...merged.values()];
}
