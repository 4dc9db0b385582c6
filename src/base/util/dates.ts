import { Util_isNil } from "./functions.ts";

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
  const formatter = formatters.get(key) ?? new Intl.DateTimeFormat(locale, options);
  formatters.set(key, formatter);
  return formatter.format(date);
}

/** Making one costs far more than using it, and a list of rows needs hundreds. */
const formatters = new Map<string, Intl.DateTimeFormat>();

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
