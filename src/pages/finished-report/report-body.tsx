/*
 * Chooses between a notice for legacy reports and the answers themselves: first the steps of the
 * visit, then the answers that belong to no step.
 */
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { ActivityAnswers, Answers } from "./answer-groups.tsx";
import type { Viewing } from "./viewing.ts";

/** The answers, or why there are none to see. */
export function ReportBody({ viewing }: { viewing: Viewing }) {
  const { isLegacy, activityGroups, answers } = viewing.report;
  if (isLegacy) {
    return (
      <div className="Rpts_View_legacy">
        <p>{I18N_pickCurrent({ enGB: "Oops! Looks like you can't view this report from the app." })}</p>
        <p>
          {I18N_pickCurrent({
            enGB: "If you have access to the portal, you'd be able to find it there!",
          })}
        </p>
      </div>
    );
  }
  // Sections draw nothing, so a report with no steps and two sections counts as empty, as does one
  // with no answers at all. A single step is enough to count as filled, since groupAnswers adds a
  // step only for an answer it puts there.
  const isEmpty = activityGroups.length === 0 && answers.every(({ value }) => value.type === "section");
  return (
    <div className="Rpts_View_body">
      {isEmpty && <p>{I18N_pickCurrent({ enGB: "Nothing was answered in this report." })}</p>}
      {activityGroups.map((group) => (
        <ActivityAnswers key={group.id} group={group} viewing={viewing} />
      ))}
      <div className="Rpts_View_root-answers">
        <Answers answers={answers} viewing={viewing} />
      </div>
    </div>
  );
}
