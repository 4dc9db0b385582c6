import { allowedFileExtensions } from "../../../base/files/file-types.ts";

const hasExtension = /\.[a-z]\w*(\?\w*)?$/i;

/** Gives a name or an address the extension of the file's type where it has none: phones leave it out of some. */
export async function namedByType(name: string, mediaType: string): Promise<string> {
  if (hasExtension.test(name)) return name;
  // A long table, which every start of the app would carry.
  const { Util_knownMimeType } = await import("../../../base/files/mime-types.ts");
  return name + (allowedFileExtensions.find((one) => Util_knownMimeType(one) === mediaType) ?? "");
}
