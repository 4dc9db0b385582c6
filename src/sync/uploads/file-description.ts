/*
 * Builds the record that describes a new file and judges whether the queue may take it. The
 * description comes first and already fails for an unknown extension. Uplo_refusal then tests the
 * extension against the caller's list and after that the size, and gives the first reason that
 * applies.
 */
import { extensionFromUrl } from "../../base/files/file-types.ts";
import { Util_dayText } from "../../base/util/dates.ts";
import type { FileUploadData, UploadInvalidReason } from "../../storage/rows/upload.ts";

const defaultSizeLimit = 1_000_000_000;

/** Fails for a name without an extension that people may attach. */
export function Uplo_makeFileUploadData(
  fileId: string,
  fileName: string,
  fileSizeInBytes: number,
  mimeType: string,
): FileUploadData {
  const extension = extensionFromUrl(fileName);
  const createdAt = new Date();
  const isNamed = /[A-Za-z0-9].*\./.test(fileName); // "отчёт.pdf" would be ".pdf", like all others
  return {
    fileId,
    fileName: isNamed
      ? fileName.replace(/[^A-Za-z0-9_\-.\s]/g, "")
      : `${Util_dayText(createdAt)}_${fileId.slice(0, 8)}${extension}`,
    fileSizeInBytes,
    extension,
    createdAt,
    status: "processing",
    mimeType,
    fetchUrl: null,
  };
}

export function Uplo_hasAcceptedExtension(
  { extension }: FileUploadData,
  extensions: readonly string[],
): boolean {
  return extension !== null && extensions.includes(extension);
}

/**
 * The limit itself is already too much: of 1000 bytes allowed, 999 pass and 1000 do not.
 */
export function Uplo_isWithinSizeLimit({ fileSizeInBytes }: FileUploadData, limitInBytes: number): boolean {
  return fileSizeInBytes < limitInBytes;
}

/** Why the queue does not take a file, if it doesn't. */
export function Uplo_refusal(
  file: FileUploadData,
  validExtensions: readonly string[],
  limit = defaultSizeLimit,
): UploadInvalidReason | undefined {
  if (!Uplo_hasAcceptedExtension(file, validExtensions)) {
    // The reason holds its own copy, so a later change to the caller's list does not reach it.
    return { type: "InvalidExtension", validExtensions: [...validExtensions] };
  }
  return Uplo_isWithinSizeLimit(file, limit) ? undefined : { type: "FileTooBig", limit };
}
