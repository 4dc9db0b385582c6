import { flowReports } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { Flow_hasPendingAnswers } from "../new-answers.ts";
import { uploadStateOnceAnswered } from "./completion-state.ts";

// For transactions over reports and answers. A report that has been cancelled stays so.

/** Completes the report as it is stored now. Gives false for one that has been cancelled. */
export const completeStored = (reportId: string, completedDate: Date): Promise<boolean> =>
  change(reportId, { status: "completed", completedDate });

export const reopenStored = (reportId: string): Promise<boolean> =>
  change(reportId, { status: "open", completedDate: null });

async function change(
  reportId: string,
  state: Pick<FlowReport, "status" | "completedDate">,
): Promise<boolean> {
  const report = await flowReports().get(reportId);
  if (!report || report.status === "cancelled") return false;
  const changed = { ...report, ...state };
  const isWaiting = await Flow_hasPendingAnswers(reportId);
  await flowReports().put({ ...changed, uploadState: uploadStateOnceAnswered(changed, isWaiting) });
  return true;
}
