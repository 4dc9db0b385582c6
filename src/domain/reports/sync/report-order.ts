import type { FlowReport } from "../../../storage/rows/flow-report.ts";

type Started = Pick<FlowReport, "id" | "parentClientId">;

/** The same reports, each after the one that it was started from: clocks may have said otherwise. */
export function parentsFirst<Report extends Started>(reports: readonly Report[]): Report[] {
  const byId = new Map(reports.map((report) => [report.id, report]));
  const ordered = new Set<Report>();
  const add = (report: Report) => {
    const parent = byId.get(report.parentClientId ?? "");
    if (parent && !ordered.has(parent)) add(parent);
    ordered.add(report);
  };
  reports.forEach(add);
  return [...ordered];
}
