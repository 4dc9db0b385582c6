import { ErrorMessages } from "../../../api/error-messages.ts";
import { Serv_isHttpError } from "../../../api/http-error.ts";
import { Serv_isAnswerAboutReport } from "../../../api/refusals.ts";
import { flowReports } from "../../../storage/main-db/main-db.ts";
import type { SyncRun } from "./run.ts";

const isUnknown = (error: unknown) =>
  Serv_isHttpError(error) && error.message === ErrorMessages.doesNotExist("report");

/**
 * Tells the server of a cancelled report. It cancels what it knows to be below it, too. Gives whether it knows the
 * report at all.
 */
export async function cancelOnServer(run: SyncRun, id: string): Promise<boolean> {
  const report = await flowReports().get(id);
  if (report?.uploadState !== "pendingCancel") return true;
  let isOnServer = true;
  try {
    await run.api.cancelReport(id);
  } catch (error) {
    run.session.check();
    isOnServer = !isUnknown(error);
    if (isOnServer && !Serv_isAnswerAboutReport(error)) throw error;
    run.logger.warn("nothing left to cancel", { reportClientId: id, message: (error as Error).message });
  }
  await run.change([flowReports()], async () => {
    await flowReports().update(id, {
      uploadState: "uploaded",
      ...(!isOnServer && { doesNotNeedUpdates: true }),
    });
  });
  return isOnServer;
}
