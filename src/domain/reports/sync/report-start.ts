/*
 * Builds what is sent to the server to start a report, from the stored report and its post.
 * Nothing is read or stored here: the caller loads both and sends the result. Linked objects
 * shrink to an id or a reference, and the other fields pass through as they are.
 */
import type { OngoingReportStart } from "../../../api/wire.ts";
import { toWorkflowVersionRef } from "../../../engine/workflow-refs.ts";
import type { CalendarEvent } from "../../../storage/rows/calendar-event.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import type { Post } from "../../../storage/rows/post.ts";
import { Post_reportPostToServer } from "../../posts/server-post.ts";

/** What the server has to know of a report that starts there. */
export function toReportStart(report: FlowReport, post: Post): OngoingReportStart {
  const { id, procedure, workflow, scheduledInstance, coordinates, calendarEvent } = report;
  // A report without a scheduled instance gives null there, not undefined. The coordinates must be
  // set, since reading lat from null would throw, whereas a missing calendar event is passed on as
  // it is.
  return {
    clientId: id,
    procedure: procedure.id,
    workflow: toWorkflowVersionRef(workflow) ?? null,
    scheduledInstance: scheduledInstance?.id ?? null,
    startDate: report.startDate,
    teamDoneFor: report.teamDoneFor,
    origin: report.origin,
    flowUnitIds: report.flowUnitIds,
    reportStatusId: report.reportStatusId,
    subjectUnitId: report.subjectUnitId,
    subjectUnitData: report.subjectUnitData,
    subjectUnitVersion: report.subjectUnitVersion,
    parentClientId: report.parentClientId,
    progenitorClientId: report.progenitorClientId,
    parentSubjectUnitId: report.parentSubjectUnitId,
    coordinates: { lat: coordinates.lat, lon: coordinates.lon },
    post: Post_reportPostToServer(post),
    calendarEvent: calendarEvent && toPlannedEvent(calendarEvent),
    location: report.location,
  };
}

/**
 * Fields are named one by one, so a column added to the stored event is not sent until it is added
 * here.
 */
function toPlannedEvent(event: CalendarEvent) {
  return {
    data: event.data,
    startDate: event.startDate,
    endDate: event.endDate,
    recurring: event.recurring,
    location: event.location,
    exceptions: event.exceptions,
    series: event.series,
    recurrencePattern: event.recurrencePattern,
    template: event.template,
    campaign: event.campaign,
  };
}
