import { UI_showSnackbar } from "../../../app-core/ui/snackbar.tsx";
import { AppDispatcher } from "../../../base/dispatcher.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";

/** Tells the person that their settings are saved, and the pages to show them. */
export function announceSaved(): void {
  UI_showSnackbar(I18N_pickCurrent({ enGB: "The settings you requested were successfully altered" }));
  AppDispatcher.dispatch({ actionType: "UPDATE_USER" });
}
