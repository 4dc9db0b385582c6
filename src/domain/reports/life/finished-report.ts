/*
 * Converts a loaded report into the two shapes that its end requires: one for the device's own
 * post and list of finished work, the other for the legacy queue. Both take the end and the
 * progress from flowSummary, and neither touches storage. They differ when the completion date is
 * missing: the first falls back to the present, the second throws.
 */
import { Flow_toExhaustiveAnswers } from "../../../engine/exhaustive-answers.ts";
import type { CalendarEvent } from "../../../storage/rows/calendar-event.ts";
import type { LegacyReport } from "../../../storage/rows/legacy-report.ts";
import type { FinishedReport } from "../done-reports.ts";
import type { FullFlowReport } from "../report-records.ts";

/** What the report's post and its entry among the finished work are written from. */
export function toFinishedReport(report: FullFlowReport, location: number | undefined): FinishedReport {
  const { title, origin, procedure, workflow, startDate, scheduledInstance, flowSummary } = report;
  return {
    reportClientId: report.id,
    title,
    origin,
    locationId: location,
    procedure,
    workflow,
    startDate,
    // A colleague's late answer may have undone the end of a shared sub-task.
    endDate: flowSummary.completedDate ?? new Date(),
    scheduledInstance,
    teamDoneFor: report.teamDoneFor,
    stepsCompleted: flowSummary.steps.length,
    reportStatusId: report.reportStatusId,
    subjectUnitId: report.subjectUnitId,
    reportParentClientId: report.parentClientId,
    inProgress: false,
  };
}

/** The report as it is sent when nobody else takes part in it. */
export function toLegacyReport(
  report: FullFlowReport,
  location: number | undefined,
  event: CalendarEvent,
): LegacyReport & { event: CalendarEvent } {
  const { workflow, flowSummary, scheduledInstance, teamDoneFor } = report;
  const { completedDate, answers } = flowSummary;
  // The answer to the flow's root element stands for the completion of the report, and gives the
  // place where it was ended.
  const completion = answers[workflow.flow.id];
  // finaliseReport converts all reports before it hands over the first, so a failure here leaves
  // the queue as it was.
  if (!completedDate || !completion) throw new Error("The report lacks its completion");
  // No reportId is set here; handOver adds the earlier one when it replaces an entry. The last two
  // keys are left out when they have no value, but a teamDoneFor of 0 is kept.
  return {
    title: report.title,
    clientId: report.id,
    location,
    event,
    startDate: report.startDate.toISOString(),
    endDate: completedDate.toISOString(),
    coordinates: { lat: completion.latitude || 0, lon: completion.longitude || 0 },
    reportedActionList: { actionList: workflow.id, reportedActions: [] },
    uploaded: false,
    answers: Object.values(Flow_toExhaustiveAnswers(workflow.flow, flowSummary)),
    flowUnitIds: report.flowUnitIds,
    subjectUnitId: report.subjectUnitId,
    subjectUnitVersion: report.subjectUnitVersion,
    workflowVersion: workflow.numberOfVersions,
    parentClientId: report.parentClientId,
    ...(scheduledInstance && { scheduledInstance: scheduledInstance.id }),
    ...(teamDoneFor != null && { teamDoneFor }),
  };
}
