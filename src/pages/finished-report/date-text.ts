import { Util_formatDate, Util_isValidDate } from "../../base/util/dates.ts";

const day = { weekday: "short", day: "numeric", month: "short", year: "numeric" } as const;

/** Writes out a date. A day without a time is the same day in every time zone. */
export function dateText(locale: string, value: string): string {
  const date = new Date(value);
  if (!Util_isValidDate(date)) return value;
  const isDay = /^\d{4}-\d\d-\d\d$/.test(value);
  const rest = isDay ? ({ timeZone: "UTC" } as const) : ({ hour: "numeric", minute: "2-digit" } as const);
  return Util_formatDate(locale, date, { ...day, ...rest });
}
