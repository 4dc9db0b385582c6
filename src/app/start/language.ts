import { simpleError } from "../../base/log/crash-report.ts";
import { DS_setData, dataSubscribe } from "../../base/store/data-store.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { I18N_loadLanguage } from "../../i18n/catalogue.ts";
import { I18N_displayLanguage } from "../../i18n/inline-texts.ts";

/** How long a start waits for the texts. After that the app begins in English, and changes when they come. */
const patience = 5000;

/** Loads the texts of the person's language, now and whenever it changes. Without them the app is in English. */
export async function followLanguage({ loadLanguage = I18N_loadLanguage } = {}): Promise<void> {
  let followed: string | undefined;
  const follow = async () => {
    const language = I18N_displayLanguage();
    if (language === followed) return;
    followed = language;
    await loadLanguage(language).catch(simpleError);
    if (language !== followed) return;
    document.documentElement.lang = language; // for screen readers, capitals and the shapes of Chinese signs
    DS_setData("TextsLoaded", () => ({ textsIn: language }));
  };
  dataSubscribe(() => void follow());
  await Promise.race([follow(), Util_sleep(patience)]);
}
