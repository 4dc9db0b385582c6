import { createLogger } from "../../../../base/log/create-logger.ts";
import type { Logger } from "../../../../base/log/logger.ts";
import { deviceCompletedData, deviceInProgressData } from "../../../../storage/device-db/device-db.ts";
import { IDB_connection } from "../../../../storage/legacy-db/connection.ts";
import { IDB_put } from "../../../../storage/legacy-db/raw.ts";
import {
  flowActionReports,
  flowAnswers,
  flowReports,
  photos,
  posts,
  unsyncedConfirmedActions,
} from "../../../../storage/main-db/main-db.ts";
import { Rpts_openReportWrite } from "../../../../storage/main-db/open-report.ts";
import type { DoneReport } from "../../../../storage/rows/done-report.ts";
import type { InProgressDataRecord } from "../../../../storage/rows/kept-work.ts";
import { changeRow } from "../../../../storage/transaction.ts";
import { Post_changeAfterComment } from "../../../posts/own-change.ts";
import { Todo_putDoneReport } from "../../../reports/done-reports.ts";
import { Flow_syncOngoingReports } from "../../../reports/flow-sync.ts";
import { WF_fetchWorkflowVersion } from "../../../workflows/workflow-store.ts";
import { confirmedKeys } from "./saved-copies.ts";

/** Gives a person's unfinished work back after a new sign-in. Never fails. */
export async function Devi_recoverInProgressData(customerId: number, userId: number): Promise<void> {
  const logger = createLogger("Devi_recoverInProgressData");
  try {
    const own = new Set(await deviceInProgressData().where({ customerId, userId }).primaryKeys());
    const types = new Set<InProgressDataRecord["type"]>();
    // One by one: photos are large.
    for (const key of await confirmedKeys("deviceInProgressData")) {
      const record = own.has(key) ? await deviceInProgressData().get(key) : undefined;
      if (!record) continue;
      types.add(record.type);
      try {
        await restore(record, logger);
        await deviceInProgressData().update(key, { isRestored: true });
      } catch (error) {
        logger.error(error, { type: record.type });
      }
    }
    await listUnsentAsDone(customerId, userId);
    if (types.has("flowReport") || types.has("flowAnswer")) await Flow_syncOngoingReports(logger);
  } catch (error) {
    logger.error(error);
  }
}

/** Lists work as done that the server has not heard of: the download lists it as due, and it would be done twice. */
async function listUnsentAsDone(customerId: number, userId: number): Promise<void> {
  const unsent: DoneReport[] = [];
  const note = ({ doneReport }: { doneReport?: DoneReport }) => void (doneReport && unsent.push(doneReport));
  await deviceInProgressData().where({ customerId, userId }).each(note);
  await deviceCompletedData()
    .filter((record) => record.userId === userId && record.customer.id === customerId)
    .each(note);
  for (const doneReport of unsent) await Todo_putDoneReport(doneReport);
}

async function restore(record: InProgressDataRecord, logger: Logger): Promise<unknown> {
  const { type, value } = record;
  switch (type) {
    case "flowReport":
      // The next sync asks for all changes of a shared report: answers that were sent already are only on the server.
      await flowReports().put(value.collaborators ? { ...value, lastSyncTime: new Date(0) } : value);
      return WF_fetchWorkflowVersion(logger, value.workflow);
    case "flowAnswer":
      return flowAnswers().put(value);
    case "activityReport":
      return Rpts_openReportWrite(value);
    case "post":
      return changeRow(posts(), value.id, (stored) => {
        const isNewer = stored && new Date(stored.lastModifiedAt) > new Date(value.lastModifiedAt);
        return isNewer ? Post_changeAfterComment(value, stored) : value;
      });
    case "flowActionReport":
      return flowActionReports().put(value);
    case "confirmedAction":
      return unsyncedConfirmedActions().put(value);
    case "photo":
      return photos().put(value);
    case "legacyRow": {
      // The row gets a new number: a downloaded report may have taken its old one.
      const { reportId: _, ...row } = value;
      return IDB_put(IDB_connection(), record.store, row);
    }
    default:
      throw new Error(`Unknown kind of saved work: ${type satisfies never}`);
  }
}
