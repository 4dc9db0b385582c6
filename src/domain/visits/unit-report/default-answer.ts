/*
 * Gives units without a first answer the default answer of their step, through the same path as an
 * answer given by hand, so its effects on issues, forms and steps happen too.
 */
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { ReportState } from "../report-state.ts";
import { PF_UnitsTarget } from "./answer-target.ts";
import { PF_applyAnswer } from "./apply-answer.ts";
import { PF_replaceUnits } from "./process-flow/sections.ts";
import { Rpts_cacheFixes } from "./report-caches.ts";

/**
 * Looks at the first step of the trail alone; an empty trail counts as unanswered.
 */
export const lacksAnswer = ({ processFlow }: UnitInstance): boolean => !processFlow[0]?.answer;

/** Units that are only turned from one answer to the other have one from the start. Given answers stay. */
export async function answerByDefault(units: UnitInstance[], step: ActionType): Promise<UnitInstance[]> {
  const flow = ReportState.processFlow.get();
  const answer = step.options?.defaultAnswer;
  const unanswered = units.filter(lacksAnswer);
  if (!flow || !answer || unanswered.length === 0) return units;
  const target = new PF_UnitsTarget(unanswered, step);
  // The default always answers question 1. The answered units are then put back into the full
  // list.
  return PF_replaceUnits(units, await PF_applyAnswer(flow, Rpts_cacheFixes.get(), target, 1, answer));
}
