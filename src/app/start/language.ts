import { simpleError } from "../../base/log/crash-report.ts";
import { DS_setData, dataSubscribe } from "../../base/store/data-store.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_minute } from "../../base/util/time.ts";
import { I18N_loadLanguage } from "../../i18n/catalogue.ts";
import { I18N_displayLanguage } from "../../i18n/inline-texts.ts";
import { I18N_defaultLanguage } from "../../i18n/languages.ts";

/** How long a start waits for the texts. After that the app begins in English, and changes when they come. */
const patience = 5000;

/**
 * Loads the texts of the person's language, now and whenever it changes. Without them the app is in English, and tries
 * again each minute.
 */
export async function followLanguage({ loadLanguage = I18N_loadLanguage } = {}): Promise<void> {
  let followed: string | undefined;
  const load = async (language: string) => {
    followed = language;
    const isLoaded = await loadLanguage(language).then(() => true, simpleError);
    if (language !== followed) return;
    if (!isLoaded) setTimeout(() => language === followed && load(language), Util_minute);
    // For screen readers, capitals and the shapes of Chinese signs.
    document.documentElement.lang = isLoaded ? language : I18N_defaultLanguage;
    DS_setData("TextsLoaded", () => ({ textsIn: isLoaded ? language : "" }));
  };
  const follow = async () => {
    const language = I18N_displayLanguage();
    if (language !== followed) await load(language);
  };
  dataSubscribe(() => void follow());
  await Promise.race([follow(), Util_sleep(patience)]);
}
