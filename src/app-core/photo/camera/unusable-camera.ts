import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { UI_showSnackbar } from "../../ui/snackbar.tsx";

export const unusableCameraText = (): string =>
  I18N_pickCurrent({ enGB: "The camera cannot be used. Please check that the app may use it." });

/** Mostly the app lacks the permission. Without a word the button would seem to do nothing. */
export const tellOfUnusableCamera = (): void => UI_showSnackbar(unusableCameraText());
