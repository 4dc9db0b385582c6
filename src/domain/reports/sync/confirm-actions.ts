/*
 * Sends completed text actions to the server one by one and then removes them, with their answers,
 * from the device. Each goes through confirmation, deletion and the release of its upload group,
 * in that order.
 */
import { E2E_NonWorkflowActionsSynced } from "../../../base/window-events.ts";
import { flowActionReports, flowAnswers } from "../../../storage/main-db/main-db.ts";
import { Uplo_releaseGroups } from "../../../sync/uploads/queue.ts";
import { Flow_toConfirmation } from "../confirm-action.ts";
import { forEachReport, type SyncRun } from "./run.ts";

/** Tells the server of the text actions that are done. They leave the device with that. */
export async function confirmActions(run: SyncRun): Promise<void> {
  const { logger, api } = run;
  const completed = await flowActionReports().where({ status: "completed" }).primaryKeys();
  const { length: count } = completed;
  if (count) logger.log("found non-workflow actions to upload", { count });
  let sent = 0;
  await forEachReport(run, completed, async (id) => {
    const report = await flowActionReports().get(id);
    // The ids were read beforehand, so a row may have gone by its turn.
    if (!report) return;
    // Must come before the deletion: if it fails, the rows are still there to be sent again.
    await api.confirmAction(Flow_toConfirmation(report));
    await run.change([flowActionReports(), flowAnswers()], async () => {
      await flowActionReports().delete(id);
      await flowAnswers().where({ report: id }).delete();
    });
    await Uplo_releaseGroups(logger, [id]); // its files stay until they have arrived, too
    logger.log("deleted local copy of non-workflow action", { reportClientId: id });
    sent += 1;
  });
  // Signalled even when there was nothing to send.
  E2E_NonWorkflowActionsSynced();
  if (count) logger.log("finished uploading non-workflow actions", { count: sent });
}
