import type { OngoingReportChanges } from "../../../api/wire.ts";
import type { FlowAnswer } from "../../../engine/answer-model.ts";
import { User_get } from "../../../session/user.ts";
import { flowAnswers, flowReports } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { putRows } from "../../../sync/put-rows.ts";
import { Post_setReportPostInProgress, Post_setReportPostStatus } from "../../posts/report-post.ts";
import { Todo_doneReportRow, Todo_putDoneReport } from "../done-reports.ts";
import { Flow_hasPendingAnswers } from "../new-answers.ts";
import { noteAnswersSent } from "./send-answers.ts";
import { withServerChanges } from "./server-changes.ts";

type Stored = { before: FlowReport; after: FlowReport; newAnswers: FlowAnswer[] };

/** Takes over what the server tells of a report. For one transaction: the time of the next changes moves with them. */
export async function storeChanges(id: string, changes: OngoingReportChanges): Promise<Stored | null> {
  const newAnswers = await storeAnswers(id, changes.answers ?? []);
  const before = await flowReports().get(id);
  if (!before) return null;
  const userId = User_get()!.id;
  const now = new Date();
  const hasPendingAnswers = await Flow_hasPendingAnswers(id);
  const after = withServerChanges(before, changes, { userId, now, hasPendingAnswers });
  await flowReports().put(after);
  const { status, reportStatusId } = after;
  if (status !== before.status) await Post_setReportPostInProgress(id, status !== "completed");
  if (reportStatusId !== before.reportStatusId) await Post_setReportPostStatus(id, reportStatusId);
  if (status === "completed" && before.status === "open") {
    const finished = { ...after, reportClientId: id, endDate: now };
    await Todo_putDoneReport(Todo_doneReportRow(finished, { userId }));
  }
  return { before, after, newAnswers };
}

/** Gives those that are new here. Of its own the device only learns that they have arrived. */
async function storeAnswers(id: string, answers: FlowAnswer[]): Promise<FlowAnswer[]> {
  const known = await flowAnswers().bulkGet(answers.map((answer) => answer.id));
  const arrived = known.filter((answer) => answer?.uploadState === "pendingUpload");
  if (arrived.length > 0) {
    await flowAnswers()
      .where(":id")
      .anyOf(arrived.map((answer) => answer!.id))
      .modify({ uploadState: "uploaded" });
    await noteAnswersSent(id);
  }
  const unknown = answers.filter((_, index) => !known[index]);
  const rows = unknown.map((answer): FlowAnswer => ({ ...answer, uploadState: "uploaded" }));
  await putRows(flowAnswers(), rows);
  return rows;
}
