/*
 * Carries a cancellation that waits on the device to the server, then settles the report's row and
 * the uploads that belong to it. The server's refusals are sorted into those that settle the
 * matter and those that must be thrown.
 */
import { ErrorMessages } from "../../../api/error-messages.ts";
import { Serv_isHttpError } from "../../../api/http-error.ts";
import { Serv_isAnswerAboutReport } from "../../../api/refusals.ts";
import { flowReports } from "../../../storage/main-db/main-db.ts";
import { Uplo_cancelGroups } from "../../../sync/uploads/queue.ts";
import { descendantsOf } from "../life/descendants.ts";
import type { SyncRun } from "./run.ts";

const isUnknown = (error: unknown) =>
  Serv_isHttpError(error) && error.message === ErrorMessages.doesNotExist("report");

/**
 * Tells the server of a cancelled report. It cancels what it knows to be below it, too. Gives whether it knows the
 * report at all.
 */
export async function cancelOnServer(run: SyncRun, id: string): Promise<boolean> {
  const report = await flowReports().get(id);
  // A missing row or any other upload state also gives true, without a request.
  if (report?.uploadState !== "pendingCancel") return true;
  let isOnServer = true;
  let isCancelled = true;
  try {
    await run.api.cancelReport(id);
  } catch (error) {
    run.session.check();
    isOnServer = !isUnknown(error);
    isCancelled = !isOnServer || (error as Error).message === ErrorMessages.report.hasBeenCancelled;
    // Thrown before the row is changed, so it stays "pendingCancel" for a later run.
    if (isOnServer && !Serv_isAnswerAboutReport(error)) throw error;
    run.logger.warn("nothing left to cancel", { reportClientId: id, message: (error as Error).message });
  }
  await run.change([flowReports()], async () => {
    await flowReports().update(id, {
      uploadState: "uploaded",
      ...(!isOnServer && { doesNotNeedUpdates: true }),
    });
  });
  // When the server refuses for another reason, such as a report already complete, the row is
  // settled but its uploads go on.
  if (isCancelled) {
    const below = (await descendantsOf(report)).map((subTask) => subTask.id);
    await Uplo_cancelGroups(run.logger, [id, ...below]);
  }
  return isOnServer;
}
