import { Util_formatDate } from "../base/util/dates.ts";
import { I18N_pick } from "../i18n/inline-texts.ts";
import { Shared_relativeTimeRangeIndex, Shared_relativeTimeRanges } from "./relative-time-ranges.ts";

const justNow = { enGB: "just now" };
const aFewSecondsAgo = { enGB: "a few seconds ago" };
const lessThanAMinuteAgo = { enGB: "less than a minute ago" };
const inLessThanAMinute = { enGB: "in less than a minute" };
const daysAgo = { enGB: (days: number) => `${days} days ago` };
const hoursAgo = { enGB: (hours: number) => (hours === 1 ? "1 hour ago" : `${hours} hours ago`) };
const minutesAgo = {
  enGB: (minutes: number) => (minutes === 1 ? "1 minute ago" : `${minutes} minutes ago`),
};
const inSeconds = { enGB: (seconds: number) => (seconds === 1 ? "in 1 second" : `in ${seconds} seconds`) };
const inMinutes = { enGB: (minutes: number) => (minutes === 1 ? "in 1 minute" : `in ${minutes} minutes`) };
const inHours = { enGB: (hours: number) => (hours === 1 ? "in 1 hour" : `in ${hours} hours`) };
const inDays = { enGB: (days: number) => `in ${days} days` };

export function Shared_relativeTimeText(language: string, locale: string, time: Date, now: Date): string {
  const range = Shared_relativeTimeRanges[Shared_relativeTimeRangeIndex(time, now)];
  switch (range?.type) {
    case "Timestamp":
      return Util_formatDate(locale, time);
    case "InDays":
      return I18N_pick(language, inDays)(range.days);
    case "InHours":
      return I18N_pick(language, inHours)(range.hours);
    case "InMinutes":
      return I18N_pick(language, inMinutes)(range.minutes);
    case "InLessThanAMinute":
      return I18N_pick(language, inLessThanAMinute);
    case "InSeconds":
      return I18N_pick(language, inSeconds)(range.seconds);
    case "JustNow":
      return I18N_pick(language, justNow);
    case "AFewSecondsAgo":
      return I18N_pick(language, aFewSecondsAgo);
    case "LessThanAMinuteAgo":
      return I18N_pick(language, lessThanAMinuteAgo);
    case "MinutesAgo":
      return I18N_pick(language, minutesAgo)(range.minutes);
    case "HoursAgo":
      return I18N_pick(language, hoursAgo)(range.hours);
    case "DaysAgo":
      return I18N_pick(language, daysAgo)(range.days);
    default:
      return "";
  }
}
