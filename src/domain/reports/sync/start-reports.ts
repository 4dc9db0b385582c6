/*
 * Starts the waiting reports on the server, parents before the sub-tasks started from them. For
 * each one the workflow is resolved, a post found or saved, the request sent, and the server's id
 * stored on post and report together. A report that is skipped or fails keeps its upload state, so
 * a later run tries it again.
 */
import { flowReports, posts } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import type { Post } from "../../../storage/rows/post.ts";
import { Post_findReportPost, Post_saveReportPost } from "../../posts/report-post.ts";
import type { SyncFlowWorkflow } from "../../workflows/flow-workflow.ts";
import { WF_resolveStoredWorkflow } from "../../workflows/workflow-store.ts";
import { newReportPost } from "../life/new-report.ts";
import { Rpts_workflowHasRequiredSubject } from "../report-subjects.ts";
import { parentsFirst } from "./report-order.ts";
import { toReportStart } from "./report-start.ts";
import { forEachReport, type SyncRun } from "./run.ts";
import { isToBeStarted, onceStarted } from "./upload-states.ts";

/** Makes the shared reports of this device known to the server. */
export async function startReports(run: SyncRun): Promise<void> {
  const waiting = await flowReports().orderBy("startDate").filter(isToBeStarted).toArray();
  await forEachReport(
    run,
    parentsFirst(waiting).map(({ id }) => id),
    (id) => startReport(run, id),
  );
}

async function startReport(run: SyncRun, id: string): Promise<void> {
  const report = await flowReports().get(id);
  // The list was read before the earlier reports were sent, so this one may have changed since.
  if (!report || !isToBeStarted(report)) return;
  // The server cancels what it knows to be below a cancelled report, and only that.
  const parent = await flowReports().get(report.parentClientId ?? "");
  // If the parent's start failed earlier in this run, it still waits here, and its sub-task waits
  // with it. A parent that is not stored holds nothing back.
  if (parent && isToBeStarted(parent)) return;
  // A subject that is picked later would never reach the server.
  const workflow = await WF_resolveStoredWorkflow(run.logger, report.workflow);
  if (!workflow) throw new Error("The report's workflow has no flow");
  if (!Rpts_workflowHasRequiredSubject(workflow, report)) return;

  const post = await findOrSavePost(run, report, workflow);
  const { ongoingReportId } = await run.api.startReport(toReportStart(report, post));
  await run.change([flowReports(), posts()], async () => {
    await posts().update(post.id, { report: ongoingReportId, status: "synced" });
    await flowReports()
      .where({ id })
      .modify((stored) => {
        stored.serverId = ongoingReportId;
        // Worked out from the state stored now, not from the one read before the request: a report
        // finished meanwhile goes from pendingUploadAndFinalisation to pendingFinalisation, and
        // its end is still sent.
        stored.uploadState = onceStarted(stored.uploadState);
      });
  });
}

async function findOrSavePost(
  { logger, session }: SyncRun,
  report: FlowReport,
  workflow: SyncFlowWorkflow,
): Promise<Post> {
  // A post saved before a failed start is found again here, so the next try does not add a second
  // one.
  const found = await Post_findReportPost(logger, report.id);
  if (found) return found;
  session.check();
  const saved = await Post_saveReportPost(logger, newReportPost(report, workflow));
  if (!saved) throw new Error("A report cannot start without its post");
  return saved;
}
