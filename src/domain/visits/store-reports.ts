/*
 * Writes downloaded visit reports into the device's "reports" store. It reads the local rows
 * first, leaves alone those that still wait for their upload, and replaces or adds the others in
 * the server's version. Reading and writing share one transaction, so no other write to that store
 * can come in between.
 */
import { createLogger } from "../../base/log/create-logger.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_transaction } from "../../storage/legacy-db/raw.ts";
import type { LegacyReport } from "../../storage/rows/legacy-report.ts";
import { putAccepted } from "../../sync/put-rows.ts";

export type DownloadedReport = { id: number; clientId?: string; items?: any[]; [field: string]: any };

/** Stores the visit reports of the server, each in the place of the device's own copy. */
export async function Rpts_sync(reports: readonly DownloadedReport[] = []): Promise<void> {
  const logger = createLogger("Rpts_sync");
  if (reports.length === 0) return logger.log("no reports downloaded to sync");
  const reportClientIds = reports.map(({ clientId }) => clientId);
  logger.log("preparing downloaded reports to be written", { reportClientIds });

  await IDB_transaction(IDB_connection(), ["reports"], "readwrite", async (transaction) => {
    const store = transaction.objectStore("reports");
    const local: LegacyReport[] = await store.getAll();
    logger.log("read all local reports to compare to downloaded reports", {
      localReportClientIds: local.map(({ clientId }) => clientId),
    });
    const byOnlineId = new Map(local.map((report) => [report.onlineId, report]));
    // Rows without a client id can put undefined in this set, which is why the loop tests
    // report.clientId before it looks there.
    const waiting = new Set(local.flatMap(({ uploaded, clientId }) => (uploaded ? [] : [clientId])));

    for (const report of reports) {
      // The server has the report, but its answer was lost: the next upload finishes what belongs to that.
      if (report.clientId && waiting.has(report.clientId)) continue;
      const copy = byOnlineId.get(report.id);
      if (copy) {
        const { clientId: reportClientId, reportId } = copy;
        logger.log("found local copy of downloaded report", { reportClientId, reportId: report.id });
        // Of the local copy just its reportId is carried over, so that the row is replaced and not
        // doubled; its other fields give way to those of the server.
        await putAccepted(store, { ...toStored(report), reportId });
      } else {
        await putAccepted(store, toStored(report));
      }
    }
  });
  logger.log("reports written to idb", { reportClientIds });
}

/**
 * Gives a server report the shape of a local row. For example, { id: 7, items: [{}] } gets
 * onlineId 7, uploaded true and an item with images [] and notes "". Without items none are made
 * up. Because uploaded is true, a later sync does not count the row as waiting.
 */
function toStored(report: DownloadedReport): LegacyReport {
  const items = report.items?.map((item) => ({
    ...item,
    images: item.images ?? [],
    notes: item.notes ?? "",
  }));
  return { ...report, ...(items && { items }), onlineId: report.id, uploaded: true } as LegacyReport;
}
