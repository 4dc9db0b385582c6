import type { Logger } from "../base/log/logger.ts";
import { notBuilt } from "../base/not-built.ts";

export type NewSubTask = {
  workflowId: number;
  procedureId: number;
  parentClientId: string;
  progenitorClientId: string;
  subjectUnitId: number | null;
  parentSubjectUnitId: number | null;
};

/** Gives the id of the new report. */
export function Flow_createSubTask(_task: NewSubTask): Promise<string> {
  return notBuilt("Flow_createSubTask", Promise.resolve(""))();
}

/** The ids of all sub-tasks below the report; null when there is no such report. */
export function Flow_getDescendantReports(_logger: Logger, _reportId: string): Promise<string[] | null> {
  return notBuilt("Flow_getDescendantReports", Promise.resolve(null))();
}
