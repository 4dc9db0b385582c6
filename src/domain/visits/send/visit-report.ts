/*
 * Builds the report row from data that the caller has already read; nothing is read or stored
 * here. Results of steps are translated one by one, with the stored files deciding which pictures
 * are named, while the answers are put in order by means of the steps and the forms. Empty results
 * and answers that cannot be ordered are told through the same reporter, and the report is built
 * all the same.
 */
import { err } from "../../../base/log/crash-report.ts";
import type { Form } from "../../../storage/rows/form.ts";
import type { LegacyReport } from "../../../storage/rows/legacy-report.ts";
import type { OpenReport } from "../../../storage/rows/open-report.ts";
import type { FileRecord } from "../../../storage/rows/photo.ts";
import type { TaskReport } from "../../../storage/rows/visit-results.ts";
import { inReportOrder } from "./answer-order.ts";
import { reportResults } from "./report-results.ts";

type Position = { lat?: number | null; lon?: number | null };

export type VisitData = {
  visit: OpenReport;
  /** One for each step that has a result, in the order of the steps. */
  taskReports: readonly TaskReport[];
  /**
   * Needed for the order of the questions when the answers are sorted.
   */
  forms: readonly Form[];
  files: readonly FileRecord[];
  /**
   * Null leaves the field out of the report.
   */
  status: number | null;
  /** Where the device is now. */
  position: Position;
};

/** The finished visit as it waits for the sync. */
export function visitReport(data: VisitData, endDate: Date, { report = err } = {}): LegacyReport {
  const { visit, taskReports, forms, files, status, position } = data;
  const { workflow } = visit;
  const stored = new Set(files.map(({ fileId }) => fileId));
  // The keys are dropped, but their order is kept: it is what the answers fall back on when they
  // cannot be sorted.
  const answers = Object.values(visit.exhaustiveAnswers ?? {});
  const reportedActions = taskReports.flatMap((taskReport) => {
    // Telling does not stop the report. The step is left out below, because no results come back
    // for it and flatMap makes nothing of an empty list.
    if (!taskReport.report) report("Empty task report", { extra: { taskReport, ...data } });
    const results = reportResults(taskReport.report, (fileId) => stored.has(fileId));
    return results ? { action: taskReport.id, reportResults: results } : [];
  });
  return {
    clientId: visit.clientId,
    location: visit.location.id,
    scheduledInstance: visit.scheduledInstance,
    event: visit.calendarEvent ?? null,
    ...(status !== null && { status }),
    startDate: String(visit.startDate.value),
    endDate: endDate.toISOString(),
    coordinates: coordinates({ lat: visit.lat ?? position.lat, lon: visit.lon ?? position.lon }),
    reportedActionList: { actionList: workflow.id, reportedActions },
    uploaded: false,
    answers: inReportOrder(answers, workflow.activities, forms, { report }),
    teamDoneFor: visit.teamDoneFor,
    workflowVersion: workflow.numberOfVersions,
  };
}

/** Without a whole position there is none. */
const coordinates = ({ lat, lon }: Position) => (lat && lon ? { lat, lon } : { lat: 0, lon: 0 });
