/*
 * Decides whether a conditional route applies, from the answer to an element or from a field of
 * the unit. Number conditions evaluate their limit as a formula and share one comparison with the
 * unit data routes. Missing values and unknown condition types or operators lead to a plain true
 * or false, so the caller needs no third case.
 */
import { Util_unreachable } from "../base/util/errors.ts";
import { Flow_isAnswerEmpty } from "./answers.ts";
import { isDeepEqual } from "./deep-equal.ts";
import { Flow_isMultiChoice } from "./element-kinds.ts";
import { Flow_evaluateFormula, type VisitedAnswers, type VisitedElements } from "./formula.ts";
import type { Comparison, RouteCondition, SubjectUnitData, UnitDataConditionalRoute } from "./model.ts";

export type Calculations = Record<string, { value: number | null; timestamp: Date }>;

export function Flow_routeConditionHolds(
  answers: VisitedAnswers,
  calculations: Calculations,
  condition: RouteCondition,
  elementId: string,
  elements: VisitedElements,
  unitData: SubjectUnitData,
): boolean {
  const answer = answers[elementId];
  switch (condition.type) {
    case "NotAnsweredRouteCondition":
      return Flow_isAnswerEmpty(answer);
    case "YesNoRouteCondition":
      return answer !== undefined && answer.value === condition.equalTo;
    case "ConfirmedRouteCondition":
      return answer !== undefined && answer.value === true;
    case "NumberRouteCondition": {
      // An existing answer wins over a calculation even when its value is null: a cleared number
      // makes the condition fail, also for "!=".
      const value = answer ? answer.value : calculations[elementId]?.value;
      const limit = Flow_evaluateFormula(condition.expression, answers, elements, unitData);
      return value != null && limit !== null && compare(value as number, condition.operator, limit);
    }
    case "ContainsChoiceRouteCondition":
      return isMultiChoice(answer) && (answer.value ?? []).includes(condition.choiceId);
    case "EqualsChoicesRouteCondition":
      // The order of the choices matters: ["y", "x"] does not equal ["x", "y"].
      return isMultiChoice(answer) && isDeepEqual(answer.value, condition.equalTo);
    case "EqualsChoiceRouteCondition":
      return answer?.type === "radio" && answer.value === condition.equalTo;
    case "ContainsStringRouteCondition":
      return answer?.type === "text-capture" && (answer.value ?? "").includes(condition.string);
    case "SectionRouteCondition":
      // A section counts as completed as soon as it has an answer, whatever its value.
      return condition.completed === (answer !== undefined);
    default:
      return Util_unreachable(condition) ?? false;
  }
}

const isMultiChoice = (answer: VisitedAnswers[string] | undefined) =>
  answer !== undefined && Flow_isMultiChoice(answer);

export function Flow_unitDataRouteHolds(route: UnitDataConditionalRoute, unitData: SubjectUnitData): boolean {
  const field = unitData[route.variableName];
  // Equality is settled before the conversion to numbers, so that texts which are no numbers can
  // be compared too.
  if (route.operator === "==") return isLooselyEqual(field, route.value);
  if (route.operator === "!=") return !isLooselyEqual(field, route.value);
  // A side that is no number becomes NaN, for which the ordering comparisons are false in both
  // directions.
  return compare(toNumber(field), route.operator, toNumber(route.value));
}

function compare(left: number, operator: Comparison, right: number): boolean {
  switch (operator) {
    case "<=":
      return left <= right;
    case "<":
      return left < right;
    case "==":
      return left === right;
    case "!=":
      return left !== right;
    case ">":
      return left > right;
    case ">=":
      return left >= right;
    default:
      return Util_unreachable(operator) ?? false;
  }
}

/** Unit data and route values come as numbers or as their texts. A field without a value is no number. */
function toNumber(value: unknown): number {
  // Number(null) would be 0, and a missing field would then pass as less than 5.
  return value == null ? Number.NaN : Number(value);
}

function isLooselyEqual(a: unknown, b: unknown): boolean {
  if (a == null || b == null) return a == null && b == null;
  // One number is enough to compare as numbers, so 5 equals "5". Two texts must match exactly: "5"
  // and "5.0" differ.
  if (typeof a === "number" || typeof b === "number") return Number(a) === Number(b);
  return a === b;
}
