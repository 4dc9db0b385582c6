import { Plat_removeLocalFile, Plat_resolveLocalFile, readAsDataUrl } from "../../base/device/files.ts";
import { Plat_isDevice } from "../../base/device/host.ts";
import { IDB_fileRead, IDB_fileWrite } from "../../storage/legacy-db/repositories.ts";
import { photos } from "../../storage/main-db/main-db.ts";
import type { PhotoRecord } from "../../storage/rows/photo.ts";
import { Uplo_addPhoto } from "../../sync/uploads/photos.ts";

// Answers hold the number of a file. Its row names the photo, which is uploaded by itself.

/** Takes a data URL, or on a device the address of the file that the camera has left. */
export async function Form_storePhoto(
  reportClientId: string | null,
  image: string,
): Promise<{ fileId: number; dataUrl: string; fileName: string }> {
  const local = Plat_isDevice() && !image.startsWith("data:") ? await Plat_resolveLocalFile(image) : null;
  const dataUrl = local ? await readAsDataUrl(local.file) : image;
  const fileName = await Uplo_addPhoto(reportClientId, dataUrl);
  const fileId = await IDB_fileWrite({ fileName });
  if (local) await Plat_removeLocalFile(local.fileEntry); // until now it was the only copy
  return { fileId, dataUrl, fileName };
}

/** Gives no photo when it is no longer on the device. */
export async function Form_readPhoto(fileId: number): Promise<{ fileId: number; photo?: PhotoRecord }> {
  const file = await IDB_fileRead(fileId);
  return { fileId, photo: file && (await photos().get(file.fileName)) };
}
