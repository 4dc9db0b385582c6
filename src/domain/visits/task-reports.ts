import { err } from "../../base/log/crash-report.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_transaction } from "../../storage/legacy-db/raw.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import type { TaskReport, TaskResult } from "../../storage/rows/visit-results.ts";
import type { ActionType } from "../../storage/rows/workflow.ts";
import { ActivityStore } from "./visit-store.ts";

/** The kinds of steps that may save each kind of result. */
const stepsOfResult: Record<TaskResult["type"], string[]> = {
  report: ["report", "simple-unit"],
  "location-form": ["form"],
  "location-issue": ["process-flow", "simple", "note"],
  "unit-form": ["unit-form"],
};

/**
 * Saves the result of a step of the open visit in place of its earlier one. A result that the step cannot have is
 * reported and left out. Fails when it cannot be checked or written: the step must not count as done then. One that
 * comes after the visit has ended is dropped, or it would open in the next visit. The step is as it was when the
 * visit began, whatever the office has made of it since.
 */
export async function saveTaskReportData(
  stepId: number,
  result: TaskResult | null | undefined,
  { report = err } = {},
): Promise<void> {
  const visitId = ActivityStore.getVisitId();
  const visit = await Rpts_openReportRead(); // in another database: a transaction would not wait for it
  if (visit?.clientId !== visitId) return; // another tab may have ended it
  const step = visit?.actionTypes.find(({ id }) => id === stepId);
  await IDB_transaction(IDB_connection(), ["task_report"], "readwrite", async (transaction) => {
    const taskReports = transaction.objectStore("task_report");
    const before: TaskReport | undefined = await taskReports.get(stepId);
    if (ActivityStore.getVisitId() !== visitId) return;
    const refusal = refuse(result, before, step);
    if (refusal) {
      const extra = { before, result, step };
      report(refusal, { extra, tags: { context: "saveTaskReportData" } });
      return;
    }
    const row = { id: stepId, date: new Date(), report: result };
    console.log('Saving "TaskReport"', row);
    await taskReports.put(row);
  });
}

function refuse(
  result: TaskResult | null | undefined,
  before: TaskReport | undefined,
  step: ActionType | undefined,
): string | undefined {
  if (!result) return "Undefined report data while saving the task_report";
  if (!step) return "Trying to save to an action type that doesnt exist";
  if (before?.report && before.report.type !== result.type)
    return "Trying to update a report to a different type";
  if (!stepsOfResult[result.type]?.includes(step.type)) return "ActionType does not match report";
  return undefined;
}
