import type { Report } from "../records.ts";
import type { Workspace } from "../workspace.ts";

export const findReport = (workspace: Workspace, clientId?: string | null): Report | undefined =>
  workspace.tables.reports.find((report) => report.clientId === clientId);

const parentOf = (workspace: Workspace, { started }: Report): Report | undefined =>
  findReport(workspace, started?.parentClientId);

/** Whatever was started from a report, at any depth. */
export const subTasksOf = (workspace: Workspace, { clientId }: Report): Report[] =>
  workspace.tables.reports
    .all()
    .filter(({ started }) => started?.parentClientId === clientId)
    .flatMap((report) => [report, ...subTasksOf(workspace, report)]);

/** Whoever works on a report also works on the reports that were started from it. */
export function collaboratorsOf(workspace: Workspace, report: Report): number[] {
  const own = report.collaborators ?? [];
  const parent = parentOf(workspace, report);
  return parent ? [...new Set([...own, ...collaboratorsOf(workspace, parent)])] : own;
}

/** Once a report is done, nothing changes in it, nor in what was started from it. Until then its sub-tasks can change. */
export function isFinal(workspace: Workspace, report: Report): boolean {
  const parent = parentOf(workspace, report);
  return parent ? isFinal(workspace, parent) : report.state === "completed";
}
