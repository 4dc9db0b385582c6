import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { Rout_toSelectAction } from "../../../router/routes/activity.ts";
import type { TaskResult } from "../../../storage/rows/visit-results.ts";
import { ReportState, Rpts_resetState } from "../report-state.ts";
import { saveTaskReportData } from "../task-reports.ts";
import type { ReportLocation } from "./report-location.ts";
import { inTurn } from "./turns.ts";

/** Saves the report as the result of its step. Fails when it could not be written: then stay on the page. */
export function Rpts_saveReport(): Promise<void> {
  Logg_trackEvent("Start", { label: "report.saveReport" });
  return inTurn(saveResult);
}

/** The same for work that runs in its turn already: waiting for another turn, it would never end. */
export async function saveResult(): Promise<void> {
  const step = ReportState.actionType.get();
  if (step) await saveTaskReportData(step.id, currentResult());
}

function currentResult(): TaskResult | undefined {
  if (ReportState.processFlowType.get() === "units") return ReportState.report.get();
  const location = ReportState.location.get();
  return location && locationResult(location);
}

const locationResult = ({ processFlow, reportedIssues, forms }: ReportLocation): TaskResult => ({
  type: "location-issue",
  processFlow,
  reportedIssues,
  forms,
});

/** Goes back to the steps of the visit. */
export function Rpts_leaveReport(): void {
  Logg_trackEvent("Start", { label: "report.leaveReport" });
  Rpts_resetState();
  Rout_toSelectAction();
}
