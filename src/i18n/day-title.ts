/*
 * Names a day by its distance from today in calendar days. The nearest three have words of their
 * own, those up to six days away go by weekday, and the rest by date.
 */
import { DS_getData } from "../base/store/get-data.ts";
import { lastBefore, lastWeekday } from "./calendar-wording.ts";
import { dayjs, daysFromToday, I18N_shortDate, I18N_wordDate } from "./dates.ts";
import { I18N_displayLanguage } from "./inline-texts.ts";
import { I18N_translate } from "./translate.ts";

/** "last Friday", "Yesterday", "Today", "Monday"; other days have their date. */
export function dayTitle(date: Date, now = new Date()): string {
  const days = daysFromToday(date, now);
  if (days === -1) return I18N_translate("planner.days.yesterday");
  if (days === 0) return I18N_translate("planner.days.today");
  if (days === 1) return I18N_translate("planner.days.tomorrow");
  // From seven days on, a weekday's name would repeat.
  if (Math.abs(days) > 6) return I18N_shortDate(date);
  const weekday = I18N_wordDate(date, "dddd");
  if (days > 0) return weekday;
  // Checked before the language's own wording, so that it wins even where "last" follows the
  // weekday.
  const customersWord = DS_getData().languageOverrides["planner.days.last"];
  if (customersWord != null) return `${customersWord} ${weekday}`;
  const last = lastBefore(date.getDay(), I18N_displayLanguage()) ?? I18N_translate("planner.days.last");
  return lastWeekday(dayjs(date)) ?? `${last} ${weekday}`;
}
