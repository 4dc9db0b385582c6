import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { Flow_hasPendingAnswers } from "../new-answers.ts";
import { isUnsent } from "./upload-states.ts";

/** Whether the server knows all about these reports. */
export async function areSent(reports: readonly FlowReport[]): Promise<boolean> {
  for (const report of reports) {
    if (isUnsent(report, await Flow_hasPendingAnswers(report.id))) return false;
  }
  return true;
}
