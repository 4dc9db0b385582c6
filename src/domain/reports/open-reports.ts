import type { Logger } from "../../base/log/logger.ts";
import { flowReports } from "../../storage/main-db/main-db.ts";
import type { FullFlowReport } from "./report-records.ts";

/** Every open report that is no sub-task. One that cannot be loaded is reported, and hides no other. */
export async function Flow_getOpenReports(logger: Logger): Promise<FullFlowReport[]> {
  logger.log("fetching open reports");
  const open = await flowReports().where({ status: "open" }).toArray();
  const roots = open.filter(({ parentClientId }) => !parentClientId);
  if (roots.length === 0) return [];
  const { loadFullReports } = await import("./load-report.ts"); // much code, which the first screen mostly can spare
  const reports = await loadFullReports(logger, roots);
  logger.log("fetched open reports", { count: reports.length });
  return reports;
}
