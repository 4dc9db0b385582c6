import { Util_compact } from "../../../base/util/collections.ts";
import { User_get } from "../../../session/user.ts";
import { DB_syncParams } from "../../../storage/main-db/lookup.ts";
import { flowReports, posts, procedures } from "../../../storage/main-db/main-db.ts";
import { WF_fetchWorkflowVersion } from "../../workflows/workflow-store.ts";
import { Flow_publishOpenStateChange } from "../report-updates.ts";
import { downloadedPost, downloadedReport } from "./downloaded-report.ts";
import { forEachVersion } from "./for-each-version.ts";
import { forEachReport, type SyncRun } from "./run.ts";

/** Brings the reports to the device that colleagues share with its person. */
export async function downloadReports(run: SyncRun): Promise<void> {
  const { ongoingReports } = await run.api.getCollaborativeReports();
  const stored = await flowReports().bulkGet(ongoingReports);
  const unknown = ongoingReports.filter((_, index) => !stored[index]);
  await forEachReport(run, unknown, (id) => downloadReport(run, id));
  const added = Util_compact(await flowReports().bulkGet(unknown));
  // After the rows, which keep older versions from being deleted; before anybody opens the reports.
  await forEachVersion(run, added, (workflow) => WF_fetchWorkflowVersion(run.logger, workflow));
  run.session.check();
  for (const { id } of added) Flow_publishOpenStateChange(id, "open");
}

/** Until then a procedure that is lacking may come yet. The report keeps the one that it is stored with. */
async function hasSyncedProcedures(): Promise<boolean> {
  const { lastSyncTime } = await DB_syncParams("syncParamsProcedures").get();
  return lastSyncTime.getTime() > 0;
}

async function downloadReport(run: SyncRun, id: string): Promise<void> {
  const { logger, api } = run;
  const { report, scheduledInstance } = await api.getOngoingReport(id);
  const procedure = await procedures().get(report.procedure);
  if (!procedure && !(await hasSyncedProcedures())) {
    return logger.log("report waits for its procedure", { reportClientId: id });
  }
  const row = downloadedReport(report, scheduledInstance, procedure, User_get()!.id);
  await run.change([flowReports(), posts()], async () => {
    await flowReports().add(row);
    await posts().put(downloadedPost(report));
  });
}
