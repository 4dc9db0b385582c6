import { IDB_processFlowRead } from "../../../storage/legacy-db/repositories.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { type ProcessFlowType, ReportState } from "../report-state.ts";

/** Makes the step the one that is reported on, with its questions if it has any. */
export async function openQuestions(step: ActionType, about: ProcessFlowType): Promise<void> {
  const flowId = step.options?.processFlow;
  if (flowId != null) ReportState.processFlow.set(await IDB_processFlowRead(flowId));
  ReportState.actionType.set(step);
  ReportState.processFlowType.set(about);
}
