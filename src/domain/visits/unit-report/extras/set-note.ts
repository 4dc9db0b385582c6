/*
 * Puts one note on the issues taken from ReportState, for each unit that finishSelected passes to
 * the first callback, and builds one exhaustive answer about the selected units in the second.
 * Issues and label are read before finishSelected is called, so later changes of that state do not
 * alter them.
 */
import { Logg_trackEvent } from "../../../../base/log/analytics.ts";
import { I18N_slug } from "../../../../i18n/translate.ts";
import { ReportState } from "../../report-state.ts";
import { noteAdded } from "../added.ts";
import { Rpts_buildExhaustiveAnswers, Rpts_mergeExhaustiveAnswers } from "../exhaustive-answers.ts";
import { PF_addIssues, PF_setIssueNote } from "../process-flow/reported-issues.ts";
import { finishSelected } from "./finish-selected.ts";

/** Gives the selected units the note, on each of their issues. */
export function setNote(note: string): Promise<void> {
  Logg_trackEvent("Start", { label: "report.setNote" });
  const issues = [...ReportState.allowedIssues.get()];
  const label = I18N_slug(ReportState.actionType.get()?.name) ?? "";
  return finishSelected(
    (unit) => {
      // With the type "null", an issue that is already there keeps its value. PF_setIssueNote then
      // overwrites the note of every reported issue of the unit, also of those that are not in
      // issues.
      const reported = PF_addIssues(unit.reportedIssues, issues, { type: "null" });
      return noteAdded({ ...unit, reportedIssues: PF_setIssueNote(reported, note) }, { issues, note });
    },
    async (activityId, selected) => {
      const value = { type: "string", value: note };
      const units = selected.map(({ unit, instanceId }) => ({ id: unit.id, instance: instanceId }));
      const subject = { type: "units", units } as const;
      await Rpts_mergeExhaustiveAnswers(
        Rpts_buildExhaustiveAnswers({ activityId, label, value, subject, extra: "note" }),
      );
    },
  );
}
