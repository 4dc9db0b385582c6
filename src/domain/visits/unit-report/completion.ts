/*
 * Tells whether the open report meets its step's completion criterion and gives the text for it.
 */
import { I18N_translate } from "../../../i18n/translate.ts";
import { ReportState } from "../report-state.ts";
import { Rpts_sectionUnits } from "./unit-instances.ts";

/** Whether the step may be finished with the report as it is. */
export function Rpts_isCompletionMet(): boolean {
  const report = ReportState.report.get();
  // Any other criterion, or a report without sections, holds nothing up.
  if (ReportState.completionType.get() !== "allFixed" || !report?.sections) return true;
  // Units may remain in the section named "finish"; a single one elsewhere keeps the step open.
  return report.sections.every(
    (section) => section.name === "finish" || Rpts_sectionUnits(section, report.units).length === 0,
  );
}

export function Rpts_completionText(): string {
  const isAllFixed = ReportState.completionType.get() === "allFixed";
  return I18N_translate(`report.completionCriteria.${isAllFixed ? "allFixed" : "generic"}`);
}
