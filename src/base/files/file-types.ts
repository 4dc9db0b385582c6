// Extensions are in lower case, with their dot.

export const videoExtensions: readonly string[] = [".mov", ".mp4", ".avi", ".webm"];
export const imageExtensions: readonly string[] = [".jpg", ".jpeg", ".png", ".svg"];

/** What people may attach. */
export const allowedFileExtensions: readonly string[] = [
  ...[".txt", ".rtf", ".csv", ".pdf", ".ppt", ".pptx", ".doc", ".docx", ".xls", ".xlsx"],
  ...[".aif", ".mp3", ".ogg", ".wav"],
  ...[".zip", ".gz"],
  ...videoExtensions,
  ...imageExtensions,
];

/**
 * Narrower than what may be attached: ".svg" and ".txt", for instance, are accepted but not listed
 * here.
 */
export const previewableExtensions: readonly string[] = [
  ...[".pdf", ".ppt", ".pptx", ".doc", ".docx", ".xls", ".xlsx"],
  ...[".jpg", ".jpeg", ".png"],
  ".csv",
];

/**
 * Keeps the name and the lower-cased ending, which is empty when none was found, so a catcher
 * needn't parse the message.
 */
export class UnrecognisedExtensionError extends Error {
  override name = "UnrecognisedExtensionError";
  readonly filename: string;
  readonly extension: string;

  constructor(filename: string, extension: string) {
    super(`File ${filename} with extension ${extension} is unrecognised`);
    this.filename = filename;
    this.extension = extension;
  }
}

export function isUnrecognisedExtension(value: unknown): value is UnrecognisedExtensionError {
  return value instanceof UnrecognisedExtensionError;
}

/**
 * Compares exactly: ".PDF" and "pdf" both give false.
 */
export function isAllowedExtension(extension: string): boolean {
  return allowedFileExtensions.includes(extension);
}

export function isImageExtension(extension: string): boolean {
  return imageExtensions.includes(extension);
}

export function isVideoExtension(extension: string): boolean {
  return videoExtensions.includes(extension);
}

/** Takes a name or an address, which may end in a bare query: "plan.pdf?v2". */
export function extensionFromUrl(filename: string): string {
  // Only a query of word characters is skipped: "plan.pdf?v2" gives ".pdf", but "plan.pdf?v=2"
  // matches nothing and falls back to an empty text.
  const [, found = ""] = /(\.\w+)(?:\?\w*)?$/.exec(filename) ?? [];
  const extension = found.toLowerCase();
  // The empty text isn't on the list either, so a name without an extension throws here too.
  if (!isAllowedExtension(extension)) throw new UnrecognisedExtensionError(filename, extension);
  return extension;
}

export function extensionFromMimeType(mimeType: string): string | undefined {
  // Without a "/" the index is -1, so the slice starts at 0 and takes the whole text.
  const subtype = mimeType.slice(mimeType.lastIndexOf("/") + 1);
  // These two subtypes differ from their extensions: looked up as they are, ".svg+xml" and
  // ".quicktime" would give undefined.
  if (subtype === "svg+xml") return ".svg";
  if (subtype === "quicktime") return ".mov";
  return extensionFromSubtype(subtype);
}

/** Takes what stands behind the "/" of a MIME type. */
export function extensionFromSubtype(subtype: string | null | undefined): string | undefined {
  const extension = `.${subtype}`;
  // The subtype is tested first, since null has become ".null" above.
  return subtype && isAllowedExtension(extension) ? extension : undefined;
}
