/*
 * Rewrites rows already on a device when its database moves to a newer version. `mainVersions`
 * sets the version at which a step runs, and each step works inside the transaction it is handed.
 * The sync cursors tie some steps together: `startAfresh` puts them back to the epoch in `lookup`,
 * and `moveCursorsToLookup` then lays over them what `endpoints` still knows. The steps meet rows
 * as earlier versions left them, so today's row types do not describe them.
 */
import type { Transaction } from "dexie";
import { err } from "../../base/log/crash-report.ts";
import { neverSynced, type SyncParamsKey, syncParamsKeys } from "./sync-params.ts";

export async function markFilesAsPdf(transaction: Transaction): Promise<void> {
  const mimeType = "application/pdf";
  await transaction
    .table("posts")
    .filter(({ contentType }) => contentType === "file")
    .modify({ mimeType });
  await transaction.table("files").toCollection().modify({ mimeType });
}

export async function renameRepetitions(transaction: Transaction): Promise<void> {
  try {
    await transaction
      .table("scheduledInstances")
      .toCollection()
      .modify((row) => {
        row.oncePer = currentRepetition(row.oncePer);
      });
  } catch (error) {
    err(error);
  }
}

/**
 * Not fit for a second run: "oncePerTeam" becomes "onlyOnce", which another pass would report as
 * bad and turn into "oncePerUser".
 */
function currentRepetition(oncePer: unknown): string {
  if (oncePer === "oncePerTeam") return "onlyOnce";
  if (oncePer !== "oncePerUser") err(new Error("Bad once per value"), { extra: { oncePer } });
  return "oncePerUser";
}

/**
 * With these two rows gone, `moveCursorsToLookup` finds no cursor for to-dos and flow workflows,
 * so both start again from the epoch.
 */
export async function tidySchedules(transaction: Transaction): Promise<void> {
  await transaction.table("endpoints").bulkDelete(["workflows/sync (Flow)", "schedules/syncTodo"]);
  await transaction
    .table("flowReports")
    .filter(({ scheduledInstance }) => isEmptyRecord(scheduledInstance))
    .modify({ scheduledInstance: null });
}

const isEmptyRecord = (value: unknown) =>
  typeof value === "object" && value !== null && Object.keys(value).length === 0;

/** The next sync downloads everything of these kinds. */
export const startAfresh =
  (...keys: SyncParamsKey[]) =>
  async (transaction: Transaction): Promise<void> => {
    for (const key of keys) await transaction.table("lookup").put(neverSynced(), key);
  };

const cursorOfOperation: Record<string, SyncParamsKey> = {
  "posts.sync": "syncParamsPosts",
  "reports/syncDone": "syncParamsDoneReports",
  "schedules/syncTodo": "syncParamsTodos",
  syncProcedures: "syncParamsProcedures",
  "user.syncProfiles": "syncParamsUserProfiles",
  "workflows.sync": "syncParamsActivityWorkflows",
  "workflows/sync (Flow)": "syncParamsFlowWorkflows",
};

export async function moveCursorsToLookup(transaction: Transaction): Promise<void> {
  // Has to come first: the loop replaces the epoch only for kinds it finds, and a later reset
  // would wipe the copied cursors.
  await startAfresh(...syncParamsKeys)(transaction);
  for (const { name, lastSyncTime, teams } of await transaction.table("endpoints").toArray()) {
    const key = cursorOfOperation[name];
    const cursor = { lastSyncTime: new Date(lastSyncTime), teams: teams ?? [] };
    if (key) await transaction.table("lookup").put(cursor, key);
  }
}

export async function removeScheduleReminders(transaction: Transaction): Promise<void> {
  await transaction
    .table("notifications")
    .filter(({ type }) => type === "schedule-reminder")
    .delete();
}

export async function setReportsAndCompletionDates(transaction: Transaction): Promise<void> {
  // Walking an index leaves out rows that have no value in it, so posts without a `reportClientId`
  // stay untouched.
  await transaction
    .table("posts")
    .orderBy("reportClientId")
    .filter((post) => post.contentType === "report" && post.status === "synced" && post.reportId != null)
    .modify((post) => {
      post.report = post.reportId;
    });
  await transaction
    .table("flowReports")
    .orderBy("completedDate")
    .filter(({ completedDate }) => typeof completedDate === "number")
    .modify((report) => {
      report.completedDate = new Date(report.completedDate);
    });
}
