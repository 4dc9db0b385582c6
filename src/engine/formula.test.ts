/*
 * Checks how formulas get their numbers and how route conditions and unit data routes are decided.
 * The small builders make formula nodes, and the shared choices and elements give the lookups that
 * the evaluation needs beside the answers. The tables then run one case per row, including types
 * and operators outside the declared unions, which must give null or false instead of an error.
 */
import { describe, expect, test } from "vitest";
import type { FlowAnswer } from "./answer-model.ts";
import { Flow_evaluateFormula } from "./formula.ts";
import type { CalculationFormula, FlowElement, RouteCondition } from "./model.ts";
import { Flow_routeConditionHolds, Flow_unitDataRouteHolds } from "./routes.ts";
import { answer, at } from "./test-flow.ts";

const constant = (value: number): CalculationFormula => ({ type: "constant", constant: value });
/**
 * Without a second argument `evaluateNullAs` is undefined, so an element with nothing given makes
 * the formula null.
 */
const read = (elementId: string, evaluateNullAs?: number): CalculationFormula => ({
  type: "element",
  elementId,
  evaluateNullAs,
});
const operate = (operator: "+" | "-" | "*" | "/", left: CalculationFormula, right: CalculationFormula) =>
  ({ type: "operator", operator, left, right }) as const;

/**
 * The first choice has a label and a value that differ, so a result of 10 or 7 tells which of them
 * was read. The second has no value, and its label merely begins like a number.
 */
const choices = [
  { id: "ten", label: "10", value: 7 },
  { id: "odd", label: "1.2.3" },
];
/**
 * The three dropdowns differ in `maxChoices` alone. The elements "cleared" and "number" are absent
 * on purpose of the lookup: a number answer is read without its element.
 */
const elements = new Map<string, FlowElement>(
  [
    { id: "yes", type: "yes-no", label: "" },
    { id: "weighted", type: "yes-no", label: "", yesWeight: 5, noWeight: 2 },
    { id: "radio", type: "radio", label: "", choices },
    { id: "one", type: "dropdown", label: "", choices, maxChoices: 1 },
    { id: "unlimited", type: "dropdown", label: "", choices },
    { id: "several", type: "dropdown", label: "", choices, maxChoices: 3 },
  ].map((element) => [element.id, element as FlowElement]),
);

/**
 * Answers are keyed by element id, as the evaluation looks them up; a later answer to the same
 * element would replace an earlier one.
 */
function record(...answers: FlowAnswer[]): Record<string, FlowAnswer> {
  return Object.fromEntries(answers.map((given) => [given.element, given]));
}

describe("a formula", () => {
  const answers = record(
    answer("yes", "yes-no", "yes"),
    answer("weighted", "yes-no", "no"),
    answer("radio", "radio", "ten"),
    answer("one", "dropdown", ["ten"]),
    answer("unlimited", "dropdown", ["ten"]),
    answer("several", "dropdown", ["ten"]),
    answer("cleared", "number", null),
    answer("number", "number", 2.5),
  );
  // The pressure is a text, so the case that reads it also covers the conversion to a number.
  const unit = { pressure: "4.5", name: "Boiler" };
  test.each<[string, CalculationFormula, number | null]>([
    ["yes without a weight", operate("+", read("yes"), read("number")), 3.5],
    ["no with a weight", read("weighted"), 2],
    ["a radio's label", read("radio"), 10],
    ["a dropdown's value before its label", read("one"), 7],
    ["a dropdown without a limit", read("unlimited"), 7],
    ["a choice of several", read("several", 3), null],
    ["nothing given", operate("+", read("cleared"), constant(1)), null],
    ["nothing given, with a stand-in", operate("+", read("cleared", 0), constant(1)), 1],
    ["decimals", operate("+", constant(0.1), constant(0.2)), 0.3],
    ["a quotient", operate("/", constant(1), constant(3)), 1 / 3],
    ["a small quotient", operate("/", constant(1), constant(3e15)), 1 / 3e15],
    ["a division by zero", operate("/", constant(1), constant(0)), null],
    ["a field of the unit", { type: "unit-data-variable", variableName: "pressure" }, 4.5],
    ["a field that is no number", { type: "unit-data-variable", variableName: "name" }, null],
    ["a kind of node from a newer server", { type: "power" } as unknown as CalculationFormula, null],
  ])("with %s", (_, formula, value) => {
    expect(Flow_evaluateFormula(formula, answers, elements, unit)).toBe(value);
  });

  test("takes a label that only looks like a number for none", () => {
    const odd = record(answer("radio", "radio", "odd"));
    expect(Flow_evaluateFormula(read("radio", 1), odd, elements, {})).toBe(1);
  });
});

