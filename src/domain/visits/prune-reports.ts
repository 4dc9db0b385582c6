import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { Auth_getStatus } from "../../session/state.ts";
import {
  IDB_reportKeysReadAll,
  IDB_reportRead,
  IDB_reportsDelete,
} from "../../storage/legacy-db/repositories.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";

/** Without locations nothing shows the older reports: one that the server has may go. */
export async function pruneReports(): Promise<void> {
  if (!Cust_isSingleLocationMode() || Auth_getStatus() !== "complete") return;
  const logger = createLogger("pruneReports");
  // Its sending was cut off: by the report the next one knows that it is there.
  const openVisit = (await Rpts_openReportRead())?.clientId;
  const sent: number[] = [];
  for (const key of await IDB_reportKeysReadAll()) {
    const report = await IDB_reportRead(key);
    const extra = { reportClientId: report?.clientId, reportId: report?.onlineId };
    if (report?.uploaded && (!openVisit || report.clientId !== openVisit)) {
      logger.log("report can be deleted", extra);
      sent.push(key);
    } else {
      logger.log("not deleting report as has not uploaded", extra);
    }
  }
  await IDB_reportsDelete(logger, sent);
}
