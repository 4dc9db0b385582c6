import type { FlowReport } from "../../../storage/rows/flow-report.ts";

/**
 * The reports that ended before the limit, and that nobody needs any more. Sub-tasks stay as long as the report that
 * they belong to, since that shows and counts them.
 */
export function obsoleteReports(
  reports: readonly FlowReport[],
  /** The reports with answers that the server lacks. */
  unsent: ReadonlySet<string>,
  limit: Date,
): string[] {
  const isBefore = (date: Date | null | undefined) => date != null && date < limit;
  const hasEnded = ({ status, completedDate, cancelledDate, unassignedDate }: FlowReport) =>
    status !== "open" && [completedDate, cancelledDate, unassignedDate].some(isBefore);

  /** A report that is not shared needs no check: when it was done, it was handed over to another queue. */
  const isSent = ({ id, status, uploadState, collaborators }: FlowReport) => {
    if (!collaborators) return true;
    return status === "completed"
      ? uploadState === "uploaded" && !unsent.has(id)
      : uploadState !== "pendingCancel";
  };

  const known = new Set(reports.map(({ id }) => id));
  const roots = reports.filter(({ progenitorClientId }) => !progenitorClientId);
  const obsoleteRoots = new Set(roots.filter((root) => hasEnded(root) && isSent(root)).map(({ id }) => id));
  const isObsolete = (report: FlowReport) => {
    const root = report.progenitorClientId;
    if (!root) return obsoleteRoots.has(report.id);
    if (!obsoleteRoots.has(root)) return !known.has(root) && hasEnded(report) && isSent(report);
    // An open sub-task that the server has is kept as long as the server may still tell of it.
    const isForgotten = report.doesNotNeedUpdates || report.serverId === undefined;
    return report.status === "open" ? isForgotten : isSent(report);
  };
  return reports.filter(isObsolete).map(({ id }) => id);
}
