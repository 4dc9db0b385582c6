import type { Logger } from "../../../base/log/logger.ts";
import { Flow_subTaskIdsOfAnswers } from "../../../engine/answers.ts";
import { DB_handle, flowAnswers, flowReports } from "../../../storage/main-db/main-db.ts";
import { WF_resolveWorkflow } from "../../workflows/workflow-store.ts";
import { Flow_getFullReport } from "../load-report.ts";
import type { FullFlowReport } from "../report-records.ts";
import { Flow_publishOpenStateChange } from "../report-updates.ts";
import { reopenStored } from "./complete.ts";

/** The report, followed by the completed sub-tasks at any depth below it. Fails when one cannot be loaded. */
export async function loadFinishedTree(logger: Logger, reportId: string): Promise<FullFlowReport[]> {
  const report = await Flow_getFullReport(logger, reportId, { resolveWorkflow: WF_resolveWorkflow });
  if (!report) throw new Error("The finished report is not on the device");
  if (report.status === "cancelled") throw new Error("The finished report has been cancelled");
  if (report.parentClientId && !report.collaborators && !report.flowSummary.completedDate) {
    await reopen(reportId);
    throw new Error("A sub-task has been changed after its end");
  }
  const completed = await flowReports()
    .where("id")
    .anyOf(Flow_subTaskIdsOfAnswers(report.flowAnswers))
    .filter(({ status }) => status === "completed")
    .primaryKeys();
  const below = await Promise.all(completed.map((id) => loadFinishedTree(logger, id)));
  return [report, ...below.flat()];
}

/** Without its end nobody could send the sub-task. Whoever finishes the report above it sees that it is open. */
async function reopen(reportId: string): Promise<void> {
  await DB_handle().transaction("rw", [flowReports(), flowAnswers()], async () => reopenStored(reportId));
  Flow_publishOpenStateChange(reportId, "open");
}
