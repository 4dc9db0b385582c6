import dayjs from "dayjs";
import calendar from "dayjs/plugin/calendar";
import localizedFormat from "dayjs/plugin/localizedFormat";
import relativeTime from "dayjs/plugin/relativeTime";
import "dayjs/locale/de";
import "dayjs/locale/en-gb";
import "dayjs/locale/es";
import "dayjs/locale/fr";
import "dayjs/locale/pt";
import "dayjs/locale/pt-br";

dayjs.extend(localizedFormat);
dayjs.extend(relativeTime);
dayjs.extend(calendar);

export { dayjs };

export type DateLocale = "en-gb" | "de" | "pt-br" | "pt" | "fr" | "es";

const locales: Record<string, DateLocale> = {
  "de-DE": "de",
  "pt-BR": "pt-br",
  "pt-PT": "pt",
  "fr-FR": "fr",
  "es-ES": "es",
};

/** The date library's locale for a language; languages it was not given count as English. */
export function I18N_dateLocale(language: unknown): DateLocale {
  return (typeof language === "string" && Object.hasOwn(locales, language) && locales[language]) || "en-gb";
}

/** Sets the wording and order of every date that names no locale of its own. */
export function I18N_setDateLocale(language: unknown): void {
  dayjs.locale(I18N_dateLocale(language));
}
