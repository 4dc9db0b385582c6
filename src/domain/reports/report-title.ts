import { httpClient } from "../../api/service.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { I18N_slug } from "../../i18n/translate.ts";
import { doneReports } from "../../storage/main-db/main-db.ts";
import { WF_getWorkflow } from "../workflows/workflow-store.ts";

/** The title of a report by its server id. */
export async function Rpts_fetchTitle(
  report: number,
  { getReportTitle = httpClient.getReportTitle, readLocal = localTitle } = {},
): Promise<string | null> {
  try {
    const { title, workflowName } = await getReportTitle(report);
    return title ?? I18N_slug(workflowName);
  } catch {
    return readLocal(report); // offline, or refused: the device may know it
  }
}

async function localTitle(report: number): Promise<string | null> {
  const done = await doneReports()
    .filter((row) => row.report === report)
    .first();
  if (!done || done.title) return done?.title ?? null;
  const logger = createLogger("Rpts_fetchTitle");
  return (await WF_getWorkflow(logger, done.workflow, { includeDeleted: true }))?.name ?? null;
}
