import { Plat_captureAddress } from "../../app-core/photo/camera/get-media.ts";
import { UI_okDialog } from "../../app-core/ui/dialog.tsx";
import { Plat_clearPendingResult, Plat_takePendingResult } from "../../base/device/recovery.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_second } from "../../base/util/time.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { loadEnded } from "./milestones.ts";

/** How long the page that asked for the capture may take to load. */
const patience = 20 * Util_second;

/** The page that the app ended on takes its capture when it shows again. If none does, this tells people so. */
export async function tellIfCaptureIsLeft(): Promise<void> {
  const capture = Plat_takePendingResult();
  if (capture === undefined) return;
  await loadEnded.promise;
  await Util_sleep(patience);
  if (Plat_takePendingResult() !== capture) return;
  Plat_clearPendingResult();
  if (!Plat_captureAddress(capture)) return; // a scanned code, say, which is soon scanned again
  UI_okDialog(
    I18N_pickCurrent({ enGB: "Camera" }),
    I18N_pickCurrent({
      enGB: "Your last photo or video could not be added, because the app was closed meanwhile. Please take it again.",
    }),
  );
}
