/*
 * Checks how often Evaluation does its work, and which sub-tasks it takes for open. The first test
 * wraps the real summary function in a spy, so the results are genuine while the calls can be
 * counted.
 */
import { expect, test, vi } from "vitest";
import { Flow_sectionSummary } from "../../../engine/summary.ts";
import { answer } from "../../../engine/test-flow.ts";
import { Evaluation } from "./evaluation.ts";
import { element, flowOf, reportOf } from "./test-execution.ts";

test("answers are evaluated once, also when they lead in a circle or lose one that was replaced", () => {
  const evaluate = vi.fn(Flow_sectionSummary);
  const evaluation = new Evaluation(evaluate);
  const report = reportOf(flowOf(element("name", "text-capture")));
  const answers = [answer("name", "text-capture", "a"), answer("name", "text-capture", "b", 2)];
  const summary = evaluation.summaryOf(report, answers);
  // A new list, which would be evaluated afresh if carryOver did not hand on what is known of the
  // old one.
  const rest = answers.slice(1);
  evaluation.carryOver(answers, rest);
  expect(evaluation.summaryOf(report, rest)).toBe(summary);
  expect(evaluate).toHaveBeenCalledTimes(1);

  const circle = flowOf();
  // The step leads to itself, which makes the evaluation throw.
  circle.steps[0]!.defaultRoute = circle.steps[0]!.id;
  for (let time = 0; time < 2; time++) {
    expect(() => evaluation.summaryOf(reportOf(circle), rest)).toThrow("already visited");
  }
  const looping = reportOf(circle);
  for (let time = 0; time < 2; time++) {
    expect(() => evaluation.summaryOf(looping, rest)).toThrow("already visited");
  }
  // One call for the first summary, two for the new report in each round of the first loop, and
  // one for the looping report, whose failure is remembered: 1 + 2 + 1 = 4.
  expect(evaluate).toHaveBeenCalledTimes(4);
});

test("a sub-task counts as open by its state, and never while a completed report is edited", () => {
  const flow = flowOf(element("cranes", "flow"));
  const subtaskReports = new Map([["crane-4", { id: "crane-4", status: "open" } as any]]);
  // The unknown id is missing from the map, so it does not count as open, and only one failure is
  // expected.
  const answers = [answer("cranes", "reports", ["crane-4", "unknown"])];
  const reasons = (completionDate?: Date) =>
    new Evaluation()
      .summaryOf(reportOf(flow, { subtaskReports, completionDate }), answers)
      .validationFailures.map(({ reason }) => reason);
  expect(reasons()).toEqual(["incompleteSubtask"]);
  expect(reasons(new Date())).toEqual([]);
});
