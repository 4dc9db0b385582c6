import type { FlowAnswer } from "../engine/answer-model.ts";
import type { FlowReport, WorkflowReference } from "../storage/rows/flow-report.ts";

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

export type TodoSync = TeamSync<{ scheduledInstances: ServerRow[] }>;
export type DoneSync = TeamSync<{ doneReports: ServerRow[] }>;
export type ProcedureSync = TeamSync<{ procedures: ServerRow[] }>;
export type WorkflowSync = TeamSync<{ workflows: ServerRow[] }>;

export type UnitSync = { units: ServerRow[]; syncTime: Date };
export type NotificationSync = { notifications: ServerRow[]; syncTime: Date };
export type TeamListSync = { teams: ServerRow[]; deletions: number[]; syncTime: Date };
export type ReportStatusSync = { reportStatuses: ServerRow[]; syncTime: Date };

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
