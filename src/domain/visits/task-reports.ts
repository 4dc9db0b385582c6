import { err } from "../../base/log/crash-report.ts";
import type { TaskReport, TaskResult } from "../../storage/rows/visit-results.ts";
import type { ActionType } from "../../storage/rows/workflow.ts";
import { changeStepResults } from "./step-results.ts";

/** The kinds of steps that may save each kind of result. */
const stepsOfResult: Record<TaskResult["type"], string[]> = {
  report: ["report", "simple-unit"],
  "location-form": ["form"],
  "location-issue": ["process-flow", "simple", "note"],
  "unit-form": ["unit-form"],
};

/**
 * Saves the result of a step of the open visit in place of its earlier one. A result that the step cannot have is
 * reported and left out. Fails when it cannot be checked or written: the step must not count as done then. The step is
 * as it was when the visit began, whatever the office has made of it since.
 */
export async function saveTaskReportData(
  stepId: number,
  result: TaskResult | null | undefined,
  { report = err } = {},
): Promise<void> {
  await changeStepResults(["task_report"], async (transaction, visit) => {
    const taskReports = transaction.objectStore("task_report");
    const before: TaskReport | undefined = await taskReports.get(stepId);
    const step = visit?.actionTypes.find(({ id }) => id === stepId);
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
