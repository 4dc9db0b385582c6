import type { OngoingReportChanges } from "../../../api/wire.ts";
import type { FlowReport, FlowReportStatus } from "../../../storage/rows/flow-report.ts";

type Circumstances = {
  userId: number;
  now: Date;
  hasPendingAnswers: boolean;
  /** Somebody has answered in the completed sub-task. */
  isTakenUpAgain: boolean;
  /** The server can still be asked to end the completed sub-task. */
  canEndAgain: boolean;
};

/** The report as it stands after what the server tells of it. */
export function withServerChanges(
  report: FlowReport,
  changes: OngoingReportChanges,
  circumstances: Circumstances,
): FlowReport {
  const { syncTime, userCollaborators, status: reportStatusId } = changes;
  const { invited = [], accepted = [] } = report.collaborators ?? {};
  return {
    ...report,
    ...statusChange(report, serverStatus(changes, circumstances.userId), circumstances),
    lastSyncTime: syncTime,
    collaborators: { invited, accepted: userCollaborators ?? accepted },
    reportStatusId: reportStatusId ?? report.reportStatusId,
  };
}

function serverStatus(
  { state, userCollaborators }: OngoingReportChanges,
  userId: number,
): FlowReportStatus | null {
  if (state === "completed" || state === "cancelled") return state;
  if (!userCollaborators) return null;
  return userCollaborators.includes(userId) ? "open" : "unassigned";
}

/**
 * What ended on the device stays ended: the server hears of it, and refuses it if need be. Only a sub-task that the
 * server had known as completed opens again with a colleague's answer.
 */
function statusChange(
  { status: from, uploadState }: FlowReport,
  to: FlowReportStatus | null,
  { now, hasPendingAnswers, isTakenUpAgain, canEndAgain }: Circumstances,
): Partial<FlowReport> {
  if (from === "unassigned" && to === "open") return { status: to, unassignedDate: null };
  if (from === "completed" && to === "open" && uploadState === "uploaded" && !hasPendingAnswers) {
    if (isTakenUpAgain) return { status: to, completedDate: null };
    // An answer from before the end has come late, and has opened it there.
    if (canEndAgain) return { uploadState: "pendingFinalisation" };
  }
  if (from !== "open") return {};
  switch (to) {
    case "completed":
      // An answer of this moment may open the report again. The server decides when it gets it.
      return hasPendingAnswers ? {} : { status: to, completedDate: now };
    case "cancelled":
      return { status: to, cancelledDate: now };
    case "unassigned":
      return { status: to, unassignedDate: now };
    default:
      return {};
  }
}
