import { tellFailure } from "../../app-core/ui/tell-failure.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";

/** Tells when an action fails that fetches or removes something: the usual text speaks of saving. */
export const tellWentWrong = (action: () => Promise<unknown>) =>
  tellFailure(action, I18N_pickCurrent({ enGB: "Something went wrong" }));
