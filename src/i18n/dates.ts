import dayjs from "dayjs";
import de from "dayjs/locale/de";
import enGB from "dayjs/locale/en-gb";
import es from "dayjs/locale/es";
import fr from "dayjs/locale/fr";
import pt from "dayjs/locale/pt";
import ptBR from "dayjs/locale/pt-br";
import calendar from "dayjs/plugin/calendar";
import localizedFormat from "dayjs/plugin/localizedFormat";
import relativeTime from "dayjs/plugin/relativeTime";
import { calendarWording } from "./calendar-wording.ts";
import { isLanguageCode, type LanguageCode } from "./languages.ts";

type DateLocale = keyof typeof calendarWording;

dayjs.extend(localizedFormat);
dayjs.extend(relativeTime);
dayjs.extend(calendar);

const locales = { "en-gb": enGB, de, es, fr, pt, "pt-br": ptBR } satisfies Record<DateLocale, ILocale>;
for (const [name, locale] of Object.entries(locales)) {
  const withCalendar = { ...locale, calendar: calendarWording[name as DateLocale] };
  dayjs.locale(withCalendar, undefined, true);
}
dayjs.locale("en-gb");

/** The one date library of the app, with its plug-ins and languages. */
export { dayjs };

const localeOfLanguage: { [language in LanguageCode]?: DateLocale } = {
  "de-DE": "de",
  "pt-BR": "pt-br",
  "pt-PT": "pt",
  "fr-FR": "fr",
  "es-ES": "es",
};

/**
 * Sets the wording of every date that names no locale of its own. Languages that the date library was not given
 * count as English.
 */
export function I18N_setDateLocale(language: unknown): void {
  dayjs.locale((isLanguageCode(language) && localeOfLanguage[language]) || "en-gb");
}

/** A date as it reads within a text, with or without its time. English texts have it the American way. */
export function I18N_dateText(date: Date | string | number, withTime = false): string {
  return withTime
    ? I18N_formatDate(date, "MMM D, YYYY h:mm A", "lll")
    : I18N_formatDate(date, "MMM D, YYYY", "ll");
}

/** A date in one pattern for English and another for the languages with their own order of day, month and time. */
export function I18N_formatDate(date: Date | string | number, english: string, others: string): string {
  return dayjs(date).format(dayjs.locale() === "en-gb" ? english : others);
}
