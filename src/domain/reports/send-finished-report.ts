import { ErrorMessages } from "../../api/error-messages.ts";
import type { ApiService } from "../../api/operations.ts";
import { Serv_isAnswerAboutReport, Serv_isRefused } from "../../api/refusals.ts";
import type { FlowAnswer } from "../../engine/answer-model.ts";
import type { FlowReport } from "../../storage/rows/flow-report.ts";
import type { Post } from "../../storage/rows/post.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { uploadStateOnceAnswered } from "./life/completion-state.ts";
import { Rpts_workflowHasRequiredSubject } from "./report-subjects.ts";
import { hasColleagues, joinedAnswers } from "./sync/join-lists.ts";
import { parentsFirst } from "./sync/report-order.ts";
import { toReportStart } from "./sync/report-start.ts";
import { isToBeFinalised, isToBeStarted, onceFinalised, onceStarted } from "./sync/upload-states.ts";
import { toSentAnswer } from "./sync/wire-answer.ts";

/** A finished shared report and what was started from it, with all that waits to be sent for them. */
export type FinishedTree = { reports: FlowReport[]; answers: FlowAnswer[]; posts: Post[] };

type Way = {
  api: ApiService;
  /** Whose report it is. They may have signed out. */
  userId: number;
  /** The features that the customer's server has. */
  features: readonly string[];
  /** Notes how far a row has got: a later try goes on from there. */
  save: (row: FlowReport | FlowAnswer | Post) => Promise<unknown>;
};

/**
 * Brings a finished report to the server that its person has left on the device, in the order of the regular sync.
 * Fails when the server does not want it.
 */
export async function Flow_sendFinishedReport(tree: FinishedTree, way: Way): Promise<void> {
  const reports = parentsFirst(tree.reports);
  for (const report of reports) {
    if (isToBeStarted(report) && (await hasSubject(report, way))) await start(report, tree, way);
  }
  for (const report of reports.reverse()) {
    try {
      await finish(report, tree, way);
    } catch (error) {
      // A colleague may have ended a sub-task: the report itself goes on.
      if (!report.parentClientId || !Serv_isAnswerAboutReport(error)) throw error;
    }
  }
}

/** A sub-task that was left before its subject was picked never starts. Nobody could answer anything in it. */
async function hasSubject(
  { workflow: { id, version }, ...report }: FlowReport,
  { api }: Way,
): Promise<boolean> {
  if (report.subjectUnitId != null || !report.parentClientId) return true;
  const { workflow } = await api.getWorkflow(id, version, true);
  return Rpts_workflowHasRequiredSubject(workflow as unknown as Workflow, report);
}

async function start(report: FlowReport, { posts }: FinishedTree, { api, save }: Way): Promise<void> {
  const post = posts.find(
    ({ reportClientId, contentType }) => reportClientId === report.id && contentType === "report",
  );
  if (!post) throw new Error("A report cannot start without its post");
  const { ongoingReportId } = await api.startReport(toReportStart(report, post));
  await save(Object.assign(post, { report: ongoingReportId, status: "synced" }));
  report.serverId = ongoingReportId;
  report.uploadState = onceStarted(report.uploadState);
  await save(report);
}

async function finish(report: FlowReport, { answers }: FinishedTree, way: Way): Promise<void> {
  const { api, save } = way;
  const { id, status } = report;
  if (report.uploadState === "pendingCancel") {
    await api.cancelReport(id).catch((error) => {
      if (!Serv_isRefused(error)) throw error; // there is nothing left to cancel
    });
    report.uploadState = "uploaded";
    await save(report);
  }
  if (status === "cancelled" || status === "unassigned" || isToBeStarted(report)) return;

  const waiting = answers.filter((answer) => answer.report === id && answer.uploadState === "pendingUpload");
  if (waiting.length > 0) {
    waiting.sort((one, other) => one.timestamp.getTime() - other.timestamp.getTime());
    await sendAnswers(id, waiting, way);
    for (const answer of waiting) await save(Object.assign(answer, { uploadState: "uploaded" }));
    report.uploadState = uploadStateOnceAnswered(report, false);
    await save(report);
  }
  if (!isToBeFinalised(report)) return;
  try {
    if (hasColleagues(report)) await joinWithColleaguesLists(id, way);
    await api.finalizeReport(id);
  } catch (error) {
    if (!isComplete(error)) throw error;
  }
  report.uploadState = onceFinalised(report.uploadState);
  await save(report);
}

/** Once the report is finalised, nobody can add to its lists what colleagues have sent. */
async function joinWithColleaguesLists(id: string, way: Way): Promise<void> {
  const everything = await way.api.getOngoingReportChanges(id, new Date(0));
  const joined = joinedAnswers(everything.answers ?? [], way.userId);
  if (joined.length > 0) await sendAnswers(id, joined, way);
}

async function sendAnswers(id: string, answers: FlowAnswer[], { api, features }: Way): Promise<void> {
  await api.streamAnswers(
    id,
    answers.map((answer) => toSentAnswer(answer, features)),
  );
}

const isComplete = (error: unknown) =>
  Serv_isAnswerAboutReport(error) && error.message === ErrorMessages.report.alreadyComplete;
