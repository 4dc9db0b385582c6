import { Util_findOrThrow } from "../../../../base/util/collections.ts";
import { Util_unexpected } from "../../../../base/util/errors.ts";
import { isDeepEqual } from "../../../../engine/deep-equal.ts";
import type {
  ProcessFlow,
  ProcessFlowAnswer,
  ProcessFlowNext,
  ProcessFlowQuestion,
  ProcessFlowRoute,
  ProcessFlowStep,
} from "../../../../storage/rows/process-flow.ts";

export type TakenRoute = ProcessFlowStep & { route: ProcessFlowRoute };

/** A page that only shows something is answered with nothing. */
export type GivenAnswer = ProcessFlowAnswer | null | undefined;

export function PF_routeMatches(route: ProcessFlowRoute, answer: GivenAnswer): boolean {
  if (route.type === "any") return true;
  if (route.type !== "equals") return Util_unexpected(route);
  if (answer?.type === "choice" || answer?.type === "photo") return isDeepEqual(route.value, answer.value);
  return !!answer && route.value === answer.value;
}

export function questionOf(flow: ProcessFlow, id: number): ProcessFlowQuestion {
  return Util_findOrThrow(flow.questions, (question) => question.id === id, `There is no question ${id}`);
}

const findRoute = ({ options }: ProcessFlowQuestion, answer: GivenAnswer) =>
  options.routes?.find((route) => PF_routeMatches(route, answer));

/** What the answer to the question brings about. */
export function routeOf(flow: ProcessFlow, questionId: number, answer: GivenAnswer): ProcessFlowRoute {
  const route = findRoute(questionOf(flow, questionId), answer);
  if (!route) throw new Error(`No route of question ${questionId} matches the answer`);
  return route;
}

/** Where the answer leads. */
export function nextOf(flow: ProcessFlow, questionId: number, answer: GivenAnswer): ProcessFlowNext {
  const { next } = routeOf(flow, questionId, answer);
  if (!next) throw new Error(`The answer to question ${questionId} leads nowhere`);
  return next;
}

/** The question that comes next, if one does: also that of units which go on in another section. */
export function nextQuestion(next: ProcessFlowNext | undefined): number | undefined {
  if (next?.type === "new-section") return next.then?.type === "question" ? next.then.id : undefined;
  return next?.type === "question" ? next.id : undefined;
}

/** The routes that answered steps took. The flow may have changed since: what leads nowhere any more is left out. */
export function routesTaken(flow: ProcessFlow, steps: readonly ProcessFlowStep[]): TakenRoute[] {
  return steps.flatMap((step) => {
    const question = flow.questions.find(({ id }) => id === step.question);
    const route = question && findRoute(question, step.answer);
    return route?.next ? { ...step, route } : [];
  });
}
