/*
 * Chooses the greeting by the day difference between the given date and now; the nickname appears
 * only when it is zero.
 */
import { daysFromToday } from "../../i18n/dates.ts";
import { I18N_translate } from "../../i18n/translate.ts";

export function greeting(date: Date, nickname: string, now = new Date()): string {
  const days = daysFromToday(date, now);
  if (days < 0) return I18N_translate("planner.welcomeTextPast");
  if (days > 0) return I18N_translate("planner.welcomeTextFuture");
  return I18N_translate("planner.welcomeText", [nickname]);
}