// A row holds its name, the condition, the answer to element "a" and the expected outcome. A null
// in place of the answer means that none was recorded, which differs from an answer whose value is
// null.
test.each<[string, RouteCondition, FlowAnswer | null, boolean]>([
  ["cleared", { type: "NotAnsweredRouteCondition" }, answer("a", "number", null), true],
  ["chosen", { type: "YesNoRouteCondition", equalTo: "yes" }, answer("a", "yes-no", "yes"), true],
  ["not confirmed", { type: "ConfirmedRouteCondition" }, null, false],
  [
    "one of the choices",
    { type: "ContainsChoiceRouteCondition", choiceId: "x" },
    answer("a", "checkbox", ["y", "x"]),
    true,
  ],
  [
    "another order",
    { type: "EqualsChoicesRouteCondition", equalTo: ["x", "y"] },
    answer("a", "checkbox", ["y", "x"]),
    false,
  ],
  ["a radio's choice", { type: "EqualsChoiceRouteCondition", equalTo: "x" }, answer("a", "radio", "x"), true],
  [
    "other case",
    { type: "ContainsStringRouteCondition", string: "Leak" },
    answer("a", "text-capture", "a leak"),
    false,
  ],
  ["section open", { type: "SectionRouteCondition", completed: false }, null, true],
  [
    "a cleared number",
    { type: "NumberRouteCondition", operator: "!=", expression: constant(1) },
    answer("a", "number", null),
    false,
  ],
  ["a newer condition", { type: "Unheard" } as unknown as RouteCondition, answer("a", "number", 1), false],
])("route condition: %s", (_, condition, given, holds) => {
  const answers = given ? record(given) : {};
  expect(Flow_routeConditionHolds(answers, {}, condition, "a", elements, {})).toBe(holds);
});

test("a number condition reads a calculated value where there is no answer", () => {
  // The limit is 3: a calculated 4 lies above it, while a missing calculation leaves nothing to
  // compare and the condition fails.
  const condition: RouteCondition = { type: "NumberRouteCondition", operator: ">", expression: constant(3) };
  const holds = (calculations: Record<string, { value: number; timestamp: Date }>) =>
    Flow_routeConditionHolds({}, calculations, condition, "sum", elements, {});
  expect(holds({ sum: { value: 4, timestamp: at(0) } })).toBe(true);
  expect(holds({})).toBe(false);
});

// Undefined and null count as equal, but neither equals 0 nor is less than 5, as it would be if a
// missing field were read as zero. Spaces around a number do not matter, and an unknown operator
// never holds.
test.each<[unknown, string, unknown, boolean]>([
  [5, "==", "5", true],
  ["5", "==", "5", true],
  [undefined, "==", null, true],
  [undefined, "==", 0, false],
  [undefined, "<", 5, false],
  [" 4 ", "<", 5, true],
  ["old", "<=", 5, false],
  [5, "!=", "6", true],
  [5, "~", 5, false],
])("unit data %j %s %j holds: %s", (field, operator, value, holds) => {
  // The cast lets the table pass operators such as "~" that the route type forbids.
  const route = {
    type: "UnitDataConditionalRoute",
    variableName: "age",
    operator,
    value,
    routeTo: "s",
  } as never;
  expect(Flow_unitDataRouteHolds(route, { age: field })).toBe(holds);
});
