import type { ProcessFlowStep } from "../../../../storage/rows/process-flow.ts";
import type { GivenAnswer } from "./routes.ts";

export function PF_setLastAnswer(trail: readonly ProcessFlowStep[], answer: GivenAnswer): ProcessFlowStep[] {
  return trail.map((step, index) =>
    index === trail.length - 1 ? { ...step, answer: answer ?? null } : step,
  );
}

export function PF_appendQuestion(
  { id }: { id: number },
  trail: readonly ProcessFlowStep[],
): ProcessFlowStep[] {
  return [...trail, { question: id, answer: null }];
}

/** How often the question of the step was met before: its answers are told apart by this. */
export function cycleAt(trail: readonly ProcessFlowStep[], position: number): number {
  const question = trail[position]?.question;
  return trail.slice(0, position).filter((step) => step.question === question).length;
}
