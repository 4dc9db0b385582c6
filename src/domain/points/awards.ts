/*
 * Awards points for reports, images, notes and new locations, each with its own amount and
 * message, through one function that stores, vibrates and shows them.
 */
import { UI_showSnackbar } from "../../app-core/ui/snackbar.tsx";
import { Plat_vibrate } from "../../base/device/vibration.ts";
import { type AreaMessageKey, I18N_translate } from "../../i18n/translate.ts";
import { User_hasAppPrivilege } from "../../session/user.ts";
import { pointsAwardedEvents } from "../../storage/main-db/main-db.ts";

/** Notes the points on the device, from where the next sync takes them, and tells the person. */
export async function Gami_awardPoints(
  points: number,
  message: AreaMessageKey,
  { vibrate = Plat_vibrate } = {},
): Promise<void> {
  // Without the privilege nothing is stored or shown, so callers needn't check it themselves.
  if (!User_hasAppPrivilege("gamification")) return;
  // Storing comes first and is awaited: if it fails, the person isn't told of points that were
  // never noted.
  await pointsAwardedEvents().add({ time: new Date(), pointIncrease: points });
  vibrate(50);
  UI_showSnackbar(I18N_translate(message, [points]), { vibrate });
}

export const Gami_awardReportComplete = () =>
  Gami_awardPoints(50, "leaderboard.pointsExplanation.osaReportComplete");

export const Gami_awardImage = () => Gami_awardPoints(8, "leaderboard.pointsExplanation.addImage");

export const Gami_awardNotes = () => Gami_awardPoints(4, "leaderboard.pointsExplanation.addNotes");

export const Gami_awardNewLocation = () =>
  Gami_awardPoints(150, "leaderboard.pointsExplanation.createNewLocation");
