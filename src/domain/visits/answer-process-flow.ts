import { IDB_processFlowRead } from "../../storage/legacy-db/repositories.ts";
import type { ProcessFlowAnswer } from "../../storage/rows/process-flow.ts";
import type { ActionType } from "../../storage/rows/workflow.ts";
import { Rpts_selectStore } from "./open-step/select-location.ts";
import { ReportState, Rpts_loadCaches } from "./report-state.ts";
import { Rpts_reportStatusDeleteForStep } from "./report-statuses.ts";
import { Rpts_selectAnswer } from "./unit-report/select-answer.ts";
import { ActivityStore } from "./visit-store.ts";

/** Gives what a step itself says to the first question of its process flow, if there is one to answer. */
export async function answerProcessFlow(step: ActionType, answer: ProcessFlowAnswer): Promise<void> {
  const flowId = step.options?.processFlow;
  if (flowId == null) return;
  await Rpts_loadCaches();
  const flow = await IDB_processFlowRead(flowId);
  ReportState.processFlow.set(flow);
  await Rpts_selectStore(ActivityStore.getSelectedStore()!.id);
  ReportState.actionType.set(step);
  ReportState.processFlowType.set("location");
  const [first] = flow?.questions ?? [];
  if (!first) return;
  await Rpts_reportStatusDeleteForStep(step.id); // it came from the answer before
  await Rpts_selectAnswer(first.id, answer);
}
