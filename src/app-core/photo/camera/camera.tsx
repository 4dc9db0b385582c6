import { Plat_isDevice } from "../../../base/device/host.ts";
import { Plat_BrowserCamera } from "./browser-camera.tsx";
import { Plat_DeviceCamera } from "./device-camera.tsx";

type Props = {
  /** On a device it gets the address of a file, which is then the caller's; in a browser a data URL. */
  addImage: (image: string) => void;
  cameraFailed: () => void;
  /** The person has left the device's camera without a photo. */
  onGiveUp?: () => void;
  /** Keeps what the page shows, before the device's camera covers it: the system may end the app meanwhile. */
  beforeCapture?: () => Promise<void>;
  /** What the question or step asks for. */
  cameraResolution?: string | null;
  /** Offers the gallery beside the camera, on a device. */
  allowGallery?: boolean;
};

/** Takes one photo with whatever camera there is. */
export function Plat_Camera({
  addImage,
  cameraFailed,
  cameraResolution,
  allowGallery,
  onGiveUp,
  beforeCapture,
}: Props) {
  const camera = { addImage, cameraFailed, targetSize: targetSizeOf(cameraResolution) };
  if (Plat_isDevice())
    return <Plat_DeviceCamera {...camera} {...{ allowGallery, onGiveUp, beforeCapture }} />;
  return <Plat_BrowserCamera {...camera} />;
}

/** The longest side of the picture, in pixels. */
function targetSizeOf(cameraResolution: string | null | undefined): number {
  if (cameraResolution === "low") return 720;
  return cameraResolution === "medium" ? 900 : 1080;
}
