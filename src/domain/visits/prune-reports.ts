import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { IDB_reportsDelete, IDB_reportsReadAll } from "../../storage/legacy-db/repositories.ts";
import { DB_isWiped } from "../../storage/main-db/main-db.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import { oneRunAtATime } from "../../sync/one-run.ts";

/** Deletes the reports that the server has, where people work in a single location: no page shows them there. */
export const pruneReports = oneRunAtATime("pruneReports", async () => {
  if (!Cust_isSingleLocationMode() || Auth_getStatus() !== "complete" || DB_isWiped()) return;
  // If the sending of the open visit was cut off, the next try has to find its report: that one stays.
  const openVisit = (await Rpts_openReportRead())?.clientId;
  const sent = (await IDB_reportsReadAll()).filter(
    ({ uploaded, clientId }) => uploaded && (!openVisit || clientId !== openVisit),
  );
  await IDB_reportsDelete(
    createLogger("pruneReports"),
    sent.map(({ reportId }) => reportId!),
  );
});
