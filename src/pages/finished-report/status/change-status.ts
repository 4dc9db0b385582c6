import { ErrorMessages } from "../../../api/error-messages.ts";
import { isOnline } from "../../../api/is-online.ts";
import { err } from "../../../base/log/crash-report.ts";
import { Util_errorMessage } from "../../../base/util/errors.ts";
import { Rpts_editReportStatus } from "../../../domain/reports/server-report.ts";

/** Why a report keeps its status. With `requestedStatusId` another try can help. */
export type StatusChangeError =
  | { type: "offline" | "report-not-uploaded"; requestedStatusId: number }
  | { type: "status-deleted" | "report-deleted" | "unknown" };

export type StatusChange = {
  requestedStatusId: number;
  reportWorkflowId: number;
  /** The server's id of the report; none while it does not have the report. */
  getReportOnlineId: () => number | null | undefined;
};

/** Gives null once the server has taken the status. */
export async function changeReportStatus(
  { requestedStatusId, reportWorkflowId, getReportOnlineId }: StatusChange,
  { online = isOnline, editReportStatus = Rpts_editReportStatus, report = err } = {},
): Promise<StatusChangeError | null> {
  try {
    if (!(await online())) return { type: "offline", requestedStatusId };
    const reportId = getReportOnlineId();
    if (reportId == null) return { type: "report-not-uploaded", requestedStatusId };
    await editReportStatus(reportId, requestedStatusId);
    return null;
  } catch (error) {
    const message = Util_errorMessage(error);
    if (message === ErrorMessages.doesNotExist("report")) return { type: "report-deleted" };
    if (message === ErrorMessages.doesNotExist("report status")) return { type: "status-deleted" };
    report(error, { extra: { reportStatusId: requestedStatusId, reportWorkflowId } });
    return { type: "unknown" };
  }
}
