import type { DateValue } from "../../base/util/date-value.ts";
import type { FlowSection } from "../../engine/model.ts";
import type { ActionType, CalendarEvent, Campaign, Location, Workflow } from "../legacy-db/records.ts";

export type { Workflow } from "../legacy-db/records.ts";

export type PostStatus =
  "synced" | "pendingSync" | "pendingReportUpload" | "pendingFileUpload" | "syncFailed";

/** A post of a unit's, location's or procedure's timeline. -1 stands for "none" in the target fields. */
export type Post = {
  id: string;
  unit: number | null;
  location: number | null;
  workflow: number;
  procedure: number;
  createdAt: Date;
  createdBy: number;
  lastModifiedAt: Date;
  lastModifiedBy: number;
  lastModifiedType: "created" | "updated" | "commented" | "deleted";
  serverSyncTime: Date | null;
  isDeleted: boolean;
  commentCount: number;
  contentType: "file" | "photo" | "report" | "text" | "video" | "reportReference";
  status: PostStatus;

  // "file", "photo", "video"
  mimeType?: string;
  title?: string;
  url?: string;
  thumbnail?: string;
  fileSizeInBytes?: number;
  processingStatus?: unknown;
  /** In place of the address while the file waits for its upload. */
  fileId?: string;

  // "text"
  text?: string;

  // "report", "reportReference"
  report?: number;
  reportClientId?: string;
  reportParentClientId?: string;
  reportTitle?: string;
  reportActivities?: number;
  reportWorkflowName?: string;
  reportWorkflowId?: number;
  reportStatus?: number | null;
  /** Device only: the report is still being filled in. */
  inProgress?: boolean;
};

export type Team = { id: number; name: string; isDeleted: boolean; [field: string]: any };

export type ReportStatus = {
  id: number;
  workflowId: number;
  name: string;
  isActive: boolean;
  isDefault: boolean;
  [field: string]: any;
};

/** A procedure as the server sends it. The campaign of the same id says what it offers. */
export type Procedure = {
  id: number;
  name: string;
  isAssigned?: boolean;
  isDeleted?: boolean;
  [field: string]: any;
};

export type Unit = {
  kind: "KnownUnit";
  id: number;
  type: number;
  name: string;
  data: { image?: string; [field: string]: any };
  version?: number;
  parents: number[];
  children: number[];
  isDeleted: boolean;
  [field: string]: any;
};

export type WorkflowReference = { id: number; version?: number };

/** A finished action as an old version of the app kept it. Nothing makes these any more. */
export type ConfirmedAction = { clientId: string; [field: string]: any };

export type FlowReportStatus = "open" | "completed" | "cancelled" | "unassigned";

export type FlowReportUploadState =
  "pendingUpload" | "pendingUploadAndFinalisation" | "pendingFinalisation" | "pendingCancel" | "uploaded";

export type FlowReport = {
  /** Made on the device. Answers, posts, done reports and uploads name the report by it. */
  id: string;
  serverId?: number;
  status: FlowReportStatus;
  procedure: Procedure;
  /** Reports from before workflows had versions hold the whole workflow. */
  workflow: WorkflowReference | Workflow;
  title: string | null;
  scheduledInstance: Pick<
    ScheduledInstance,
    "id" | "dueDate" | "description" | "teams" | "showOverdue"
  > | null;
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
  collaborators?: any;
  lastSyncTime: Date;
  coordinates: { lat: number | null; lon: number | null };
  location?: number;
  calendarEvent?: CalendarEvent;
  completedDate?: Date | null;
  cancelledDate?: Date;
  unassignedDate?: Date | null;
  doesNotNeedUpdates?: boolean;
};

/** A finished report in the to-do lists. Dates are milliseconds; -1 stands for "none" in ids. */
export type DoneReport = {
  clientId: string;
  report: number;
  title: string | null;
  origin?: number | null;
  author: number;
  workflow: number;
  procedure: number;
  status: unknown;
  commentCount: number;
  startDate: number;
  endDate: number;
  /** "ad-hoc" on a server row without an instance; null on such a row of the device. */
  scheduledInstance: string | null;
  dueDate: number | null;
  isSyncing: boolean;
  showOverdue: boolean | null;
  description: string | null;
  teamDoneFor: number | null;
  actionsCreated?: number;
  actionsCompleated?: number;
  subjectUnitId: number | null;
};

/** One due occurrence of a schedule or an action. Dates are milliseconds; -1 stands for "none" in ids. */
export type ScheduledInstance = {
  id: string;
  schedule: number;
  workflow: number;
  subjectUnitId: number;
  procedure: number;
  startDate: number;
  dueDate: number;
  isDeleted: boolean;
  lastModifiedAt?: unknown;
  occurrences?: number | null;
  frequency?: unknown;
  showOverdue: boolean;
  description: string;
  origin: { report: number; post?: string; [field: string]: any } | null;
  createdBy: number;
  oncePer: "oncePerTeam" | "onlyOnce" | "oncePerUser";
  teams: { id: number; name: string }[];
  users: any[];
};

/** The device's record of completing an action that has no workflow. */
export type FlowActionReport = {
  id: string;
  status: "open" | "completed";
  scheduledInstanceId: string;
  scheduledInstance: any;
  flow: FlowSection;
  startDate: Date;
  createdBy: number;
  coordinates: { lat: number | null; lon: number | null };
  completedDate?: Date;
  answers?: any[];
};

export type PointsAwardedEvent = { time: Date; pointIncrease: number };

export type NotificationRecord = {
  id: number | string;
  type: "post-event" | "post-comment";
  reason: string;
  /** Milliseconds since the epoch. */
  createdAt: number;
  readAt?: Date | null;
  comment?: { post: string; createdBy: number; [field: string]: any };
  event?: {
    post: string;
    user?: number;
    assignee?: number;
    fromName?: string;
    toName?: string;
    [field: string]: any;
  };
  [field: string]: any;
};

/** The server's description of a stored file. */
export type FileMeta = {
  fileId: string;
  fileName: string;
  fileSizeInBytes: number;
  extension: string;
  createdAt: Date;
  status: string;
  fetchUrl: string | null;
};

/** The one open visit of a location. */
export type OpenReport = {
  clientId: string;
  startDate: DateValue;
  actionTypes: ActionType[];
  calendarEvent?: CalendarEvent;
  location: Location;
  procedure?: Campaign;
  workflow: Workflow;
  scheduledInstance?: string;
  dueDate?: DateValue;
  teams?: { id: number; name: string }[] | null;
  showOverdue?: boolean;
  /** Null in a visit carried over from an old version, which turns off the merging of form answers. */
  exhaustiveAnswers: Record<string, any> | null;
  description?: string;
  teamDoneFor?: number | null;
  origin?: any;
  flowUnitIds: Record<string, number[]>;
  lat?: number | null;
  lon?: number | null;
};

/** Where to return in a flow report after opening a post. */
export type FlowContinuation = {
  continuationId: string;
  reportId: string;
  sectionId: string;
  scrollTop: number;
};
