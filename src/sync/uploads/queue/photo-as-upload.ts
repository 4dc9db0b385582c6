import { extensionFromSubtype } from "../../../base/files/file-types.ts";
import type { PhotoRecord } from "../../../storage/rows/photo.ts";
import type { UploadRecord } from "../../../storage/rows/upload.ts";

/** A visit's photo in the form in which screens show files. It is never stored so. */
export function photoAsUpload({ fileName, dataURI, extension, reportClientId }: PhotoRecord): UploadRecord {
  return {
    status: "Uploaded",
    fileUploadData: {
      fileId: fileName.split(".", 1)[0]!,
      fileName,
      fileSizeInBytes: -1,
      extension: extensionFromSubtype(extension) ?? null,
      createdAt: new Date(),
      status: "complete",
      mimeType: "image/jpeg",
      fetchUrl: dataURI,
    },
    groupId: reportClientId ?? undefined,
    canBeDeletedWhenDone: false,
  };
}
