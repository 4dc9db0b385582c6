/*
 * Turns a data address into a row of `photos` that waits as "pendingUpload", filed under a fresh
 * name that the caller gets back.
 */
import { extensionFromMimeType } from "../../base/files/file-types.ts";
import { Util_newId } from "../../base/util/new-id.ts";
import { photos } from "./main-db.ts";

/** Keeps a photo for the next upload. Gives its new file name. */
export async function storePhoto(reportClientId: string | null, dataURI: string): Promise<string> {
  // "data:image/jpeg;base64,..." gives "image/jpeg" and "jpeg"; an address without a semicolon
  // after the type is refused.
  const [, mimeType, extension] = /^data:(image\/([^;,]+));/.exec(dataURI) ?? [];
  if (!mimeType || !extension) throw new Error("The photo is not an image's data address");
  const fileName = Util_newId() + (extensionFromMimeType(mimeType) ?? "");
  await photos().put({ fileName, dataURI, extension, status: "pendingUpload", reportClientId });
  return fileName;
}
