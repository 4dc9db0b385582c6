/*
 * Renders a translated "due" text around a relative time element, in the language and locale of
 * the user in the store.
 */
import { Base_select } from "../../app-core/select.tsx";
import { I18N_translateNamedParts } from "../../i18n/translate.ts";
import { User_language, User_locale } from "../../session/user.ts";

/** When work is due, kept current while it shows. */
export function UI_DueTime({ date }: { date?: Date | null }) {
  // Work without a due date takes up no space.
  if (!date) return null;
  return Base_select(
    ({ user }) => ({ lang: User_language({ user }), locale: User_locale({ user }) }),
    ({ lang, locale }) => (
      <div className="UI_DueTime">
        {I18N_translateNamedParts("Todo.Time.due", {
          Time: <quelby-relative-time key="time" time={date.toISOString()} lang={lang} locale={locale} />,
        })}
      </div>
    ),
  );
}
