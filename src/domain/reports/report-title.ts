/*
 * Finds a report's title, preferring the server's answer but waiting for it only briefly. After
 * the wait or a failure the device's own rows are asked, and the request still running is the last
 * resort.
 */
import { httpClient } from "../../api/service.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { Util_withTimeout } from "../../base/util/async.ts";
import { I18N_slug } from "../../i18n/translate.ts";
import { doneReports } from "../../storage/main-db/main-db.ts";
import { WF_getWorkflow } from "../workflows/workflow-store.ts";

const collaborators = {
  getReportTitle: httpClient.getReportTitle,
  readLocal: localTitle,
  /** In milliseconds. After it, a title that the device knows does. */
  longestWait: 500,
};

/** The title of a report by its server id. */
export async function Rpts_fetchTitle(
  report: number,
  deps: Partial<typeof collaborators> = {},
): Promise<string | null> {
  const { getReportTitle, readLocal, longestWait } = { ...collaborators, ...deps };
  // Kept outside the timeout, so the fallback can go on waiting for this request without sending
  // another.
  const answer = getReportTitle(report).then(({ title, workflowName }) => title ?? I18N_slug(workflowName));
  try {
    return await Util_withTimeout(longestWait, () => answer);
  } catch {
    // If the request itself has failed and nothing is known locally, the result is null instead of
    // an error.
    return (await readLocal(report)) ?? answer.catch(() => null);
  }
}

async function localTitle(report: number): Promise<string | null> {
  const done = await doneReports()
    .filter((row) => row.report === report)
    .first();
  // No row gives null, and a stored title wins. A row without one goes on to its workflow's name,
  // even if that workflow is deleted.
  if (!done || done.title) return done?.title ?? null;
  const logger = createLogger("Rpts_fetchTitle");
  return (await WF_getWorkflow(logger, done.workflow, { includeDeleted: true }))?.name ?? null;
}
