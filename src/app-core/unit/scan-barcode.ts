import { whileAway } from "../../base/device/away.ts";
import { Plat_vibrate } from "../../base/device/vibration.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { tellOfUnusableCamera } from "../photo/camera/unusable-camera.ts";
import { UI_okDialog } from "../ui/dialog.tsx";

/** The scanned text; none when the person gave up. Rejects where nothing can be scanned, and has said so. */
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
