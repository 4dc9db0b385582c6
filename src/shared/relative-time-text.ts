/*
 * Puts the distance between an instant and now into words, or into a date when it is 14 days or
 * more. The range table decides which case holds; fixed phrases are picked by language, and
 * counted ones go to the platform's formatter through counted().
 */
import { Util_formatDate, Util_formatTimeAway } from "../base/util/dates.ts";
import { I18N_pick } from "../i18n/inline-texts.ts";
import { I18N_defaultLanguage, I18N_platformLanguage } from "../i18n/languages.ts";
import { Shared_relativeTimeRangeIndex, Shared_relativeTimeRanges } from "./relative-time-ranges.ts";

const justNow = { enGB: "just now" };
const aFewSecondsAgo = { enGB: "a few seconds ago", srSP: "a few seconds ago" };
const lessThanAMinuteAgo = { enGB: "less than a minute ago" };
const inLessThanAMinute = { enGB: "in less than a minute" };

const inEnglish = ["pt-BR", "sr-SP"];

/** The platform knows the plurals. `inEnglish` are languages whose other texts here are English: so these are, too. */
function counted(language: string, count: number, unit: Intl.RelativeTimeFormatUnit): string {
  const spoken = inEnglish.includes(language) ? I18N_defaultLanguage : I18N_platformLanguage(language);
  return Util_formatTimeAway(spoken, count, unit);
}

/**
 * `language` chooses the words and `locale` only the form of the date, so the two may differ.
 */
export function Shared_relativeTimeText(language: string, locale: string, time: Date, now: Date): string {
  const range = Shared_relativeTimeRanges[Shared_relativeTimeRangeIndex(time, now)];
  // An index of −1 gives no range, and the optional chaining then leads to the empty text.
  switch (range?.type) {
    case "Timestamp":
      return Util_formatDate(locale, time);
    case "InDays":
      return counted(language, range.days, "day");
    case "InHours":
      return counted(language, range.hours, "hour");
    case "InMinutes":
      return counted(language, range.minutes, "minute");
    case "InLessThanAMinute":
      return I18N_pick(language, inLessThanAMinute);
    case "InSeconds":
      return counted(language, range.seconds, "second");
    case "JustNow":
      return I18N_pick(language, justNow);
    case "AFewSecondsAgo":
      return I18N_pick(language, aFewSecondsAgo);
    case "LessThanAMinuteAgo":
      return I18N_pick(language, lessThanAMinuteAgo);
    // Ranges hold positive counts, so the past needs the minus: −2 with "minute" gives "2 minutes
    // ago", 2 gives "in 2 minutes".
    case "MinutesAgo":
      return counted(language, -range.minutes, "minute");
    case "HoursAgo":
      return counted(language, -range.hours, "hour");
    case "DaysAgo":
      return counted(language, -range.days, "day");
    default:
      return "";
  }
}
