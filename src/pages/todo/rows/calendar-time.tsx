import { useEffect, useReducer } from "react";
import { Base_select } from "../../../app-core/select.tsx";
import { Util_minute } from "../../../base/util/time.ts";
import { I18N_calendarText } from "../../../i18n/dates.ts";
import { User_language } from "../../../session/user.ts";

/** "Today at 10:15", for as long as it is today. */
export function CalendarTime({ date, className }: { date: Date; className: string }) {
  const [, drawAgain] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    const timer = setInterval(drawAgain, Util_minute);
    return () => clearInterval(timer);
  }, []);
  return Base_select(
    ({ user }) => ({ language: User_language({ user }) }),
    () => <div className={className}>{I18N_calendarText(date)}</div>,
  );
}
