import type { Customer } from "../../base/store/session-records.ts";
import type { FlowAnswer } from "../../engine/answer-model.ts";
import type { SyncParams } from "../main-db/sync-params.ts";
import type { CalendarEvent } from "./calendar-event.ts";
import type { DoneReport } from "./done-report.ts";
import type { ConfirmedAction, FlowActionReport } from "./flow-action-report.ts";
import type { FlowReport } from "./flow-report.ts";
import type { LocationTimeline } from "./location-timeline.ts";
import type { OpenReport } from "./open-report.ts";
import type { PhotoRecord } from "./photo.ts";
import type { Post } from "./post.ts";
import type { SmartDataItem } from "./smart-data.ts";

type Kept<Type extends string, Value> = { type: Type; value: Value };

/** The entry of finished work in the to-do lists: kept with the work, so that it shows as finished afterwards, too. */
type WithDoneReport = { doneReport?: DoneReport };

/** Work in progress that waits for the next sign-in of the same person. */
export type InProgressDataRecord = {
  id?: number;
  userId: number;
  customerId: number;
  /** The person has it back, but their sign-in is not finished: it may have to be given back once more. */
  isRestored?: true;
} & WithDoneReport &
  InProgressWork;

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
export type CompletedDataRecord = {
  id?: number;
  userId: number;
  /** With the server that the work was made for: it goes to no other. */
  customer: Customer;
  /** Earlier versions kept the owner's token here. */
  accessToken?: string;
} & WithDoneReport &
  CompletedWork;

export type CompletedWork =
  /** A shared report. Its rows are among the work in progress: its owner gets them back if they return first. */
  | Kept<"flow-report", { id: string }>
  /** A post, with how far its author's sync had come. Its row is among the work in progress, too. */
  | Kept<"post", { id: string } & SyncParams>
  | Kept<"report", { report: any; calendarEvent?: CalendarEvent | null }>
  | Kept<"non-workflow-action-report", FlowActionReport>
  | Kept<"photo", PhotoRecord>
  | Kept<"smart-data", SmartDataItem>
  | Kept<"location-timeline-event", LocationTimeline>
  | Kept<"calendar-event", CalendarEvent>;
