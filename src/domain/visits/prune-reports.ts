import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { IDB_reportsDelete, IDB_reportsReadAll } from "../../storage/legacy-db/repositories.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import { oneRunAtATime } from "../../sync/one-run.ts";

/** Without locations nothing shows the older reports: one that the server has may go. */
export const pruneReports = oneRunAtATime("pruneReports", async () => {
  if (!Cust_isSingleLocationMode() || Auth_getStatus() !== "complete") return;
  // Its sending was cut off: by the report the next one knows that it is there.
  const openVisit = (await Rpts_openReportRead())?.clientId;
  const sent = (await IDB_reportsReadAll()).filter(
    ({ uploaded, clientId }) => uploaded && (!openVisit || clientId !== openVisit),
  );
  await IDB_reportsDelete(
    createLogger("pruneReports"),
    sent.map(({ reportId }) => reportId!),
  );
});
