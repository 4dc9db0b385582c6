import { doneReports, flowAnswers, flowReports, posts } from "../../../storage/main-db/main-db.ts";
import { Flow_publishNewAnswers, Flow_publishOpenStateChange } from "../report-updates.ts";
import { fetchFilesMeta } from "./fetch-files-meta.ts";
import { refreshFromAnswers } from "./refresh-from-answers.ts";
import type { SyncRun } from "./run.ts";
import { storeChanges } from "./store-changes.ts";

/** Brings down what others and the server have changed about a report, and tells the screens. */
export async function fetchChanges(run: SyncRun, id: string): Promise<void> {
  const report = await flowReports().get(id);
  if (!report) return;
  const changes = await run.api.getOngoingReportChanges(id, report.lastSyncTime);
  const tables = [flowReports(), flowAnswers(), posts(), doneReports()];
  const stored = await run.change(tables, () => storeChanges(id, changes));
  if (!stored) return;
  const { before, after, newAnswers } = stored;
  if (after.status !== before.status) {
    run.logger.log(`report has gone from ${before.status} to ${after.status}`, { reportClientId: id });
    Flow_publishOpenStateChange(id, after.status);
  }
  // First, so that the screens can name the files that the answers bring.
  await fetchFilesMeta(run, id);
  if (newAnswers.length > 0) Flow_publishNewAnswers(id, newAnswers);
  if (changes.answers?.length) await refreshFromAnswers(run, id);
}
