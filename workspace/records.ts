import type { OngoingReportStart } from "../src/api/wire.ts";
import type { User } from "../src/base/store/session-records.ts";
import type { SyncData } from "../src/domain/account/sync/save/sync-data.ts";
import type { FlowAnswer } from "../src/engine/answer-model.ts";
import type { FlowSection } from "../src/engine/model.ts";
import type { Without } from "../src/storage/rows/as-sent.ts";
import type { ProcessFlow as ProcessFlowRow } from "../src/storage/rows/process-flow.ts";
import type { Sent } from "./sent.ts";

/** Moments are ISO texts, as they travel. */
type Moment = string;

/** A row of one of the lists that visits need: it is kept and sent as the app reads it. */
export type Synced<List extends Exclude<keyof SyncData, "language">> = Sent<Required<SyncData>[List][number]>;
export type ProcessFlow = Sent<ProcessFlowRow>;
/** What it lacks is filled in when it is sent. */
export type Unit = { id: number; type: number; name: string; [field: string]: any };

/** Whoever can sign in. The app never sees the fields beyond `User`. */
export type Person = User & {
  id: number;
  email: string;
  name: string;
  password?: string;
  /** The locations that the person looks after. */
  locations?: number[];
};

export type Preference = { type: string; data: unknown };

export type Team = { id: number; name: string };

/** What the to-do calls a procedure and the planner a campaign. */
export type Procedure = {
  id: number;
  name: string;
  description?: string;
  activityTemplates: number[];
  /** Only these teams are assigned; without the list, everybody is. */
  teams?: number[];
  [field: string]: any;
};

export type Workflow = {
  id: number;
  name: string;
  type: "guide" | "task" | "training";
  numberOfVersions: number;
  flow?: FlowSection;
  activities?: { id: number; position: number; dependencies: number[] }[];
  [field: string]: any;
};

export type ReportStatus = {
  id: number;
  workflowId: number;
  name: string;
  isActive: boolean;
  isDefault: boolean;
};

export type Post = {
  id: string;
  unit?: number;
  location?: number | null;
  workflow?: number;
  procedure?: number;
  createdAt: Moment;
  createdBy: number;
  lastModifiedAt: Moment;
  lastModifiedBy: number;
  lastModifiedType: "created" | "updated" | "commented" | "deleted";
  isDeleted: boolean;
  contentType: "file" | "photo" | "report" | "text" | "video" | "reportReference";
  [contentField: string]: any;
};

export type Comment = {
  id: string;
  post: string;
  text: any;
  createdAt: Moment;
  createdBy: number;
  lastModifiedAt: Moment;
  lastModifiedBy: number;
  isDeleted: boolean;
};

export type PostEvent = {
  id: number;
  post: string;
  type:
    | "actionCompleted"
    | "actionCreated"
    | "actionDeleted"
    | "actionEdited"
    | "reportEdited"
    | "reportStatusChanged";
  user: number;
  at: Moment;
  assignee?: number;
  teamAssignee?: number;
  fromName?: string;
  toName?: string;
  actionInstance?: string;
};

export type Notification = {
  id: number;
  /** Whom it tells. */
  person: number;
  reason: string;
  createdAt: Moment;
  readAt: Moment | null;
  comment?: string;
  event?: number;
};

/** One due occurrence of scheduled work, or an action raised from a report. */
export type ScheduledInstance = {
  id: string;
  schedule: number;
  workflow?: number;
  procedure?: number;
  subjectUnitId?: number;
  startDate: Moment;
  dueDate: Moment;
  occurrences?: number;
  frequency?: string;
  showOverdue: boolean;
  description: string;
  origin?: { report: number; post?: string };
  isDeleted?: boolean;
  createdBy: number;
  lastModifiedAt?: Moment;
  oncePer: "oncePerTeam" | "onlyOnce" | "oncePerUser";
  teams: number[];
  users: number[];
  /** People and teams that no longer have it: their devices must learn that it is gone. */
  formerTeams?: number[];
  formerUsers?: number[];
};

/** A report of any kind, from its start on the server to its end. */
export type Report = {
  id: number;
  clientId: string;
  state: "open" | "completed" | "cancelled";
  author: number;
  startDate: Moment;
  endDate?: Moment;
  title?: string;
  workflow?: number;
  workflowVersion?: number;
  procedure?: number;
  status?: number;
  location?: number;
  subjectUnitId?: number;
  scheduledInstance?: string;
  teamDoneFor?: number;
  origin?: number;
  /** The calendar event of a visit. */
  event?: number;
  /** The report's entry on a timeline. */
  post?: string;
  /** Labelled answers, as the report viewer shows them. */
  answers: any[] | null;
  /** Shared reports only: what the person who started it sent, and who works on it. */
  started?: Partial<Sent<OngoingReportStart>>;
  collaborators?: number[];
};

/** An answer of a shared report, as it was streamed. */
export type StreamedAnswer = Without<Sent<FlowAnswer>, "value"> & { value: any };

export type FileRecord = {
  fileId: string;
  fileName: string;
  extension: string;
  mimeType?: string;
  fileSizeInBytes: number;
  createdAt: Moment;
  status: "started" | "processing" | "complete";
  /** The content of a drawn picture or a small text, in place of uploaded bytes. */
  text?: string;
  /** The name of a file of the demo data, likewise. */
  demoFile?: string;
};

export type Location = {
  id: number;
  name: string;
  /** Latitude and longitude. */
  xCoord: number;
  yCoord: number;
  [field: string]: any;
};

export type CalendarEvent = {
  id: number;
  author: number;
  startDate: Moment;
  endDate: Moment;
  location: number;
  campaign?: number;
  template: number;
  complete: boolean;
  [field: string]: any;
};

export type TimelineEvent = {
  id: number;
  location: number;
  date: Moment;
  type: "text" | "report" | "smartdata";
  item: any;
  author?: { name: string };
};

export type SmartDataTarget = { target: "units" | "locations"; id: number };
export type SmartData = {
  id: number;
  type: string;
  key: string;
  value: any;
  source: string;
  date: Moment;
  targets: SmartDataTarget[][];
};
