import { createLogger } from "../../base/log/create-logger.ts";
import { DB_handle, flowReports } from "../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../storage/rows/flow-report.ts";
import { Uplo_cancelGroups, Uplo_releaseGroups } from "../../sync/uploads/queue.ts";
import { descendantsOf } from "./life/descendants.ts";
import { takeBack } from "./life/hand-over.ts";
import { Flow_tellOtherTabs } from "./report-updates.ts";

/** Cancels the report with all sub-tasks below it. A finished one is the office's: it stays. */
export async function Flow_cancelReport(reportId: string): Promise<void> {
  const logger = createLogger("Flow_cancelReport");
  const cancelled = { status: "cancelled", cancelledDate: new Date() } as const;
  const open = await cancellable(reportId);
  // First: once the report is no longer open, the next sync would send it.
  if (open && !open.collaborators) await takeBack([reportId, ...(await idsBelow(open))]);
  const descendants = await DB_handle().transaction("rw", flowReports(), async () => {
    const report = await cancellable(reportId);
    if (!report) return null;
    const below = await idsBelow(report);
    await flowReports().where("id").anyOf(below).modify(cancelled);
    // The server hears of this one, and cancels the others with it.
    await flowReports().update(reportId, { ...cancelled, uploadState: "pendingCancel" });
    return below;
  });
  if (!descendants) return logger.warn("could not find report", { reportClientId: reportId });
  logger.log("report cancelled", { reportClientId: reportId, descendants });
  for (const id of [reportId, ...descendants]) {
    Flow_tellOtherTabs({ type: "OpenStateChangeUpdate", reportId: id, openState: "cancelled" });
  }
  // A colleague may have finished a shared report meanwhile: its files wait for the server's word.
  const letGo = open?.collaborators ? Uplo_releaseGroups : Uplo_cancelGroups;
  await letGo(logger, [reportId, ...descendants]);
}

async function cancellable(reportId: string): Promise<FlowReport | null> {
  const report = await flowReports().get(reportId);
  return report && (report.status !== "completed" || report.parentClientId) ? report : null;
}

const idsBelow = async (report: FlowReport) => (await descendantsOf(report)).map(({ id }) => id);
