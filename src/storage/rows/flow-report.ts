import type { CalendarEvent } from "./calendar-event.ts";
import type { Procedure } from "./procedure.ts";
import type { ScheduledInstance } from "./scheduled-instance.ts";
import type { Workflow } from "./workflow.ts";

export type WorkflowReference = { id: number; version?: number };

export type FlowReportStatus = "open" | "completed" | "cancelled" | "unassigned";

export type FlowReportUploadState =
  "pendingUpload" | "pendingUploadAndFinalisation" | "pendingFinalisation" | "pendingCancel" | "uploaded";

/** The due occurrence that a report was started for. Unlike the stored one it holds a date. */
export type ReportedInstance = Pick<ScheduledInstance, "id" | "description" | "teams" | "showOverdue"> & {
  dueDate: Date;
};

/** People by their ids: those whose invitation the server does not know yet, and those who take part. */
export type Collaborators = { invited: number[]; accepted: number[] };

export type FlowReport = {
  /** Made on the device. Answers, posts, done reports and uploads name the report by it. */
  id: string;
  serverId?: number;
  status: FlowReportStatus;
  procedure: Procedure;
  /** Reports from before workflows had versions hold the whole workflow. */
  workflow: WorkflowReference | Workflow;
  title: string | null;
  scheduledInstance: ReportedInstance | null;
  startDate: Date;
  createdBy: number;
  teamDoneFor?: number | null;
  origin?: number;
  postId?: string;
  flowUnitIds: Record<string, number[]>;
  reportStatusId?: number;
  subjectUnitId: number | null;
  subjectUnitData?: Record<string, unknown>;
  subjectUnitVersion?: number;
  previousReport?: string | null;
  parentClientId: string | null;
  parentSubjectUnitId: number | null;
  progenitorClientId: string | null;
  uploadState: FlowReportUploadState;
  /** Of a report that several people may fill in. Null for one that its person finishes alone. */
  collaborators?: Collaborators | null;
  lastSyncTime: Date;
  coordinates: { lat: number | null; lon: number | null };
  location?: number;
  calendarEvent?: CalendarEvent;
  completedDate?: Date | null;
  cancelledDate?: Date;
  unassignedDate?: Date | null;
  doesNotNeedUpdates?: boolean;
};

/** Where to return in a flow report after opening a post. */
export type FlowContinuation = {
  continuationId: string;
  reportId: string;
  /** Absent for the root section. */
  sectionId?: string;
  scrollTop: number;
};
