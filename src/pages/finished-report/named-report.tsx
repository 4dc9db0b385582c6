/*
 * Draws a button for a report named in an answer, with its title and, if found, its subject.
 */
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_toPost } from "../../router/routes/post.ts";
import type { Viewing } from "./viewing.ts";

/** Leads to the post of a report that an answer names, such as a sub-task. */
export function namedReport(id: string | number, { report, routeToReturnHere }: Viewing) {
  const details = report.reportDetails[id];
  // An id without details draws nothing, since there would be no post to lead to.
  if (!details) return null;
  const { title, postId, unitSubjectId } = details;
  // The subject is looked up among the units of this report's answers; if it is not there, only
  // the title is shown.
  const subject = report.unitsInAnswers.find((unit) => unit.id === unitSubjectId);
  return (
    <button
      key={id}
      type="button"
      className="Rpts_View_reports"
      onClick={() => Rout_toPost(postId, routeToReturnHere)}
    >
      <img src="res/report-icon.svg" alt="" />
      <span>
        {title}
        {subject && (
          <span className="Rpts_View_reports-subject">
            {I18N_pickCurrent({ enGB: "Subject: " })}
            {subject.name}
          </span>
        )}
      </span>
    </button>
  );
}
