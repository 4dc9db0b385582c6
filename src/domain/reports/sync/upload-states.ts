import type { FlowReport, FlowReportUploadState } from "../../../storage/rows/flow-report.ts";

type States = Pick<FlowReport, "status" | "uploadState">;

/** Whether the server does not know the report yet. One that was cancelled before will never reach it. */
function isNotStarted({ uploadState }: States): boolean {
  return uploadState === "pendingUpload" || uploadState === "pendingUploadAndFinalisation";
}

/** Whether the server may have news of the report. */
export function isFollowed(report: States & Pick<FlowReport, "doesNotNeedUpdates">): boolean {
  return !report.doesNotNeedUpdates && !isNotStarted(report);
}

export function isToBeStarted(report: States & Pick<FlowReport, "collaborators">): boolean {
  return !!report.collaborators && report.status !== "cancelled" && isNotStarted(report);
}

/** The state of a report that the server has just started, whatever happened on the device meanwhile. */
export function onceStarted(uploadState: FlowReportUploadState): FlowReportUploadState {
  if (uploadState === "pendingUpload") return "uploaded";
  if (uploadState === "pendingUploadAndFinalisation") return "pendingFinalisation";
  return uploadState;
}

export function isToBeFinalised({ status, uploadState }: States): boolean {
  return status === "completed" && uploadState === "pendingFinalisation";
}

/** A report that was cancelled meanwhile still has to say so. */
export function onceFinalised(uploadState: FlowReportUploadState): FlowReportUploadState {
  return uploadState === "pendingFinalisation" ? "uploaded" : uploadState;
}

/** Whether the server still has to hear of the report. `hasPendingAnswers` tells of its answers. */
export function isUnsent({ status, uploadState }: States, hasPendingAnswers: boolean): boolean {
  if (uploadState === "pendingCancel") return true;
  if (status === "cancelled" || status === "unassigned") return false;
  return uploadState !== "uploaded" || hasPendingAnswers;
}
