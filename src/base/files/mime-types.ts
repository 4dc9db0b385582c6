import table from "./mime-types.json";

const mimeTypes = new Map(Object.entries(table));

// Both take the extension with its dot, and as the table writes it.

export function Util_knownMimeType(extension: string): string | undefined {
  return mimeTypes.get(extension);
}

export function Util_mimeTypeFromExtension(extension: string): string {
  return Util_knownMimeType(extension) ?? "application/octet-stream";
}
