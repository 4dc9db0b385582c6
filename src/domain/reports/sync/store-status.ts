import { User_get } from "../../../session/user.ts";
import { doneReports, flowReports } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { Post_setReportPostInProgress } from "../../posts/report-post.ts";
import { Todo_doneReportRow, Todo_putDoneReport } from "../done-reports.ts";
import { descendantsOf } from "../life/descendants.ts";

// For the transaction that takes over what the server tells of a report.

/** Stores a report with its new status, which its post and the list of finished work follow. */
export async function storeStatus(report: FlowReport): Promise<void> {
  const { id, status, completedDate } = report;
  await flowReports().put(report);
  await Post_setReportPostInProgress(id, status !== "completed");
  if (status === "open") await doneReports().delete(id);
  if (status !== "completed") return;
  const finished = { ...report, reportClientId: id, endDate: completedDate! };
  await Todo_putDoneReport(Todo_doneReportRow(finished, { userId: User_get()!.id }));
}

/** The server takes nothing more for what was started from a report that has ended. Gives what ends with it. */
export async function endSubTasks(root: FlowReport, now: Date): Promise<FlowReport[]> {
  if (root.parentClientId || !(root.status === "completed" || root.status === "cancelled")) return [];
  const isCompleted = ({ serverId }: FlowReport) => root.status === "completed" && serverId !== undefined;
  const open = (await descendantsOf(root)).filter(({ status }) => status === "open");
  const ended = open.map(
    (subTask): FlowReport => ({
      ...subTask,
      ...(isCompleted(subTask)
        ? { status: "completed", completedDate: now }
        : { status: "cancelled", cancelledDate: now }),
    }),
  );
  for (const subTask of ended) await storeStatus(subTask);
  return ended;
}
