import type { Customer } from "../../base/store/session-records.ts";
import type { FlowAnswer } from "../../engine/answer-model.ts";
import type { CalendarEvent, LocationTimeline, SmartDataItem } from "../legacy-db/records.ts";
import type { ConfirmedAction, FlowActionReport, FlowReport, OpenReport, Post } from "../main-db/records.ts";
import type { PhotoRecord } from "./upload-records.ts";

/** One piece of a file's content. */
export type FileChunk = { data: ArrayBuffer };

export type CachedImage = { data: Blob };

export type InactivitySettings = { on: boolean; timeInMins: number };
export type PrivacyPolicySettings = { skipPrompt: boolean };
export type DeviceSettings = {
  inactivitySettings: InactivitySettings;
  privacyPolicySettings: PrivacyPolicySettings;
  /** A page of the sign-on server was opened, and has not sent the person back yet. */
  awaitsLogin: boolean;
  awaitsPasswordChange: boolean;
  /** The server of each customer whose people signed in here, by the customer's id. */
  customerServers: Record<number, string>;
  /** Null after a sign-out, until the end of the next login. */
  signedIn: { userId: number; customer: Customer } | null;
  /** Copies of work whose originals are still in use; null when there are none. */
  unconfirmedCopies: UnconfirmedCopies | null;
};

export type UnconfirmedCopies = {
  owner: { userId: number; customerId: number };
  /** Keys in the tables of these names. */
  deviceInProgressData: number[];
  deviceCompletedData: number[];
};

type Kept<Type extends string, Value> = { type: Type; value: Value };

/** Work in progress that waits for the next sign-in of the same person. */
export type InProgressDataRecord = {
  id?: number;
  userId: number;
  customerId: number;
  /** The person has it back, but their sign-in is not finished: it may have to be given back once more. */
  isRestored?: true;
} & InProgressWork;

export type InProgressWork =
  | Kept<"flowReport", FlowReport>
  | Kept<"flowAnswer", FlowAnswer>
  | Kept<"activityReport", OpenReport>
  | Kept<"post", Post>
  | Kept<"flowActionReport", FlowActionReport>
  | Kept<"confirmedAction", ConfirmedAction>
  | Kept<"photo", PhotoRecord>
  /** A row of that store of the legacy database. */
  | (Kept<"legacyRow", any> & { store: string });

/** Finished work that waits to be sent for a person who has signed out. */
export type CompletedDataRecord = { id?: number; userId: number; customer: Customer } & CompletedWork;

export type CompletedWork =
  | Kept<"report", { report: any; calendarEvent?: CalendarEvent | null }>
  | Kept<"non-workflow-action-report", FlowActionReport>
  | Kept<"photo", PhotoRecord>
  | Kept<"smart-data", SmartDataItem>
  | Kept<"location-timeline-event", LocationTimeline>
  | Kept<"calendar-event", CalendarEvent>;
