import { ErrorMessages } from "../../../api/error-messages.ts";
import { Serv_isAnswerAboutReport } from "../../../api/refusals.ts";
import { Util_filterAsync } from "../../../base/util/async.ts";
import { doneReports, flowReports, posts } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { Post_setReportPostInProgress } from "../../posts/report-post.ts";
import { WF_resolveStoredWorkflow } from "../../workflows/workflow-store.ts";
import { descendantsOf } from "../life/descendants.ts";
import { Flow_hasPendingAnswers } from "../new-answers.ts";
import { Rpts_workflowHasRequiredSubject } from "../report-subjects.ts";
import { Flow_publishOpenStateChange } from "../report-updates.ts";
import type { SyncRun } from "./run.ts";
import { areSent } from "./sent-reports.ts";
import { isToBeFinalised, isToBeStarted, onceFinalised } from "./upload-states.ts";

/** Asks the server to finalise a report that is done. If it refuses, the person goes on with the report. */
export async function finaliseOnServer(run: SyncRun, id: string): Promise<void> {
  const { api, session, logger } = run;
  const report = await flowReports().get(id);
  if (!report || !isToBeFinalised(report) || (await Flow_hasPendingAnswers(id))) return;
  // Once it is finalised the server takes no more answers for what was started from it.
  const canBeSent = Util_filterAsync(async (subTask: FlowReport) => !(await lacksSubject(run, subTask)));
  if (!(await areSent(await canBeSent(await descendantsOf(report))))) return;
  try {
    await api.finalizeReport(id);
  } catch (error) {
    session.check();
    if (!Serv_isAnswerAboutReport(error)) throw error;
    const { message } = error;
    if (message !== ErrorMessages.report.alreadyComplete) {
      logger.warn("cannot finalize report", { reportClientId: id, message });
      return reopen(run, id);
    }
    logger.warn("report is already complete", { reportClientId: id, message });
  }
  await run.change([flowReports()], async () => {
    await flowReports()
      .where({ id })
      .modify((stored) => {
        stored.uploadState = onceFinalised(stored.uploadState);
      });
  });
}

/** One that was begun and left without a subject never starts on the server. Nobody could answer anything in it. */
async function lacksSubject({ logger }: SyncRun, subTask: FlowReport): Promise<boolean> {
  if (!isToBeStarted(subTask) || subTask.subjectUnitId != null) return false;
  const workflow = await WF_resolveStoredWorkflow(logger, subTask.workflow).catch(() => null);
  return !Rpts_workflowHasRequiredSubject(workflow, subTask);
}

async function reopen(run: SyncRun, id: string): Promise<void> {
  const isReopened = await run.change([flowReports(), doneReports(), posts()], async () => {
    const report = await flowReports().get(id);
    if (report?.status !== "completed") return false; // cancelled, or opened again, during the request
    await flowReports().update(id, { status: "open", completedDate: null, uploadState: "uploaded" });
    await doneReports().delete(id);
    await Post_setReportPostInProgress(id, true);
    return true;
  });
  if (isReopened) Flow_publishOpenStateChange(id, "open");
}
