import { tellFailure } from "../../app-core/ui/tell-failure.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";

/** For taps that fetch or remove: "could not be saved" would be wrong there. */
export const tellWentWrong = (action: () => Promise<unknown>) =>
  tellFailure(action, I18N_pickCurrent({ enGB: "Something went wrong" }));
