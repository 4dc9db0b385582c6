/*
 * Words a date as seen from today, for the planner's greeting and for the title of a day. Both
 * rest on the same count of calendar days, negative for the past, so they agree on what today is.
 * The current time is a parameter, which lets a caller fix it.
 */
import { Util_formatDate } from "../../base/util/dates.ts";
import { lastWeekday } from "../../i18n/calendar-wording.ts";
import { dayjs } from "../../i18n/dates.ts";
import { I18N_platformLanguage } from "../../i18n/languages.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { User_language } from "../../session/user.ts";

/** By calendar days, whatever the time of day. */
export function daysFromToday(date: Date, now = new Date()): number {
  // Both sides go back to midnight first: from 23:30 to 00:15 the next day is 45 minutes, yet
  // counts as 1.
  return dayjs(date).startOf("day").diff(dayjs(now).startOf("day"), "day");
}

export function greeting(date: Date, nickname: string, now = new Date()): string {
  const days = daysFromToday(date, now);
  if (days < 0) return I18N_translate("planner.welcomeTextPast");
  if (days > 0) return I18N_translate("planner.welcomeTextFuture");
  return I18N_translate("planner.welcomeText", [nickname]);
}

export function dayTitle(date: Date, now = new Date()): string {
  const days = daysFromToday(date, now);
  if (days === -1) return I18N_translate("planner.days.yesterday");
  if (days === 0) return I18N_translate("planner.days.today");
  if (days === 1) return I18N_translate("planner.days.tomorrow");
  // From seven days on, a weekday's name would be ambiguous, as day 7 has the same one as today.
  // Below this line only 2 to 6 days either way are left.
  if (Math.abs(days) > 6) return dayjs(date).format("l");
  // The platform knows the weekdays of more languages than the date library was given.
  const weekday = Util_formatDate(I18N_platformLanguage(User_language()), date, { weekday: "long" });
  if (days > 0) return weekday;
  return lastWeekday(dayjs(date)) ?? `${I18N_translate("planner.days.last")} ${weekday}`;
}
