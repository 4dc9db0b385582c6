import type { UnitInstance } from "../storage/rows/unit-report.ts";
import type { ActionType } from "../storage/rows/workflow.ts";
import { PF_UnitsTarget } from "./answer-target.ts";
import { PF_applyAnswer } from "./apply-answer.ts";
import { Rpts_cacheFixes } from "./report-caches.ts";
import { ReportState } from "./report-state.ts";

/** Units that are only turned from one answer to the other have one from the start. */
export async function answerByDefault(units: UnitInstance[], step: ActionType): Promise<UnitInstance[]> {
  const flow = ReportState.processFlow.get();
  const answer = step.options?.defaultAnswer;
  if (!flow || !answer) return units;
  return PF_applyAnswer(flow, Rpts_cacheFixes.get(), new PF_UnitsTarget(units, step), 1, answer);
}
