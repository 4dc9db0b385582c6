import { Util_isNil } from "./functions.ts";
import { Util_padZeros } from "./texts.ts";

type DateForm = Date | string | number;

export function Util_msBetween(a: Date, b: Date): number {
  return a.getTime() - b.getTime();
}

export function Util_formatDate(
  locale: string | undefined,
  date: Date | number,
  options: Intl.DateTimeFormatOptions = { dateStyle: "medium" },
): string {
  const key = JSON.stringify([locale, options, new Date().getTimezoneOffset()]);
  const formatter =
    formatters.get(key) ?? new Intl.DateTimeFormat(locale && Util_platformLocale(locale), options);
  formatters.set(key, formatter);
  return formatter.format(date);
}

/** "3 hours ago", "in 1 day"; with "auto" also "yesterday" and "tomorrow". */
export function Util_formatTimeAway(
  language: string,
  count: number,
  unit: Intl.RelativeTimeFormatUnit,
  numeric: "always" | "auto" = "always",
): string {
  const key = `${language} ${numeric}`;
  const formatter = relativeFormatters.get(key) ?? new Intl.RelativeTimeFormat(language, { numeric });
  relativeFormatters.set(key, formatter);
  return formatter.format(count, unit);
}

/** The platform would write Serbian in Cyrillic, unlike the app. */
export function Util_platformLocale(locale: string): string {
  return locale === "sr-SP" ? "sr-Latn" : locale;
}

/** Making one costs far more than using it, and a list of rows needs hundreds. */
const formatters = new Map<string, Intl.DateTimeFormat>();
const relativeFormatters = new Map<string, Intl.RelativeTimeFormat>();

export function Util_endOfTomorrow(): Date {
  const now = new Date();
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1, 23, 59, 59, 999);
}

export function Util_isValidDate(value: unknown): value is Date {
  return value instanceof Date && !Number.isNaN(value.getTime());
}

export function Util_isPast(date: Date): boolean {
  return date.getTime() < Date.now();
}

export function Util_isSameDay(a: Date, b: Date): boolean {
  return a.toDateString() === b.toDateString();
}

/** The day as date fields write it. Such texts compare like the days. */
export function Util_dayText(date: Date): string {
  const [year, month, day] = [date.getFullYear(), date.getMonth() + 1, date.getDate()];
  return `${Util_padZeros(year, 4)}-${Util_padZeros(month, 2)}-${Util_padZeros(day, 2)}`;
}

/** A date field reads the year 27 where people mean 2027, and 98 for 1998. Browsers, too, part the centuries at 50. */
export function Util_withWholeYear(dayText: string): string {
  return dayText.replace(/^00(?=\d\d-)/, dayText < "0050" ? "20" : "19");
}

/** The same time of another day. */
export function Util_onDay(date: Date, dayText: string): Date {
  const [year, month, day] = dayText.split("-").map(Number);
  const moved = new Date(date);
  moved.setFullYear(year!, month! - 1, day);
  return moved;
}

/** Nothing for an empty value: absent, 0 or the empty text. */
export function Util_toDate(value: DateForm | null | undefined): Date | undefined {
  return value ? new Date(value) : undefined;
}

/** Whether the window holds now, its bounds included. An absent bound does not limit. */
export function Util_isActiveBetween(
  start?: DateForm | null,
  end?: DateForm | null,
  now: DateForm = Date.now(),
): boolean {
  const time = new Date(now).getTime();
  const startsLater = !Util_isNil(start) && new Date(start).getTime() > time;
  const hasEnded = !Util_isNil(end) && new Date(end).getTime() < time;
  return !startsLater && !hasEnded;
}
