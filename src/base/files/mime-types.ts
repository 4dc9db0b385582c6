import table from "./mime-types.json";

const mimeTypes = new Map(Object.entries(table));

// An extension has its dot and is in lower case, as in the table.

export function Util_knownMimeType(extension: string): string | undefined {
  return mimeTypes.get(extension);
}

export function Util_mimeTypeFromExtension(extension: string): string {
  return Util_knownMimeType(extension) ?? "application/octet-stream";
}
