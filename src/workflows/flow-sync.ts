import { isOnline } from "../api/is-online.ts";
import { createLogger } from "../base/log/create-logger.ts";
import type { Logger } from "../base/log/logger.ts";
import { oneRunAtATime } from "../sync/one-run.ts";
import { confirmActions } from "./sync/confirm-actions.ts";
import { downloadReports } from "./sync/download-reports.ts";
import { syncOngoingReports } from "./sync/ongoing-reports.ts";
import { beginRun, type SyncRun } from "./sync/run.ts";
import { startReports } from "./sync/start-reports.ts";

/** Both operations here take turns, in all tabs: they send and store the same records. */
const turns = "Quelby flow sync";

/** Sends finished text actions, and exchanges shared reports with the server. Never fails. */
export const Flow_sync: () => Promise<void> = oneRunAtATime(turns, async () => {
  const logger = createLogger("Flow_sync");
  if (!(await isOnline())) return logger.log("skipping Flow_sync as offline");
  await guarded(logger, async (run) => {
    logger.log("syncing actions");
    await confirmActions(run);
    logger.log("upload new reports");
    await startReports(run);
    logger.log("download reports from collaborators");
    await downloadReports(run);
    logger.log("syncing ongoing reports");
    await syncOngoingReports(run);
    logger.log("success");
  });
});

/** Brings every shared report up to date, both ways. Never fails. */
export function Flow_syncOngoingReports(logger: Logger): Promise<void> {
  return oneRunAtATime(turns, () => guarded(logger, syncOngoingReports))();
}

async function guarded(logger: Logger, work: (run: SyncRun) => Promise<void>): Promise<void> {
  const run = beginRun(logger);
  try {
    await work(run);
  } catch (error) {
    if (run.session.isCurrent()) logger.error(error);
  }
}
