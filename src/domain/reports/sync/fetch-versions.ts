import { Serv_isRefused, Serv_isTurnedDown } from "../../../api/refusals.ts";
import { usualPatience } from "../../../api/silence.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { flowReports } from "../../../storage/main-db/main-db.ts";
import { WF_fetchWorkflowVersion } from "../../workflows/workflow-store.ts";
import { Flow_publishOpenStateChange } from "../report-updates.ts";
import { forEachVersion } from "./for-each-version.ts";
import { refreshFromAnswers } from "./refresh-from-answers.ts";
import { forEachReport, type SyncRun } from "./run.ts";

/** What the server does not have. Until the app is started anew only those who open such a report ask for it again. */
const refused = new Set<string>();

/**
 * Brings the versions of workflows that have not come with their reports. Finished sub-tasks need theirs, too: without
 * it nobody can finish the report above them.
 */
export async function fetchVersions(run: SyncRun): Promise<void> {
  const reports = await flowReports()
    .where("status")
    .anyOf("open", "completed")
    .filter(({ doesNotNeedUpdates, workflow }) => !doesNotNeedUpdates && workflow.version != null)
    .toArray();
  await forEachVersion(run, reports, async (workflow, ids) => {
    // Each customer counts their own workflows, and the next person may be of another one.
    const key = `${DS_getData().customer?.id} ${workflow.id} ${workflow.version}`;
    if (refused.has(key)) return;
    const getWorkflow: typeof run.api.getWorkflow = async (id, version, includeDeleted) => {
      try {
        return await run.api.getWorkflow(id, version, includeDeleted, usualPatience); // nobody waits for it
      } catch (error) {
        if (Serv_isRefused(error) && Serv_isTurnedDown(error)) refused.add(key);
        throw error;
      }
    };
    const isNew = await WF_fetchWorkflowVersion(run.logger, workflow, { api: { getWorkflow } });
    if (isNew) await forEachReport(run, ids, (id) => showReport(run, id));
  });
}

async function showReport(run: SyncRun, id: string): Promise<void> {
  await refreshFromAnswers(run, id); // those that came before could not be evaluated
  const report = await flowReports().get(id);
  if (report) Flow_publishOpenStateChange(id, report.status);
}
