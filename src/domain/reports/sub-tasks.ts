/*
 * Creates sub-tasks and lists the reports below a given one. Creation loads the workflow, refuses
 * one that is missing or of the wrong kind, and leaves the storing to Flow_saveReport. The listing
 * reads the report's row before it walks down from it.
 */
import { createLogger } from "../../base/log/create-logger.ts";
import type { Logger } from "../../base/log/logger.ts";
import { flowReports } from "../../storage/main-db/main-db.ts";
import { WF_getWorkflow, WF_isFlowWorkflow } from "../workflows/workflow-store.ts";
import { Flow_saveReport } from "./create-report.ts";
import { descendantsOf } from "./life/descendants.ts";

export type NewSubTask = {
  workflowId: number;
  procedureId: number;
  parentClientId: string;
  progenitorClientId: string;
  subjectUnitId: number | null;
  parentSubjectUnitId: number | null;
};

/** Gives the id of the new report. */
export async function Flow_createSubTask(task: NewSubTask): Promise<string> {
  // The rest, two parent ids and two subject units, goes on to Flow_saveReport as it came.
  const { workflowId, procedureId, ...options } = task;
  const logger = createLogger("Flow_createSubTask");
  const workflow = await WF_getWorkflow(logger, workflowId);
  if (!workflow) throw new Error("The sub-task's workflow is missing or deleted");
  if (!WF_isFlowWorkflow(workflow)) {
    const error = new Error("Workflow is an ActivityWorkflow. SyncFlowWorkflow was expected");
    // The logger hands the error back, so one statement both logs and throws it.
    throw logger.error(error, { workflowId });
  }
  return Flow_saveReport(logger, procedureId, workflow, options);
}

/** The ids of all sub-tasks below the report; null when there is no such report. */
export async function Flow_getDescendantReports(logger: Logger, reportId: string): Promise<string[] | null> {
  // A report without sub-tasks gives an empty list, which callers must keep apart from null.
  const report = await flowReports().get(reportId);
  if (report) return (await descendantsOf(report)).map(({ id }) => id);
  logger.warn("could not find report", { reportClientId: reportId });
  return null;
}
