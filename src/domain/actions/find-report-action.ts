import type { Logger } from "../../base/log/logger.ts";
import { type ReportAction, Rpts_fetchReportView, type ServerReport } from "../reports/server-report.ts";

type Address = { reportId?: string; scheduledInstanceId?: string };

/** The action at that address, and the report from which it was raised. Null when the server lists it no more. */
export async function findReportAction(
  logger: Logger,
  address: Address,
  { fetchReport = Rpts_fetchReportView } = {},
): Promise<{ report: ServerReport; action: ReportAction } | null> {
  const reportId = Number.parseInt(address.reportId!, 10);
  const { scheduledInstanceId } = address;
  const report = await fetchReport(reportId);
  const action = report?.actions?.find(({ actionId }) => String(actionId) === scheduledInstanceId);
  if (report && action) return { report, action };
  logger.warn("Action does not exist", { scheduledInstanceId, reportId });
  return null;
}

/** Null also when somebody has completed it: what is done is neither changed nor deleted. */
export async function findOpenAction(
  ...args: Parameters<typeof findReportAction>
): Promise<ReportAction | null> {
  const found = await findReportAction(...args);
  return found && found.action.reports.length === 0 ? found.action : null;
}
