/*
 * Measures how long it takes to evaluate a report after each new answer, as a share of the time
 * for a structured clone of the same flow and answers. A generated flow supplies number inputs,
 * sums and conditional sections; the answers are then given one by one, and both kinds of work are
 * timed after each. Dividing by the clone makes the result depend less on the speed of the
 * machine.
 */
import { test } from "vitest";
import type { FlowAnswer } from "../src/engine/answer-model.ts";
import type { CalculationFormula, FlowElement, FlowSection } from "../src/engine/model.ts";
import { answer, section, step, summaryOf } from "../src/engine/test-flow.ts";
import { median, reportRatio } from "./measure.ts";

const read = (elementId: string): CalculationFormula => ({ type: "element", elementId, evaluateNullAs: 0 });
const add = (left: CalculationFormula, right: CalculationFormula): CalculationFormula => ({
  type: "operator",
  operator: "+",
  left,
  right,
});

/** Twenty sections, all but the root behind a condition; a fifth of the elements are sums, one adds up all. */
function largeFlow(size: number): { flow: FlowSection; inputs: string[] } {
  // Shared by all sections and filled in the order of the elements, so it also gives the order in
  // which the answers are given later.
  const inputs: string[] = [];
  const perSection = size / 20;
  const sectionElements = (prefix: string): FlowElement[] =>
    Array.from({ length: perSection }, (_, index) => {
      const id = `${prefix}-${index}`;
      // Every fifth element adds the two inputs before it: number 4 adds 2 and 3. With a size of
      // 500, a section has 25 elements, 5 of them sums, which makes 400 inputs in 20 sections.
      if (index % 5 === 4) {
        const [a, b] = inputs.slice(-2) as [string, string];
        return { id, type: "calculation", label: id, formula: add(read(a), read(b)) };
      }
      inputs.push(id);
      return {
        id,
        type: "number",
        label: `How much was measured at ${id}?`,
        required: true,
        min: 0,
        max: 1000,
      };
    });
  const root = sectionElements("root");
  const gate = root[0]!;
  // All 19 sections hang on the value 1 of the very first input. Its own section is made first, so
  // that this input leads the list.
  gate.showIfs = Array.from({ length: 19 }, (_, index) => ({
    value: 1,
    elements: [
      section(`section-${index}`, [step(`step-${index}`, sectionElements(`e${index}`))], { required: true }),
    ],
  }));
  // Nests to the left, as ((a + b) + c) + d, so 400 inputs give a formula 399 additions deep.
  const total = inputs.map(read).reduce(add);
  const last: FlowElement = { id: "total", type: "calculation", label: "Total", formula: total };
  return { flow: section("root", [step("root-step", [...root, last])]), inputs };
}

/** Evaluates the report after each of its answers, and compares that with a structured clone of the same. */
function measure(size: number): number {
  const { flow, inputs } = largeFlow(size);
  const given: FlowAnswer[] = [];
  const evaluations: number[] = [];
  const clones: number[] = [];
  const time = (times: number[], work: () => void) => {
    const before = performance.now();
    work();
    times.push(performance.now() - before);
  };
  for (const [index, id] of inputs.entries()) {
    // The first answer is 1 and opens all the sections, so every evaluation has the whole report
    // to deal with. The others differ from each other: index 3 gets 3.5.
    given.push(answer(id, "number", index === 0 ? 1 : index + 0.5, index));
    time(evaluations, () => summaryOf(flow, given));
    // Cloned with the same answers that were just evaluated, so both grow together from one answer
    // to all.
    time(clones, () => structuredClone({ flow, given }));
  }
  return median(evaluations) / median(clones);
}

test("evaluating a large report after each of its answers", () => {
  measure(500); // warm-up
  const rounds = Array.from({ length: 7 }, () => measure(500)); // one alone may meet other work
  reportRatio("evaluation of 500 elements / structured clone", median(rounds), 0.5);
  reportRatio("evaluation of 2000 elements / structured clone", measure(2000), 0.7);
});
