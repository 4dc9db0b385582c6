import table from "./mime-types.json";

const mimeTypes = new Map(Object.entries(table));

/** Takes the extension with its dot, and as the table writes it. */
export function Util_mimeTypeFromExtension(extension: string): string {
  return mimeTypes.get(extension) ?? "application/octet-stream";
}
