import { doneReports, flowAnswers, flowReports, posts } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { Post_setReportPostActivities, Post_setReportPostTitle } from "../../posts/report-post.ts";
import { Flow_getFullReport } from "../load-report.ts";
import type { FullFlowReport } from "../report-records.ts";
import { Flow_publishOpenStateChange } from "../report-updates.ts";
import type { SyncRun } from "./run.ts";

/** Brings a report's title, number of steps and end in line with the answers that have come. */
export async function refreshFromAnswers(run: SyncRun, id: string): Promise<void> {
  if ((await flowReports().get(id))?.subjectUnitId == null) return;
  const full = await Flow_getFullReport(run.logger, id);
  if (!full) return;
  const tables = [flowReports(), flowAnswers(), posts(), doneReports()];
  const isCompleted = await run.change(tables, async () => {
    const report = await flowReports().get(id);
    const count = await flowAnswers().where({ report: id }).count();
    // The person has answered meanwhile: that answer comes back with the next changes.
    if (!report || count !== full.flowAnswers.length) return false;
    const refreshed = { ...report, ...endFromAnswers(report, full), title: full.title };
    await flowReports().put(refreshed);
    await Post_setReportPostActivities(id, full.flowSummary.steps.length);
    if (full.title !== report.title) {
      await Post_setReportPostTitle(id, full.title ?? undefined);
      await doneReports().update(id, { title: full.title });
    }
    return refreshed.status !== report.status;
  });
  if (!isCompleted) return;
  run.logger.log("report has been completed", { reportClientId: id });
  Flow_publishOpenStateChange(id, "completed");
}

/** A colleague's answer ends a sub-task. A report of its own ends when the server says so. */
function endFromAnswers(
  { status, parentClientId }: FlowReport,
  { flowSummary }: Pick<FullFlowReport, "flowSummary">,
): Partial<FlowReport> {
  const { completedDate, validationFailures } = flowSummary;
  if (!completedDate || validationFailures.length > 0) return {};
  const ends = status === "open" && !!parentClientId;
  return ends || status === "completed" ? { status: "completed", completedDate } : {};
}
