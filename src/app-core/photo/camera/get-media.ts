import { whileAway } from "../../../base/device/away.ts";
import { Plat_isIOS } from "../../../base/device/host.ts";
import { type PictureOptions, requireShell } from "../../../base/device/shell.ts";
import { Util_errorMessage } from "../../../base/util/errors.ts";

export type MediaSource = "camera" | "gallery";
export type MediaKind = "photo" | "video" | "any";

const mediaTypes: Record<MediaKind, PictureOptions["mediaType"]> = {
  photo: "picture",
  video: "video",
  any: "all",
};

/**
 * Takes or picks one photo or video on the device, and gives the address of its file, which is now the caller's.
 * A picture is made to fit into a square of the target size. Gives nothing when the person gave up.
 */
export async function Plat_getMedia(
  source: MediaSource,
  targetSize: number,
  kind: MediaKind = "photo",
  { shell = globalThis.deviceShell } = {},
): Promise<string | null> {
  const device = requireShell(shell);
  if (source === "camera" && kind === "video") {
    return Plat_captureAddress(await whileAway(() => device.captureVideo({ limit: 1 })));
  }
  const options: PictureOptions = {
    mediaType: mediaTypes[kind],
    source: source === "gallery" ? "savedPhotoAlbum" : "camera",
    targetWidth: targetSize,
    targetHeight: targetSize,
    correctOrientation: true,
    saveToPhotoAlbum: source === "camera" && Plat_isIOS(device),
  };
  return Plat_captureAddress(await whileAway(() => device.takePicture(options)).catch(nothingIfGivenUp));
}

/** Older shells fail when the person leaves the camera without a photo. */
function nothingIfGivenUp(error: unknown): null {
  if (Util_errorMessage(error) === "No Image Selected") return null;
  throw error;
}

/** Reads what the shell gives for a capture: the address of a picture, a list of clips, or something empty. */
export function Plat_captureAddress(result: unknown): string | null {
  const address = Array.isArray(result) ? result[0]?.fullPath : result;
  return address && typeof address === "string" ? (Plat_toFileUrl(address) as string) : null;
}

/** Some devices leave out the scheme. What is not a text stays as it is. */
export function Plat_toFileUrl(value: unknown): unknown {
  return typeof value === "string" && !value.startsWith("file://") ? `file://${value}` : value;
}
