/*
 * Builds sections, steps and answers with short defaults for tests, and evaluates a flow against
 * one fixed start. Answer times are given in seconds after that start, so tests can compare them
 * as small numbers.
 */
import type { AnswerType, AnswerValues, FlowAnswer } from "./answer-model.ts";
import type { ConditionalRoute, FlowElement, FlowSection, FlowStep } from "./model.ts";
import { Flow_sectionSummary } from "./summary.ts";

export const start = new Date("2022-03-05T10:00:00Z");

/** A time after the report's start. */
export const at = (seconds: number) => new Date(start.getTime() + seconds * 1000);

export function section(id: string, steps: FlowStep[], more: Partial<FlowSection> = {}): FlowSection {
  return { id, type: "section", label: id, steps, ...more };
}

export function step(
  id: string,
  elements: FlowElement[],
  defaultRoute = "Step.NextStep",
  conditionalRoutes: ConditionalRoute[] = [],
): FlowStep {
  return { id, elements, conditionalRoutes, defaultRoute };
}

/**
 * Unless told otherwise the answer is from user 1 at second 1. Its id joins element and second,
 * such as "a@5".
 */
export function answer<Type extends AnswerType>(
  element: string,
  type: Type,
  value: AnswerValues[Type] | null,
  seconds = 1,
  more: Partial<FlowAnswer> = {},
): FlowAnswer {
  return {
    id: `${element}@${seconds}`,
    element,
    type,
    value,
    latitude: null,
    longitude: null,
    report: "report",
    timestamp: at(seconds),
    user: 1,
    oldAnswer: null,
    ...more,
  } as FlowAnswer;
}

/**
 * Evaluates without unit data and with every sub-task closed.
 */
export function summaryOf(flow: FlowSection, answers: FlowAnswer[], completed?: Date) {
  return Flow_sectionSummary(flow, answers, start, {}, () => false, completed);
}
