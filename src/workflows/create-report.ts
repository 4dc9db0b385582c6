import type { Logger } from "../base/log/logger.ts";
import { notBuilt } from "../base/not-built.ts";
import type { ScheduledInstance } from "../storage/rows/scheduled-instance.ts";
import type { SyncFlowWorkflow } from "./report-records.ts";

/** An instance as the to-do shows it: its dates are dates. */
export type StartedInstance = Pick<
  ScheduledInstance,
  "id" | "description" | "teams" | "showOverdue" | "origin"
> & { dueDate: Date };

export type ReportOptions = {
  scheduledInstance?: StartedInstance | null;
  teamDoneFor?: number | null;
  subjectUnitId?: number | null;
  previousReport?: string | null;
  parentClientId?: string | null;
  progenitorClientId?: string | null;
  parentSubjectUnitId?: number | null;
};

/** Creates a report with its post and its default answers. Gives its id. */
export function Flow_saveReport(
  _logger: Logger,
  _procedureId: number,
  _workflow: SyncFlowWorkflow,
  _options: ReportOptions = {},
): Promise<string> {
  return notBuilt("Flow_saveReport", Promise.resolve(""))();
}

/** Creates a report and opens its first section. */
export function Flow_createAndOpenReport(
  _logger: Logger,
  _procedureId: number,
  _workflow: SyncFlowWorkflow,
  _options: ReportOptions = {},
): Promise<void> {
  return notBuilt("Flow_createAndOpenReport", Promise.resolve())();
}
