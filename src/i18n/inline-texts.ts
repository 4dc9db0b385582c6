import { DS_getData } from "../base/store/get-data.ts";
import { I18N_catalogue } from "./catalogue.ts";
import { I18N_defaultLanguage, I18N_languageKey, type LanguageKey } from "./languages.ts";

/**
 * A text written in English beside the code that shows it. Its translations are in the catalogues; one that stands here
 * comes first. What a language lacks shows in English. `context` is a note for translators.
 */
export type LanguageTexts<Text = string> = { enGB: Text; context?: string } & {
  [key in LanguageKey]?: Text | null;
};

export function I18N_pick<Text>(language: unknown, texts: LanguageTexts<Text>): Text {
  const { enGB } = texts;
  const translated = typeof enGB === "string" && I18N_catalogue(language)?.inline[enGB];
  return texts[I18N_languageKey(language)] || (translated as Text) || enGB;
}

/** The language of inline texts: the signed-in person's, else the build's. */
export function I18N_displayLanguage(): string {
  return DS_getData().user?.language || ENV.defaultLanguage || I18N_defaultLanguage;
}

export function I18N_pickCurrent<Text>(texts: LanguageTexts<Text>): Text {
  return I18N_pick(I18N_displayLanguage(), texts);
}
