/*
 * Downloads done reports and then scheduled instances into their tables, one incremental sync
 * after the other. Each list brings its own sync parameters, its own reader for rows and its own
 * way to clear its table. The session is taken at the start and checked after the waits, so that a
 * run begun for one person does not go on for the next. At the end the store gets the time of the
 * run.
 */
import type { Table } from "dexie";
import { isOnlineForSync } from "../../api/is-online.ts";
import { httpClient } from "../../api/service.ts";
import type { Bus } from "../../base/bus.ts";
import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import { err } from "../../base/log/crash-report.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DB_syncParams } from "../../storage/main-db/lookup.ts";
import { doneReports, scheduledInstances } from "../../storage/main-db/main-db.ts";
import { Sync_incremental } from "../../sync/incremental.ts";
import { putRows, readRows } from "../../sync/put-rows.ts";
import { holdSession, untilPersonLeaves } from "../../sync/session.ts";
import { Todo_doneReportFromServer } from "../reports/done-reports.ts";
import { Todo_scheduledInstanceFromServer } from "./scheduled-instances.ts";

const collaborators = {
  online: isOnlineForSync,
  syncDone: httpClient.syncDone,
  syncTodo: httpClient.syncTodo,
  report: err,
};

/** Brings down what is to be done and what is done, for people who work in one place. Never fails. */
export function Todo_sync(deps: Partial<typeof collaborators> = {}): Promise<void> {
  return untilPersonLeaves(() => sync({ ...collaborators, ...deps })); // other tasks wait for this one
}

async function sync({ online, syncDone, syncTodo, report }: typeof collaborators): Promise<void> {
  // Held before the first wait: if the person changed during the online check, a session taken
  // after it would not show that.
  const session = holdSession();
  if (!(await online()) || !session.isCurrent() || !Cust_isSingleLocationMode()) return;

  // A row that cannot be read is reported and left out, and the rows around it are still put.
  const store = <Sent, Row>(table: Table<Row, string>, rows: Sent[], read: (row: Sent) => Row) =>
    putRows(table, readRows(rows, read, { report }), { report });
  await Sync_incremental(
    {
      params: DB_syncParams("syncParamsDoneReports"),
      tables: ["doneReports"],
      sync: syncDone,
      write: (answer) => store(doneReports(), answer.doneReports, Todo_doneReportFromServer),
      // What was finished here and is not taken yet is in no answer.
      clear: () =>
        doneReports()
          .filter(({ isSyncing }) => !isSyncing)
          .delete(),
    },
    { online, report },
  );
  if (!session.isCurrent()) return;
  await Sync_incremental(
    {
      params: DB_syncParams("syncParamsTodos"),
      tables: ["scheduledInstances"],
      sync: syncTodo,
      write: (answer) =>
        store(scheduledInstances(), answer.scheduledInstances, Todo_scheduledInstanceFromServer),
      clear: () => scheduledInstances().clear(),
    },
    { online, report },
  );
  // A refused list does not keep this from being set. The time tells that a run came to its end,
  // not that both lists arrived.
  if (session.isCurrent()) DS_setData("TodoSynced", () => ({ todoSyncTime: Date.now() }));
}

/** Settles with the run that follows. */
export function Todo_queueSync(label: string, bus: Bus): Promise<void> {
  return bus.addTask("todo_sync", label);
}
