import { E2E_SyncOngoingReportsStarted } from "../../../base/window-events.ts";
import { flowReports } from "../../../storage/main-db/main-db.ts";
import { Flow_publishReportSynced } from "../report-updates.ts";
import { cancelOnServer } from "./cancel-on-server.ts";
import { endFinishedTree } from "./end-finished-tree.ts";
import { fetchChanges } from "./fetch-changes.ts";
import { finaliseOnServer } from "./finalise-on-server.ts";
import { hasColleagues } from "./join-lists.ts";
import { parentsFirst } from "./report-order.ts";
import { forEachReport, type SyncRun } from "./run.ts";
import { sendAnswers } from "./send-answers.ts";
import { sendInvitations } from "./send-invitations.ts";
import { isFollowed, isToBeFinalised } from "./upload-states.ts";

/** Brings every shared report up to date, both ways: sub-tasks before the reports that they were started from. */
export async function syncOngoingReports(run: SyncRun): Promise<void> {
  E2E_SyncOngoingReportsStarted();
  const reports = await flowReports().orderBy("startDate").toArray();
  const ids = parentsFirst(reports).map(({ id }) => id);
  await forEachReport(run, ids.reverse(), (id) => syncReport(run, id));
}

async function syncReport(run: SyncRun, id: string): Promise<void> {
  const { logger } = run;
  logger.log("syncing ongoing report", { reportClientId: id });
  const report = await flowReports().get(id);
  if (!report?.collaborators) {
    return logger.log("not syncing old report as ongoing report", { reportClientId: id });
  }
  if (!isFollowed(report)) return;
  if (!(await cancelOnServer(run, id))) return;
  await sendAnswers(run, id);
  await takeColleaguesWork(run, id);
  await finaliseOnServer(run, id);
  // At once: once somebody has ended the report, the server refuses the joined lists.
  if (await fetchChanges(run, id)) await sendAnswers(run, id);
  await finaliseOnServer(run, id); // late answers open a sub-task that is done
  await sendInvitations(run, id);
  await endFinishedTree(run, id);
  Flow_publishReportSynced(id, report.parentClientId);
}

/** Once a report is finalised, nobody can add to its lists what colleagues have sent since the last sync. */
async function takeColleaguesWork(run: SyncRun, id: string): Promise<void> {
  const report = await flowReports().get(id);
  if (!report || !isToBeFinalised(report) || !hasColleagues(report)) return;
  await fetchChanges(run, id);
  await sendAnswers(run, id);
}
