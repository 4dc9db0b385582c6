/*
 * Writes a date as calendar text and renews it each minute, because words such as "Today" stop
 * being true while the page stays open.
 */
import { Base_select } from "../../../app-core/select.tsx";
import { useEachMinute } from "../../../app-core/use-each-minute.ts";
import { I18N_calendarText } from "../../../i18n/dates.ts";
import { User_language } from "../../../session/user.ts";

/** "Today at 10:15", for as long as it is today. */
export function CalendarTime({ date, className }: { date: Date; className: string }) {
  useEachMinute();
  return Base_select(
    ({ user }) => ({ language: User_language({ user }) }),
    () => <div className={className}>{I18N_calendarText(date)}</div>,
  );
}
