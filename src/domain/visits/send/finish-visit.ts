/*
 * Turns the open visit into a stored report, and into the data with which the visit is then ended.
 * The first function brings the open report up to date, reads it, gathers what belongs to its
 * steps and stores the report built from that. What it gives back is enough for the second, which
 * reads nothing itself and so also serves a visit whose report was stored earlier.
 */
import type { Logger } from "../../../base/log/logger.ts";
import { Util_compact } from "../../../base/util/collections.ts";
import {
  IDB_filesReadAll,
  IDB_formsReadAll,
  IDB_taskReportsReadAll,
} from "../../../storage/legacy-db/repositories.ts";
import { selectCoordinates, store } from "../../../storage/legacy-state/state-store.ts";
import { Rpts_openReportRead } from "../../../storage/main-db/open-report.ts";
import type { OpenReport } from "../../../storage/rows/open-report.ts";
import type { FinishedReport } from "../../reports/done-reports.ts";
import { Acti_copyFlowAnswersToOpenReport } from "../copy-flow-answers.ts";
import { Rpts_reportStatusLatest } from "../report-statuses.ts";
import { storeReport } from "./store-report.ts";
import { visitReport } from "./visit-report.ts";

export type FinishedVisit = { visit: OpenReport; endDate: Date; stepsCompleted: number };

/** Until this is done nothing has happened: the person can finish the visit again. */
export async function storeFinishedVisit(logger: Logger): Promise<FinishedVisit> {
  // Has to come before the read below: the report is built from the visit as it is read there, and
  // answers copied later would be missing from it.
  await Acti_copyFlowAnswersToOpenReport(logger);
  const visit = await Rpts_openReportRead();
  if (!visit) throw new Error("There is no open visit to send");
  const { activities } = visit.workflow;
  const steps = activities.map(({ id }) => id);
  const [results, forms, files, status] = await Promise.all([
    IDB_taskReportsReadAll(),
    IDB_formsReadAll(),
    IDB_filesReadAll(),
    Rpts_reportStatusLatest(steps),
  ]);
  // The order is that of the steps, not of the stored rows, and a step without a result drops out.
  // With steps 101, 102, 103 and results stored for 103 and 101, this gives 101, 103, and
  // stepsCompleted is 2.
  const taskReports = Util_compact(steps.map((step) => results.find(({ id }) => id === step)));
  const position = selectCoordinates(store.getState());
  // Taken once, so that the stored report and the returned visit end at the same moment.
  const endDate = new Date();
  if (!visit.calendarEvent) {
    logger.warn("Event missing when creating report structure", { reportClientId: visit.clientId });
  }
  const report = visitReport({ visit, taskReports, forms, files, status, position }, endDate);
  // Awaited before anything is returned: if storing fails, the caller gets the error and no
  // finished visit to go on with.
  await storeReport(report, Util_compact(activities.map(({ note }) => note)));
  return { visit, endDate, stepsCompleted: taskReports.length };
}

/** What the report's post and its entry among the finished work are written from. */
export function finishedReportOfVisit({ visit, endDate, stepsCompleted }: FinishedVisit): FinishedReport {
  const { dueDate, showOverdue, description } = visit;
  return {
    reportClientId: visit.clientId,
    origin: visit.origin,
    locationId: visit.location.id,
    procedure: visit.procedure,
    workflow: visit.workflow,
    startDate: new Date(visit.startDate.value),
    endDate,
    scheduledInstance: visit.scheduledInstance
      ? { id: visit.scheduledInstance, dueDate: dueDate && new Date(dueDate.value), showOverdue, description }
      : null,
    teamDoneFor: visit.teamDoneFor,
    stepsCompleted,
    inProgress: false,
  };
}
