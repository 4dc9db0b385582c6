import type { Logger } from "../../../base/log/logger.ts";
import { Flow_subTaskIdsOfAnswers } from "../../../engine/answers.ts";
import { flowReports } from "../../../storage/main-db/main-db.ts";
import { Flow_getFullReport } from "../load-report.ts";
import type { FullFlowReport } from "../report-records.ts";

/** The report, followed by the completed sub-tasks at any depth below it. Fails when one cannot be loaded. */
export async function loadFinishedTree(logger: Logger, reportId: string): Promise<FullFlowReport[]> {
  const report = await Flow_getFullReport(logger, reportId);
  if (!report) throw new Error("The finished report is not on the device");
  if (report.status === "cancelled") throw new Error("The finished report has been cancelled");
  const completed = await flowReports()
    .where("id")
    .anyOf(Flow_subTaskIdsOfAnswers(report.flowAnswers))
    .filter(({ status }) => status === "completed")
    .primaryKeys();
  const below = await Promise.all(completed.map((id) => loadFinishedTree(logger, id)));
  return [report, ...below.flat()];
}
