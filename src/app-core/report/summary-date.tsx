/*
 * Shows one line with an icon, a word and a relative time, or nothing when there is neither date.
 */
import { I18N_pick } from "../../i18n/inline-texts.ts";
import { classNames } from "../class-names.ts";
import type { CommonDeps } from "../common-deps.ts";
import "./summary.css";

type Props = { deps: Pick<CommonDeps, "language" | "locale">; dueDate?: Date; completedDate?: Date };

/** When the work was completed, else when it is due. */
export function SummaryDate({ deps: { language, locale }, dueDate, completedDate }: Props) {
  // Completion wins when both dates are given, and the word and the overdue mark follow the same
  // choice.
  const date = completedDate ?? dueDate;
  if (!date) return null;
  // Compared with the clock at each render. Work due a minute ago is overdue, unless it has been
  // completed.
  const isOverdue = !completedDate && date.getTime() < Date.now();
  // The space at the end belongs to the text, because JSX puts none between the word and the time
  // element.
  const word = completedDate
    ? I18N_pick(language, { enGB: "Completed " })
    : I18N_pick(language, { enGB: "Due " });
  return (
    <div className={classNames("AppCore__report__SummaryContent__date", isOverdue && "overdue")}>
      <svg width="16" height="16" viewBox="0 0 16 16" aria-hidden="true">
        <path d="M8 2a6 6 0 1 1 0 12A6 6 0 0 1 8 2zm0 2.6V8l2.2 1.6" />
      </svg>
      <span>
        {word}
        <quelby-relative-time time={date.toISOString()} lang={language} locale={locale} />
      </span>
    </div>
  );
}
