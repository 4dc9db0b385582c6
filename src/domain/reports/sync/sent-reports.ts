import { flowReports } from "../../../storage/main-db/main-db.ts";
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

/** Whether the server takes answers for the report: until the root is finalised, also for a sub-task that is done. */
export async function takesAnswers({ id, status, progenitorClientId }: FlowReport): Promise<boolean> {
  const root = await flowReports().get(progenitorClientId ?? id);
  if (!root || !(status === "open" || status === "completed")) return false;
  return root.status === "open" || (root.status === "completed" && !(await areSent([root])));
}
