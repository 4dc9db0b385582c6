/*
 * Turns a report from the server into the two rows that the device keeps for it, the report and
 * its post. Both functions only map values and store nothing; the caller writes the two rows
 * together. The report starts out open and with nothing to send, while its post is already marked
 * as synced.
 */
import type { OngoingReport } from "../../../api/wire.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import type { FlowReport, ReportedInstance } from "../../../storage/rows/flow-report.ts";
import type { Post } from "../../../storage/rows/post.ts";
import type { Procedure } from "../../../storage/rows/procedure.ts";

/** A colleague's report as this device keeps it. Its answers come later, with its changes. */
export function downloadedReport(
  report: OngoingReport,
  scheduledInstance: ReportedInstance | null,
  procedure: Procedure | undefined,
  userId: number,
): FlowReport {
  const { id, version } = report.workflow;
  // The sync time of 1970 makes the first request for changes reach back to the beginning, so that
  // answers given before the download come too. A later time here would lose them. The title stays
  // null because no answers are there yet to give one.
  return {
    id: report.clientId,
    serverId: report.id,
    status: "open",
    procedure: procedure ?? unknownProcedure(report.procedure),
    workflow: { id, version },
    title: null,
    scheduledInstance,
    startDate: report.startDate,
    createdBy: report.createdBy,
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
    uploadState: "uploaded",
    collaborators: { invited: [], accepted: [report.createdBy, userId] },
    lastSyncTime: new Date(0),
    coordinates: report.coordinates,
  };
}

/**
 * Keeps the server's id, so the report still points to the right procedure, and is marked as
 * deleted because the device has no such row.
 */
const unknownProcedure = (id: number): Procedure => ({
  id,
  name: I18N_pickCurrent({ enGB: "Unknown procedure" }),
  isDeleted: true,
  isAssigned: true,
  description: "",
});

/** The server sends a report's post only when the report is done. */
export function downloadedPost(report: OngoingReport): Post {
  const { workflow, startDate, createdBy } = report;
  // The start date serves as both creation and last change. For a report without a parent,
  // reportParentClientId is left out altogether instead of being stored as null.
  return {
    id: report.post,
    unit: report.subjectUnitId,
    location: report.location ?? null,
    workflow: workflow.id,
    procedure: report.procedure,
    createdAt: startDate,
    createdBy,
    lastModifiedAt: startDate,
    lastModifiedBy: createdBy,
    lastModifiedType: "created",
    serverSyncTime: report.submittedDate,
    isDeleted: false,
    commentCount: 0,
    contentType: "report",
    status: "synced",
    report: report.id,
    reportClientId: report.clientId,
    ...(report.parentClientId && { reportParentClientId: report.parentClientId }),
    reportActivities: 0,
    reportWorkflowName: workflow.name,
    reportWorkflowId: workflow.id,
    reportStatus: report.reportStatusId,
    inProgress: true,
  };
}
