import type Dexie from "dexie";
import type { Table } from "dexie";
import { keepLogRecords } from "../../base/log/create-logger.ts";
import type { LogRecord } from "../../base/log/logger.ts";
import type { UserProfile } from "../../base/store/session-records.ts";
import type { FlowAnswer } from "../../engine/answer-model.ts";
import { declareDatabase } from "../declare-database.ts";
import { usable } from "../disk.ts";
import type { DoneReport } from "../rows/done-report.ts";
import type { FileMeta } from "../rows/file-meta.ts";
import type { ConfirmedAction, FlowActionReport } from "../rows/flow-action-report.ts";
import type { FlowReport } from "../rows/flow-report.ts";
import type { NotificationRecord } from "../rows/notification.ts";
import type { OpenReport } from "../rows/open-report.ts";
import type { PhotoRecord } from "../rows/photo.ts";
import type { PointsAwardedEvent } from "../rows/points.ts";
import type { Post } from "../rows/post.ts";
import type { Procedure } from "../rows/procedure.ts";
import type { ReportStatus } from "../rows/report-status.ts";
import type { ScheduledInstance } from "../rows/scheduled-instance.ts";
import type { Team } from "../rows/team.ts";
import type { Unit } from "../rows/unit.ts";
import type { Workflow } from "../rows/workflow.ts";
import type { mainStores } from "../stored-data.ts";
import { mainVersions } from "./versions.ts";

let current: Dexie | undefined;

/** Declares the database of the signed-in person. The first operation opens, creates or upgrades it. */
export function DB_open(): void {
  current = declareDatabase("Quelby", mainVersions, { commonStore: "endpoints" });
  keepLogLines();
}

/** Log lines that come together are stored in one write: people's own writes would wait for hundreds of single ones. */
function keepLogLines(): void {
  let waiting: LogRecord[] = [];
  keepLogRecords((record) => {
    waiting.push(record);
    if (waiting.length > 1) return;
    const store = logs(); // of the person whom the lines are about
    setTimeout(() => {
      store.bulkAdd(waiting).catch(console.error);
      waiting = [];
    });
  });
}

export function DB_handle(): Dexie {
  if (!current) throw new Error("The main database is used before DB_open");
  return usable(current);
}

/**
 * Whether the person's data is just being wiped, by a sign-in or a sign-out. Its database is closed for good, so that
 * nothing of theirs reaches the next one: work that runs by itself must not begin now.
 */
export function DB_isWiped(): boolean {
  return DB_handle().hasBeenClosed();
}

/** Looks the store up at each call: the database may have been replaced since the last one. */
const store =
  <Row, Key>(name: keyof typeof mainStores) =>
  (): Table<Row, Key> =>
    DB_handle().table(name);

export const posts = store<Post, string>("posts");
export const userProfiles = store<UserProfile, number>("userProfiles");
export const openReports = store<OpenReport, string>("openReports");
export const doneReports = store<DoneReport, string>("doneReports");
export const scheduledInstances = store<ScheduledInstance, string>("scheduledInstances");
export const unsyncedConfirmedActions = store<ConfirmedAction, string>("unsyncedConfirmedActions");
export const flowReports = store<FlowReport, string>("flowReports");
export const flowAnswers = store<FlowAnswer, string>("flowAnswers");
export const photos = store<PhotoRecord, string>("photos");
export const flowActionReports = store<FlowActionReport, string>("flowActionReports");
export const procedures = store<Procedure, number>("procedures");
export const pointsAwardedEvents = store<PointsAwardedEvent, Date>("pointsAwardedEvents");
export const units = store<Unit, number>("units");
export const notifications = store<NotificationRecord, number | string>("notifications");
export const teams = store<Team, number>("teams");
export const reportStatus = store<ReportStatus, number>("reportStatus");
export const oldWorkflows = store<Workflow, [id: number, numberOfVersions: number]>("oldWorkflows");
export const logs = store<LogRecord & { logId?: number }, number>("logs");
export const filesMeta = store<FileMeta, string>("filesMeta");
