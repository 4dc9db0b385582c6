import { whileAway } from "../../base/device/away.ts";
import { Plat_vibrate } from "../../base/device/vibration.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { tellOfUnusableCamera } from "../photo/camera/unusable-camera.ts";
import { UI_okDialog } from "../ui/dialog.tsx";

/** Gives the scanned text, or none when the person gave up. Where nothing can be scanned it says so, and rejects. */
export async function Devi_scanBarcode({
  shell = globalThis.deviceShell,
  vibrate = Plat_vibrate,
} = {}): Promise<string | undefined> {
  if (!shell) {
    UI_okDialog(I18N_translate("barcode.notSupported"), I18N_translate("barcode.noCameraScan"));
    return Promise.reject();
  }
  const scanned = await whileAway(() => shell.scanBarcode()).catch((error) => {
    tellOfUnusableCamera();
    throw error;
  });
  if (!scanned?.text) return undefined;
  vibrate(100);
  return scanned.text;
}
