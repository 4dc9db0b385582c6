/*
 * Sends a report's waiting answers in one request, then settles their rows by the outcome:
 * accepted ones are marked as uploaded, refused ones are deleted. The request comes before the
 * transaction, which covers only the rows and the report's upload state that depends on them. Any
 * other failure leaves the answers waiting for a later call.
 */
import { Serv_isAnswerAboutReport } from "../../../api/refusals.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import type { FlowAnswer } from "../../../engine/answer-model.ts";
import { flowAnswers, flowReports } from "../../../storage/main-db/main-db.ts";
import { uploadStateOnceAnswered } from "../life/completion-state.ts";
import { Flow_hasPendingAnswers } from "../new-answers.ts";
import { Flow_publishRefusedAnswers } from "../report-updates.ts";
import type { SyncRun } from "./run.ts";
import { toSentAnswer } from "./wire-answer.ts";

/** Sends the answers that wait. Those that the server refuses for the report's state leave the device. */
export async function sendAnswers(run: SyncRun, id: string): Promise<void> {
  const report = await flowReports().get(id);
  if (!report || report.status === "cancelled" || report.status === "unassigned") return;
  const waiting = await flowAnswers().where({ report: id, uploadState: "pendingUpload" }).sortBy("timestamp");
  if (waiting.length === 0) return;
  const isRefused = await isRefusedFor(run, id, waiting);
  const ids = waiting.map((answer) => answer.id);
  await run.change([flowReports(), flowAnswers()], async () => {
    // Picked by id, not by upload state: an answer given during the request is not among them and
    // goes on waiting.
    const sent = flowAnswers().where(":id").anyOf(ids);
    await (isRefused ? sent.delete() : sent.modify({ uploadState: "uploaded" }));
    await noteAnswersSent(id);
  });
  if (isRefused) Flow_publishRefusedAnswers(id, waiting);
}

/** For the transaction in which answers stop waiting: a completed report may have waited for that. */
export async function noteAnswersSent(id: string): Promise<void> {
  // Counted after the rows have changed, or the answers just settled would still seem to wait.
  const hasPendingAnswers = await Flow_hasPendingAnswers(id);
  await flowReports()
    .where({ id })
    .modify((report) => {
      report.uploadState = uploadStateOnceAnswered(report, hasPendingAnswers);
    });
}

async function isRefusedFor(
  { api, session, logger }: SyncRun,
  id: string,
  answers: FlowAnswer[],
): Promise<boolean> {
  const { featureFlags } = DS_getData();
  try {
    await api.streamAnswers(
      id,
      answers.map((answer) => toSentAnswer(answer, featureFlags)),
    );
    return false;
  } catch (error) {
    // The wrapped api checks the session again only after a success, so a failed call needs this
    // check before its refusal can delete answers.
    session.check();
    if (!Serv_isAnswerAboutReport(error)) throw error;
    logger.warn("cannot upload answers", { reportClientId: id, message: error.message });
    return true;
  }
}
