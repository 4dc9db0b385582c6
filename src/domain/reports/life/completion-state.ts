import type { FlowReport, FlowReportUploadState } from "../../../storage/rows/flow-report.ts";

type Completion = Pick<FlowReport, "status" | "collaborators" | "uploadState">;

/**
 * The upload state of a report whose status, or whose waiting answers, have just changed: the server is asked to
 * finalise a completed shared report as soon as none of its answers waits, and not before; one that was opened again
 * no longer waits for that. Decide it in the transaction that writes the change.
 */
export function uploadStateOnceAnswered(
  { status, collaborators, uploadState }: Completion,
  hasPendingAnswers: boolean,
): FlowReportUploadState {
  if (!collaborators || hasPendingAnswers) return uploadState;
  if (status !== "completed") return uploadState === "pendingFinalisation" ? "uploaded" : uploadState;
  switch (uploadState) {
    case "pendingUpload":
    case "pendingUploadAndFinalisation":
      return "pendingUploadAndFinalisation";
    case "pendingCancel":
      return "pendingCancel";
    default:
      return "pendingFinalisation";
  }
}
