/*
 * Chooses the icon of a file from its name, or else from its type, with a general icon for the
 * rest.
 */
import { extensionFromUrl } from "../../base/files/file-types.ts";
import { Util_mimeTypeFromExtension } from "../../base/files/mime-types.ts";

/**
 * Each entry needs its own icon file: .pdf leads to res/file-pdf.svg.
 */
const withPicture = [".pdf", ".doc", ".docx", ".xls", ".xlsx", ".ppt", ".pptx", ".csv"];

/** The icon of a file. Its type decides only where its name says nothing. */
export function filePicture(fileName: string, mimeType?: string | null): string {
  const extension = extensionOf(fileName) ?? extensionOfType(mimeType);
  if (!extension || !withPicture.includes(extension)) return "res/report-icon.svg";
  return `res/file-${extension.slice(1)}.svg`;
}

function extensionOf(fileName: string): string | undefined {
  try {
    return extensionFromUrl(fileName);
  } catch {
    // A name whose extension cannot be read counts as having none, so the type decides.
    return undefined;
  }
}

function extensionOfType(mimeType: string | null | undefined): string | undefined {
  return withPicture.find((extension) => Util_mimeTypeFromExtension(extension) === mimeType);
}
