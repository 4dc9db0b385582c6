import type { FlowAnswer } from "../engine/answer-model.ts";
import type { Without } from "../storage/rows/as-sent.ts";
import type { DoneReport } from "../storage/rows/done-report.ts";
import type { FlowReport, WorkflowReference } from "../storage/rows/flow-report.ts";
import type { NotificationRecord } from "../storage/rows/notification.ts";
import type { Procedure } from "../storage/rows/procedure.ts";
import type { ReportStatus } from "../storage/rows/report-status.ts";
import type { ScheduledInstance } from "../storage/rows/scheduled-instance.ts";
import type { Team } from "../storage/rows/team.ts";
import type { Unit } from "../storage/rows/unit.ts";
import type { Workflow } from "../storage/rows/workflow.ts";

/** What the customer's server answers, as far as the app reads it. Times arrive as dates. */

/** A row as the server sends it; the feature that stores it knows its fields. */
export type ServerRow = Record<string, any>;

/** How far an incremental download has come. */
export type Cursor = { lastSyncTime: Date; teams: readonly number[] };

export type UploadedParts = { eTags: string[]; uploadId: string; fileId: string };

export type ActionEdit = { dueDate?: unknown; description?: string; users?: unknown[]; teams?: unknown[] };

export type Coordinates = { lat: number; lon: number };

export type ActionConfirmation = {
  clientId: string;
  coordinates?: Coordinates | null;
  scheduledInstance: unknown;
  startDate: unknown;
  endDate: unknown;
  answers?: unknown[];
  teamDoneFor?: unknown;
};

/** A download that goes on from `syncTime` next time; a change of `teams` starts it afresh. */
type TeamSync<Rows> = Rows & { syncTime: Date; teams: number[] };

/** Work may name none of them; the device keeps -1 for that. */
type WorkReferences = { workflow?: number | null; procedure?: number | null; subjectUnitId?: number | null };

export type ServerInstance = Without<
  ScheduledInstance,
  keyof WorkReferences | "startDate" | "dueDate" | "origin"
> &
  WorkReferences & { startDate: Date; dueDate: Date; origin?: ScheduledInstance["origin"] };

export type ServerDoneReport = Without<
  DoneReport,
  "workflow" | "procedure" | "startDate" | "endDate" | "dueDate" | "isSyncing" | "actionsCompleated"
> &
  Pick<WorkReferences, "workflow" | "procedure"> & {
    startDate: Date;
    endDate: Date;
    dueDate: Date | null;
    actionsCompleted: number;
  };

export type ServerNotification = Without<NotificationRecord, "createdAt"> & { createdAt: Date };
export type ServerUnit = Without<Unit, "kind">;

export type TodoSync = TeamSync<{ scheduledInstances: ServerInstance[] }>;
export type DoneSync = TeamSync<{ doneReports: ServerDoneReport[] }>;
export type ProcedureSync = TeamSync<{ procedures: Procedure[] }>;
export type WorkflowSync = TeamSync<{ workflows: Workflow[] }>;

export type UnitSync = { units: ServerUnit[]; syncTime: Date };
export type NotificationSync = { notifications: ServerNotification[]; syncTime: Date };
export type TeamListSync = { teams: Without<Team, "isDeleted">[]; deletions: number[]; syncTime: Date };
export type ReportStatusSync = { reportStatuses: ReportStatus[]; syncTime: Date };

/** A shared report that starts on the server. */
export type OngoingReportStart = Pick<
  FlowReport,
  | "startDate"
  | "teamDoneFor"
  | "origin"
  | "flowUnitIds"
  | "reportStatusId"
  | "subjectUnitId"
  | "subjectUnitData"
  | "subjectUnitVersion"
  | "parentClientId"
  | "progenitorClientId"
  | "parentSubjectUnitId"
  | "coordinates"
  | "location"
> & {
  clientId: string;
  procedure: number;
  workflow: WorkflowReference | null;
  scheduledInstance: string | null;
  post: ServerRow;
  calendarEvent?: ServerRow;
};

/** A shared report as a colleague started it. */
export type OngoingReport = Omit<
  OngoingReportStart,
  "workflow" | "scheduledInstance" | "post" | "calendarEvent"
> & {
  id: number;
  workflow: WorkflowReference & { name: string };
  createdBy: number;
  /** The id of its post. */
  post: string;
  submittedDate: Date;
};

/** What happened to a shared report since the last time. */
export type OngoingReportChanges = {
  syncTime: Date;
  userCollaborators?: number[];
  /** "completed" and "cancelled" end the report; there are others. */
  state?: string;
  /** The id of its report status. */
  status?: number;
  answers?: FlowAnswer[];
};
