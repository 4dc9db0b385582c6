import { I18N_displayLanguage } from "./inline-texts.ts";
import { I18N_defaultLanguage, isLanguageCode } from "./languages.ts";

/** A heading in capitals, by the rules of the person's language: Greek has no accents there. */
export function I18N_inCapitals(text: string): string {
  const language = I18N_displayLanguage();
  return text.toLocaleUpperCase(isLanguageCode(language) ? language : I18N_defaultLanguage);
}
