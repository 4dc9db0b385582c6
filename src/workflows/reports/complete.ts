import { flowReports } from "../../storage/main-db/main-db.ts";
import { Flow_hasPendingAnswers } from "../new-answers.ts";
import { uploadStateOnceAnswered } from "./completion-state.ts";

/**
 * Completes the report as it is stored now. Gives false for one that has been cancelled: that is final. For
 * transactions over reports and answers.
 */
export async function completeStored(reportId: string, completedDate: Date | null): Promise<boolean> {
  const report = await flowReports().get(reportId);
  if (!report || report.status === "cancelled") return false;
  const completed = { ...report, status: "completed" as const, completedDate };
  const isWaiting = await Flow_hasPendingAnswers(reportId);
  await flowReports().put({ ...completed, uploadState: uploadStateOnceAnswered(completed, isWaiting) });
  return true;
}
