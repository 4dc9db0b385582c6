/*
 * Builds the entries of finished work from two sources, the server's rows and the reports finished
 * on this device, and brings both into one stored shape with times in milliseconds. `isSyncing`
 * tells them apart: false for the server's, true for the device's. A local report is turned into a
 * row and then stored under its client id, where an entry from the server takes precedence.
 */
import type { ServerDoneReport } from "../../api/wire.ts";
import type { Logger } from "../../base/log/logger.ts";
import { User_get } from "../../session/user.ts";
import { doneReports } from "../../storage/main-db/main-db.ts";
import type { DoneReport } from "../../storage/rows/done-report.ts";
import { changeRow } from "../../storage/transaction.ts";
import type { ReportPostInput } from "../posts/report-post.ts";

/**
 * The end date is required here because the stored entry needs its time.
 */
export type FinishedReport = ReportPostInput & { endDate: Date };

/**
 * Loosens the workflow to an optional id, the one part of it that the entry uses.
 */
type Finished = Omit<FinishedReport, "workflow"> & { workflow?: { id: number } | null };

/**
 * Marks an absent id. An entry made on this device has it as `report`, and either source has it
 * where a workflow or procedure is missing.
 */
const none = -1;

export function Todo_doneReportFromServer(row: ServerDoneReport): DoneReport {
  // `??` replaces null and undefined alone, so an id of 0 would be kept. A missing scheduled
  // instance becomes "ad-hoc" here, whereas an entry made on this device stores null for it.
  return {
    report: row.report,
    title: row.title,
    origin: row.origin,
    clientId: row.clientId,
    author: row.author,
    workflow: row.workflow ?? none,
    procedure: row.procedure ?? none,
    status: row.status,
    commentCount: row.commentCount,
    startDate: row.startDate.getTime(),
    endDate: row.endDate.getTime(),
    scheduledInstance: row.scheduledInstance ?? "ad-hoc",
    dueDate: row.dueDate?.getTime() ?? null,
    isSyncing: false,
    showOverdue: row.showOverdue,
    description: row.description,
    teamDoneFor: row.teamDoneFor,
    actionsCreated: row.actionsCreated,
    actionsCompleated: row.actionsCompleted,
    subjectUnitId: row.subjectUnitId,
  };
}

/** The entry of work that was finished on this device, until the server's takes its place. */
export function Todo_doneReportRow(report: Finished, { userId }: { userId: number }): DoneReport {
  // Work that was not scheduled has no instance, so the four fields taken from it end up null.
  const { scheduledInstance } = report;
  return {
    report: none,
    title: report.title ?? null,
    origin: report.origin,
    clientId: report.reportClientId,
    author: userId,
    workflow: report.workflow?.id ?? none,
    procedure: report.procedure?.id ?? none,
    status: null,
    commentCount: 0,
    startDate: report.startDate.getTime(),
    endDate: report.endDate.getTime(),
    isSyncing: true,
    scheduledInstance: scheduledInstance?.id ?? null,
    dueDate: scheduledInstance?.dueDate?.getTime() ?? null,
    showOverdue: scheduledInstance?.showOverdue ?? null,
    description: scheduledInstance?.description ?? null,
    teamDoneFor: report.teamDoneFor ?? null,
    subjectUnitId: report.subjectUnitId ?? null,
  };
}

/** Stores an entry of this device, alone or in a transaction. One that the server has sent already stays. */
export async function Todo_putDoneReport(row: DoneReport): Promise<void> {
  // Three cases: with no entry the row is added, an entry with `isSyncing` true is replaced by the
  // newer local one, and one with false makes the callback give undefined, which leaves it alone.
  // Doing the same report twice is therefore harmless to the list.
  await changeRow(doneReports(), row.clientId, (stored) => (stored?.isSyncing === false ? undefined : row));
}

/** Lists the report among the finished work. */
export async function Todo_saveDoneReport(logger: Logger, report: FinishedReport): Promise<void> {
  const { reportClientId } = report;
  logger.log("saving done report", { reportClientId });
  // Somebody must be signed in: the author is the current user, and without one this line throws
  // before anything is stored.
  await Todo_putDoneReport(Todo_doneReportRow(report, { userId: User_get()!.id }));
  logger.log("saved done report", { reportClientId });
}
