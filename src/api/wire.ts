/** What the customer's server answers, as far as the app reads it. Times arrive as dates. */

/** A row as the server sends it; the feature that stores it knows its fields. */
export type ServerRow = Record<string, any>;

/** How far an incremental download has come. */
export type Cursor = { lastSyncTime: Date; teams: readonly number[] };

export type FileMeta = {
  fileId: string;
  fileName: string;
  fileSizeInBytes: number;
  extension: string;
  fetchUrl: string;
};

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

export type OngoingReport = { report: ServerRow; scheduledInstance: ServerRow | null };

export type OngoingReportChanges = {
  syncTime: Date;
  userCollaborators: ServerRow[];
  state: ServerRow;
  status: string;
  answers: ServerRow[];
};
