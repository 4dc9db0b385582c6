import { usualPatience } from "../../../api/silence.ts";
import { flowReports } from "../../../storage/main-db/main-db.ts";
import { WF_fetchWorkflowVersion } from "../../workflows/workflow-store.ts";
import { Flow_publishOpenStateChange } from "../report-updates.ts";
import { forEachVersion } from "./for-each-version.ts";
import { refreshFromAnswers } from "./refresh-from-answers.ts";
import { forEachReport, type SyncRun } from "./run.ts";

/**
 * Brings the versions of workflows that have not come with their reports. Finished sub-tasks need theirs, too: without
 * it nobody can finish the report above them.
 */
export async function fetchVersions(run: SyncRun): Promise<void> {
  const reports = await flowReports()
    .where("status")
    .anyOf("open", "completed")
    .filter(({ doesNotNeedUpdates }) => !doesNotNeedUpdates)
    .toArray();
  // Nobody waits for it.
  const getWorkflow: typeof run.api.getWorkflow = (id, version, includeDeleted) =>
    run.api.getWorkflow(id, version, includeDeleted, usualPatience);
  await forEachVersion(run, reports, async (workflow, ids) => {
    const isNew = await WF_fetchWorkflowVersion(run.logger, workflow, { api: { getWorkflow } });
    if (isNew) await forEachReport(run, ids, (id) => showReport(run, id));
  });
}

async function showReport(run: SyncRun, id: string): Promise<void> {
  await refreshFromAnswers(run, id); // those that came before could not be evaluated
  const report = await flowReports().get(id);
  if (report) Flow_publishOpenStateChange(id, report.status);
}
