/*
 * Lists the languages of the app and turns their codes into catalogue keys, names and platform
 * locales. Codes arrive as unknown values, and isLanguageCode decides whether one counts; the
 * lookups that take such values fall back to English.
 */
import { Util_platformLocale } from "../base/util/dates.ts";

export const I18N_languages = [
  "en-GB",
  "de-DE",
  "pt-BR",
  "pt-PT",
  "fr-FR",
  "es-ES",
  "it-IT",
  "zh-CN",
  "ru-RU",
  "el-GR",
  "sr-SP",
  "uk",
] as const;

export type LanguageCode = (typeof I18N_languages)[number];

/** "en-US" is a locale of dates and numbers, never a language. */
export const I18N_locales = [...I18N_languages, "en-US"] as const;

export const I18N_defaultLanguage: LanguageCode = "en-GB";

/**
 * A code added to I18N_languages without an entry here fails to compile. The keys stay literal
 * types, from which LanguageKey is made.
 */
const languages = {
  "en-GB": { key: "enGB", name: "English" },
  "de-DE": { key: "deDE", name: "Deutsch" },
  "pt-BR": { key: "ptBR", name: "Português (BR)" },
  "pt-PT": { key: "ptPT", name: "Português (PT)" },
  "fr-FR": { key: "frFR", name: "Français" },
  "es-ES": { key: "esES", name: "Español" },
  "it-IT": { key: "itIT", name: "Italiano" },
  "zh-CN": { key: "zhCN", name: "简体中文" },
  "ru-RU": { key: "ruRU", name: "Русский" },
  "el-GR": { key: "elGR", name: "Ελληνικά" },
  "sr-SP": { key: "srSP", name: "Српски" },
  uk: { key: "uk", name: "Українська" },
} as const satisfies Record<LanguageCode, { key: string; name: string }>;

export type LanguageKey = (typeof languages)[LanguageCode]["key"];

/**
 * Never fails: "en-US", null or an unknown code gives "enGB".
 */
export function I18N_languageKey(code: unknown): LanguageKey {
  return isLanguageCode(code) ? languages[code].key : "enGB";
}

export function I18N_languageName(code: LanguageCode): string {
  return languages[code].name;
}

/** The language as the platform's own texts need it. */
export function I18N_platformLanguage(language: unknown): string {
  return isLanguageCode(language) ? Util_platformLocale(language) : I18N_defaultLanguage;
}

/**
 * Case matters: "en-gb" is no code. Looking at own properties keeps out inherited names such as
 * "constructor".
 */
export function isLanguageCode(code: unknown): code is LanguageCode {
  return typeof code === "string" && Object.hasOwn(languages, code);
}
