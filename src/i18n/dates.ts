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
import { Util_formatDate, Util_formatTimeAway } from "../base/util/dates.ts";
import { Util_day, Util_hour, Util_minute } from "../base/util/time.ts";
import { calendarWording } from "./calendar-wording.ts";
import { I18N_displayLanguage, I18N_pickCurrent } from "./inline-texts.ts";
import {
  I18N_defaultLanguage,
  I18N_platformLanguage,
  isLanguageCode,
  type LanguageCode,
} from "./languages.ts";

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

/** The language for the platform's own formats, which know them all. Nothing where the date library has it. */
function platformLanguage(date: dayjs.ConfigType): string | undefined {
  const language = I18N_platformLanguage(I18N_displayLanguage());
  const isKnown = dayjs.locale() !== "en-gb" || language === I18N_defaultLanguage;
  return isKnown || !dayjs(date).isValid() ? undefined : language;
}

const time = { timeStyle: "short" } as const;
const numbers = { day: "2-digit", month: "2-digit", year: "numeric" } as const;
/** The patterns of the date library that the app uses, as the platform knows them. A new one has to be added here. */
const platformForms: { [pattern: string]: Intl.DateTimeFormatOptions } = {
  dd: { weekday: "short" },
  ddd: { weekday: "short" },
  dddd: { weekday: "long" },
  l: numbers,
  L: numbers,
  ll: { dateStyle: "medium" },
  lll: { dateStyle: "medium", ...time },
  LL: { dateStyle: "long" },
  LT: time,
};

/** A date as it reads within a text, with or without its time. English texts have it the American way. */
export function I18N_dateText(date: Date | string | number, withTime = false): string {
  return withTime
    ? I18N_formatDate(date, "MMM D, YYYY h:mm A", "lll")
    : I18N_formatDate(date, "MMM D, YYYY", "ll");
}

/** A date in one pattern for English and another for the languages with their own order of day, month and time. */
export function I18N_formatDate(date: Date | string | number, english: string, others: string): string {
  const language = platformLanguage(date);
  if (!language) return dayjs(date).format(dayjs.locale() === "en-gb" ? english : others);
  return others.replace(/\w+/g, (form) =>
    Util_formatDate(language, dayjs(date).toDate(), platformForms[form]),
  );
}

/** A date in a pattern that suits every language. */
export function I18N_wordDate(date: Date | string | number, pattern: string): string {
  return I18N_formatDate(date, pattern, pattern);
}

/** "December 2026", but "dezembro de 2026" */
export function I18N_monthText(date: Date): string {
  const language = I18N_platformLanguage(I18N_displayLanguage());
  return Util_formatDate(language, date, { month: "long", year: "numeric" });
}

/** "3/2/2027" */
export function I18N_shortDate(date: Date | string): string {
  return I18N_wordDate(date, "l");
}

/** Counts calendar days, whatever the time of day. Rounded: a day on which the clocks change has 23 or 25 hours. */
export function daysFromToday(date: Date | string | number, now = new Date()): number {
  return Math.round(dayjs(date).startOf("day").diff(dayjs(now).startOf("day"), "day", true));
}

/** "Yesterday at 13:05": a date as it is told from today. */
export function I18N_calendarText(date: Date | string | number): string {
  const language = platformLanguage(date);
  if (!language) return dayjs(date).calendar();
  const days = daysFromToday(date);
  if (Math.abs(days) > 6) return I18N_wordDate(date, "L");
  const day =
    Math.abs(days) > 1
      ? Util_formatDate(language, dayjs(date).toDate(), { weekday: "short", day: "numeric", month: "short" })
      : Util_formatTimeAway(language, days, "day", "auto");
  return `${day.charAt(0).toUpperCase()}${day.slice(1)}, ${I18N_wordDate(date, "LT")}`;
}

const units = [
  ["year", 365 * Util_day],
  ["month", 30 * Util_day],
  ["day", Util_day],
  ["hour", Util_hour],
  ["minute", Util_minute],
] as const;

/** "3 days ago" */
export function I18N_timeAgo(date: dayjs.ConfigType): string {
  const language = platformLanguage(date);
  if (!language) return dayjs(date).fromNow();
  const age = dayjs().diff(date);
  const [unit, length] = units.find(([, length]) => age >= length) ?? [];
  if (!unit) return I18N_pickCurrent({ enGB: "a few seconds ago" });
  return Util_formatTimeAway(language, -Math.round(age / length), unit);
}
