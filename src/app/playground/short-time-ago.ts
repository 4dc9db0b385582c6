/*
 * Turns a time into a short text by its distance from now: the first unit whose limit the distance
 * stays under is used, rounded down. From 30 days on it gives a date instead.
 */
import { Util_day, Util_hour, Util_minute, Util_second } from "../../base/util/time.ts";
import { dayjs } from "../../i18n/dates.ts";
import { I18N_translateNamed } from "../../i18n/translate.ts";

const week = 7 * Util_day;
const month = 30 * Util_day;
const year = 365.2425 * Util_day;

export type Time = Date | string | number;

/** How far a time is from now, in a few characters; a date once that is over a month. */
export function Util_shortTimeAgo(time: Time, now = Date.now()): string {
  // A time that cannot be read becomes NaN, fails each comparison below and ends at the date line.
  const milliseconds = new Date(time).getTime();
  const distance = Math.abs(milliseconds - now);
  const count = (unit: number) => Math.floor(distance / unit);
  if (distance < Util_minute) {
    // At least 1, so a distance of 0 reads "1 s".
    return I18N_translateNamed("Util.shortTimeAgo.seconds", { Seconds: Math.max(1, count(Util_second)) });
  }
  if (distance < Util_hour)
    return I18N_translateNamed("Util.shortTimeAgo.minutes", { Minutes: count(Util_minute) });
  if (distance < Util_day) return I18N_translateNamed("Util.shortTimeAgo.hours", { Hours: count(Util_hour) });
  if (distance < week) return I18N_translateNamed("Util.shortTimeAgo.days", { Days: count(Util_day) });
  // 13 days give 1 week, 29 days give 4.
  if (distance < month) return I18N_translateNamed("Util.shortTimeAgo.weeks", { Weeks: count(week) });
  // The year appears only from a distance of one year on.
  return dayjs(milliseconds).format(distance < year ? "MMM D" : "ll");
}
