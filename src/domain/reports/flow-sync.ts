import { isOnlineForSync } from "../../api/is-online.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import type { Logger } from "../../base/log/logger.ts";
import { oneRunPerPerson } from "../../sync/one-run.ts";
import { confirmActions } from "./sync/confirm-actions.ts";
import { downloadReports } from "./sync/download-reports.ts";
import { fetchVersions } from "./sync/fetch-versions.ts";
import { syncOngoingReports } from "./sync/ongoing-reports.ts";
import { beginRun, type SyncRun } from "./sync/run.ts";
import { startReports } from "./sync/start-reports.ts";

/** Both operations here take turns, in all tabs: they send and store the same records. */
const turns = "Quelby flow sync";

const steps: [message: string, step: (run: SyncRun) => Promise<void>][] = [
  ["syncing actions", confirmActions],
  ["upload new reports", startReports],
  ["download reports from collaborators", downloadReports],
  ["syncing ongoing reports", syncOngoingReports],
];

/**
 * In turns of its own, for which nobody waits: a version may take the server minutes, and meanwhile answers are sent, and
 * people sign out.
 */
const bringVersions = oneRunPerPerson("Quelby workflow versions", (session) =>
  guarded(beginRun(createLogger("Flow_sync"), session), fetchVersions),
);

/** Sends finished text actions, and exchanges shared reports with the server. Never fails. */
export const Flow_sync: () => Promise<void> = oneRunPerPerson(turns, async (session) => {
  const logger = createLogger("Flow_sync");
  if (!(await isOnlineForSync())) return logger.log("skipping Flow_sync as offline");
  const run = beginRun(logger, session);
  for (const [message, step] of steps) {
    if (!run.session.isCurrent()) return;
    logger.log(message);
    await guarded(run, step);
  }
  if (!run.session.isCurrent()) return;
  logger.log("fetching missing workflow versions");
  void bringVersions();
  logger.log("success");
});

/** Brings every shared report up to date, both ways. Never fails. */
export function Flow_syncOngoingReports(logger: Logger): Promise<void> {
  return oneRunPerPerson(turns, (session) => guarded(beginRun(logger, session), syncOngoingReports))();
}

async function guarded(run: SyncRun, step: (run: SyncRun) => Promise<void>): Promise<void> {
  try {
    await step(run);
  } catch (error) {
    if (run.session.isCurrent()) run.logger.error(error);
  }
}
