import type { OngoingReportChanges } from "../../../api/wire.ts";
import type { FlowAnswer } from "../../../engine/answer-model.ts";
import { newestAnswers } from "../../../engine/answers.ts";
import { User_get } from "../../../session/user.ts";
import { flowAnswers, flowReports } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { putRows } from "../../../sync/put-rows.ts";
import { Post_setReportPostStatus } from "../../posts/report-post.ts";
import { Flow_hasPendingAnswers } from "../new-answers.ts";
import { Flow_getReportAnswers } from "../report-answers.ts";
import { joinLists } from "./join-lists.ts";
import { noteAnswersSent } from "./send-answers.ts";
import { takesAnswers } from "./sent-reports.ts";
import { withServerChanges } from "./server-changes.ts";
import { endSubTasks, storeStatus } from "./store-status.ts";

type Stored = {
  before: FlowReport;
  after: FlowReport;
  /** The sub-tasks that have ended with the report. */
  ended: FlowReport[];
  newAnswers: FlowAnswer[];
};

/** Takes over what the server tells of a report. For one transaction: the time of the next changes moves with them. */
export async function storeChanges(
  id: string,
  changes: OngoingReportChanges,
  /** The root section's id, needed only for a completed sub-task that the server does not call completed. */
  rootSection: string | null,
): Promise<Stored | null> {
  const newAnswers = await storeAnswers(id, changes.answers ?? []);
  const before = await flowReports().get(id);
  if (!before) return null;
  const now = new Date();
  const after = withServerChanges(before, changes, {
    userId: User_get()!.id,
    now,
    hasPendingAnswers: await Flow_hasPendingAnswers(id),
    isTakenUpAgain: await isTakenUpAgain(before, rootSection),
    canEndAgain: rootSection !== null && (await takesAnswers(before)),
  });
  const { reportStatusId } = after;
  const hasNewStatus = after.status !== before.status;
  await (hasNewStatus ? storeStatus(after) : flowReports().put(after));
  if (reportStatusId !== before.reportStatusId) await Post_setReportPostStatus(id, reportStatusId);
  const ended = hasNewStatus ? await endSubTasks(after, now) : [];
  // Lists are joined last: the answers that this adds wait to be sent, and would keep the report as it was.
  const joined = await joinLists(after, changes.answers ?? []);
  return { before, after, ended, newAnswers: [...newAnswers, ...joined] };
}

/** Whether a sub-task was answered after its end, while its root is open. */
async function isTakenUpAgain(
  { id, progenitorClientId }: FlowReport,
  rootSection: string | null,
): Promise<boolean> {
  if (!rootSection) return false;
  const root = await flowReports().get(progenitorClientId ?? "");
  if (root?.status !== "open") return false;
  const answers = await Flow_getReportAnswers(id);
  const end = newestAnswers(answers).get(rootSection);
  return answers.some(({ timestamp }) => !end || timestamp > end.timestamp);
}

/** Stores the answers that are new here, and gives them. Those of this device are only marked as arrived. */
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
