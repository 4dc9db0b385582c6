/*
 * Collects issue ids from the routes that the answered steps take in the flow; a last question
 * that still waits for its answer adds none.
 */
import type { ProcessFlow, ProcessFlowStep } from "../../../../storage/rows/process-flow.ts";
import { questionOf, routesTaken } from "./routes.ts";
import { answeredSteps } from "./trail.ts";

/** The issues that the answers have chosen or brought about. */
export function answeredIssues(flow: ProcessFlow, trail: readonly ProcessFlowStep[]): Set<number> {
  return new Set(
    routesTaken(flow, answeredSteps(trail)).flatMap(({ question, answer, route }) => {
      // Only under a select-issue question are the values of a choice issue ids.
      const isChoice = questionOf(flow, question).type === "select-issue" && answer?.type === "choice";
      return [...(route.add?.issues ?? []), ...(isChoice ? answer.value : [])];
    }),
  );
}
