import { daysFromToday } from "../../i18n/dates.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { User_get } from "../../session/user.ts";

/** Takes as much room on every day: the arrows below it must not move away under the finger. */
export function Plan_Greeting({ date }: { date: Date }) {
  const days = daysFromToday(date, new Date());
  const line = (text: string, isShown: boolean) => (
    <p className={isShown ? undefined : "other-day"}>{text}</p>
  );
  return (
    <div className="welcome">
      {line(I18N_translate("planner.welcomeTextPast"), days < 0)}
      {line(I18N_translate("planner.welcomeText", [User_get()?.nickname ?? ""]), days === 0)}
      {line(I18N_translate("planner.welcomeTextFuture"), days > 0)}
    </div>
  );
}
