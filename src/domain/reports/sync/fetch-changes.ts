import { doneReports, flowAnswers, flowReports, posts } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { WF_resolveStoredWorkflow } from "../../workflows/workflow-store.ts";
import { Flow_publishNewAnswers, Flow_publishOpenStateChange } from "../report-updates.ts";
import { fetchFilesMeta } from "./fetch-files-meta.ts";
import { refreshFromAnswers } from "./refresh-from-answers.ts";
import type { SyncRun } from "./run.ts";
import { storeChanges } from "./store-changes.ts";

/**
 * Brings down what others and the server have changed about a report, and tells the screens. Gives whether that has
 * joined lists, which now wait to be sent.
 */
export async function fetchChanges(run: SyncRun, id: string): Promise<boolean> {
  const report = await flowReports().get(id);
  if (!report) return false;
  const changes = await run.api.getOngoingReportChanges(id, report.lastSyncTime);
  const tables = [flowReports(), flowAnswers(), posts(), doneReports()];
  const isInDoubt = !!report.parentClientId && report.status === "completed" && changes.state !== "completed";
  const rootSection = isInDoubt ? await rootSectionOf(run, report) : null;
  const stored = await run.change(tables, () => storeChanges(id, changes, rootSection));
  if (!stored) return false;
  const { before, after, ended, newAnswers } = stored;
  if (after.status !== before.status) {
    run.logger.log(`report has gone from ${before.status} to ${after.status}`, { reportClientId: id });
    for (const changed of [after, ...ended]) Flow_publishOpenStateChange(changed.id, changed.status);
  }
  // First, so that the screens can name the files that the answers bring.
  await fetchFilesMeta(run, id);
  if (newAnswers.length > 0) Flow_publishNewAnswers(id, newAnswers);
  if (changes.answers?.length) await refreshFromAnswers(run, id);
  return newAnswers.some(({ isJoined }) => isJoined);
}

/** The section whose completion ends the report. */
async function rootSectionOf({ logger }: SyncRun, report: FlowReport): Promise<string | null> {
  const workflow = await WF_resolveStoredWorkflow(logger, report.workflow).catch(() => null);
  return workflow?.flow.id ?? null;
}
