import type { ProcessFlowStep } from "../../../../storage/rows/process-flow.ts";
import type { GivenAnswer } from "./routes.ts";

type Trail = readonly ProcessFlowStep[];

export function PF_setLastAnswer(trail: Trail, answer: GivenAnswer): ProcessFlowStep[] {
  return trail.map((step, index) => {
    if (index < trail.length - 1) return step;
    const { question } = step;
    return answer ? { question, answer } : { question, answer: null, isPassed: true };
  });
}

/** An answer that is there stays: what is written over it counts once it is submitted. */
export function PF_setDraft(trail: Trail, position: number, draft: string): ProcessFlowStep[] {
  return trail.map((step, index) =>
    index === position && !isAnsweredAt(trail, position) ? { ...step, draft } : step,
  );
}

/** For a submitted form after which nothing is asked. */
export function PF_passForm(trail: Trail): ProcessFlowStep[] {
  return trail.map((step, index) =>
    index === trail.length - 1 && step.answer?.type === "form" ? { ...step, isPassed: true } : step,
  );
}

export function PF_appendQuestion({ id }: { id: number }, trail: Trail): ProcessFlowStep[] {
  return [...trail, { question: id, answer: null }];
}

/** The trail up to the question at that position, which waits for its answer. */
export function askedAt(trail: Trail, position: number): ProcessFlowStep[] {
  return PF_appendQuestion({ id: trail[position]!.question }, trail.slice(0, position));
}

/** An answer that is there has had its effects. Only the last question can be without one. */
export function isAnsweredAt(trail: Trail, position: number): boolean {
  const step = trail[position];
  return position < trail.length - 1 || !!step?.answer || !!step?.isPassed;
}

export function answeredSteps(trail: Trail): ProcessFlowStep[] {
  return isAnsweredAt(trail, trail.length - 1) ? [...trail] : trail.slice(0, -1);
}

/** How often the question of the step was met before: its answers are told apart by this. */
export function cycleAt(trail: Trail, position: number): number {
  const question = trail[position]?.question;
  return trail.slice(0, position).filter((step) => step.question === question).length;
}
