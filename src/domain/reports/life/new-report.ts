/*
 * Builds the records for the start of a report and leaves storing them to the caller. newReport
 * combines the caller's choices with the signed-in person, their office and the current
 * coordinates. newReportPost then derives the post from that report, so that both carry the same
 * postId and report id.
 */
import { type CandidateUnit, Flow_flowUnitIds } from "../../../engine/candidate-units.ts";
import { I18N_slugRecord } from "../../../i18n/translate.ts";
import { User_get } from "../../../session/user.ts";
import { selectCoordinates, store } from "../../../storage/legacy-state/state-store.ts";
import type { FlowReport, ReportedInstance } from "../../../storage/rows/flow-report.ts";
import type { Procedure } from "../../../storage/rows/procedure.ts";
import type { ScheduledInstance } from "../../../storage/rows/scheduled-instance.ts";
import type { Unit } from "../../../storage/rows/unit.ts";
import { Cale_newEvent } from "../../planner/calendar-events.ts";
import type { ReportPostInput } from "../../posts/report-post.ts";
import { Post_newPostId } from "../../posts/server-post.ts";
import type { SyncFlowWorkflow } from "../../workflows/flow-workflow.ts";

/** An instance as the to-do shows it. */
export type StartedInstance = ReportedInstance & Pick<ScheduledInstance, "origin">;

/**
 * What the report is linked to. For a sub-task, parentClientId names the report it was started
 * from and progenitorClientId the one at the top of the tree; at the top itself both are null.
 * descendantsOf finds a tree by these two.
 */
export type ReportOptions = {
  scheduledInstance?: StartedInstance | null;
  teamDoneFor?: number | null;
  subjectUnitId?: number | null;
  previousReport?: string | null;
  parentClientId?: string | null;
  progenitorClientId?: string | null;
  parentSubjectUnitId?: number | null;
};

/**
 * The caller chooses id and startDate. subjectUnit may be null although options.subjectUnitId is
 * set, namely when the unit has not reached the device.
 */
type Start = {
  id: string;
  procedure: Procedure;
  workflow: SyncFlowWorkflow;
  reportStatusId: number;
  candidates: CandidateUnit[];
  subjectUnit: Unit | null;
  isShared: boolean;
  startDate: Date;
  options: ReportOptions;
};

/** A report that the signed-in person starts, before it is stored. */
export function newReport(start: Start): FlowReport {
  const { id, procedure, workflow, subjectUnit, startDate, options } = start;
  const { scheduledInstance } = options;
  // Neither the person nor the office is checked, so call this only while somebody with an office
  // is signed in.
  const { id: userId, office } = User_get()!;
  const location = office!;
  // Shared or not, a report begins as pendingUpload; what sets them apart is collaborators, which
  // is null for a report of one person and otherwise lists the starter as the first to have
  // accepted. lastSyncTime begins at the epoch, earlier than any real sync. Of the workflow only
  // id and version are kept, so the flow has to be looked up again on loading.
  return {
    id,
    status: "open",
    procedure: I18N_slugRecord(procedure),
    workflow: { id: workflow.id, version: workflow.numberOfVersions },
    title: null,
    scheduledInstance: scheduledInstance ? toReported(scheduledInstance) : null,
    startDate,
    createdBy: userId,
    teamDoneFor: options.teamDoneFor ?? null,
    origin: scheduledInstance?.origin?.report,
    postId: Post_newPostId(),
    flowUnitIds: Flow_flowUnitIds(start.candidates, workflow.flow),
    reportStatusId: start.reportStatusId,
    subjectUnitId: options.subjectUnitId ?? null,
    subjectUnitData: subjectUnit?.data,
    subjectUnitVersion: subjectUnit?.version,
    previousReport: options.previousReport ?? null,
    parentClientId: options.parentClientId ?? null,
    parentSubjectUnitId: options.parentSubjectUnitId ?? null,
    progenitorClientId: options.progenitorClientId ?? null,
    uploadState: "pendingUpload",
    collaborators: start.isShared ? { invited: [], accepted: [userId] } : null,
    lastSyncTime: new Date(0),
    coordinates: selectCoordinates(store.getState()),
    location,
    calendarEvent: Cale_newEvent(startDate, location, workflow.id, procedure.id),
  };
}

/**
 * Copies the named fields only. The origin is left out, as newReport keeps the part it needs in
 * the report's own origin.
 */
function toReported({ id, dueDate, description, teams, showOverdue }: StartedInstance): ReportedInstance {
  return { id, dueDate, description, teams, showOverdue };
}

/**
 * The workflow is passed separately because the report holds just its id and version. Zero steps
 * and inProgress hold until the report ends, when finaliseReport sets both anew.
 */
export function newReportPost(report: FlowReport, workflow: SyncFlowWorkflow): ReportPostInput {
  const { id, postId, location, procedure, startDate, reportStatusId, subjectUnitId, parentClientId } =
    report;
  return {
    postId,
    reportClientId: id,
    locationId: location,
    procedure,
    workflow,
    startDate,
    stepsCompleted: 0,
    reportStatusId,
    subjectUnitId,
    reportParentClientId: parentClientId,
    inProgress: true,
  };
}
