/*
 * Evaluates a calculation formula, a tree of constants, element answers, unit fields and
 * operators, to a number or null. The tree is resolved from its leaves upwards in decimals, and
 * the result becomes a plain number at the very end, so that rounding errors of binary fractions
 * do not build up on the way. A second walk over the same tree finds the time of the latest answer
 * that the formula reads.
 */
import { Util_unreachable } from "../base/util/errors.ts";
import type { FlowAnswer } from "./answer-model.ts";
import { Flow_isAnswerEmpty } from "./answers.ts";
import { Flow_choiceLabel, Flow_choiceValue } from "./choices.ts";
import { calculate, type Decimal, decimalOf, toDecimal } from "./decimal.ts";
import type { CalculationFormula, FlowElement, SubjectUnitData } from "./model.ts";

/** What a formula and a route may see: only what the walk of the section has visited before them. */
export type VisitedAnswers = Record<string, FlowAnswer>;
export type VisitedElements = ReadonlyMap<string, FlowElement>;

type ElementNode = Extract<CalculationFormula, { type: "element" }>;

export function Flow_evaluateFormula(
  formula: CalculationFormula,
  answers: VisitedAnswers,
  elements: VisitedElements,
  unitData: SubjectUnitData,
): number | null {
  const result = resolve(formula);
  return result && Number(result.toString());

  function resolve(node: CalculationFormula): Decimal | null {
    switch (node.type) {
      case "constant":
        return decimalOf(node.constant);
      case "element":
        return elementValue(node, answers[node.elementId], elements.get(node.elementId));
      case "operator": {
        const [left, right] = [resolve(node.left), resolve(node.right)];
        // A side without a value makes the whole operation null. A decimal zero still counts as a
        // value, so 0 + 1 gives 1.
        return left && right && calculate(node.operator, left, right);
      }
      case "unit-data-variable":
        return decimalOf(unitData[node.variableName]);
      default:
        return Util_unreachable(node);
    }
  }
}

function elementValue(
  { evaluateNullAs }: ElementNode,
  answer: FlowAnswer | undefined,
  element: FlowElement | undefined,
): Decimal | null {
  const fallback = decimalOf(evaluateNullAs);
  if (!answer || Flow_isAnswerEmpty(answer)) return fallback;
  switch (answer.type) {
    case "number":
      return decimalOf(answer.value);
    case "yes-no":
      if (element?.type !== "yes-no") return null;
      // A weight of 0 is kept, since `??` replaces just null and undefined; without weights yes
      // counts 1 and no counts 0.
      return decimalOf(answer.value === "yes" ? (element.yesWeight ?? 1) : (element.noWeight ?? 0));
    case "radio":
      if (element?.type !== "radio") return null;
      // A radio is read by its label alone, unlike a dropdown, whose value comes first.
      return toDecimal(Flow_choiceLabel(element.choices, answer.value!)) ?? fallback;
    case "dropdown":
    case "image-select": {
      if (element?.type !== answer.type) return null;
      // A missing limit or a limit of 0 passes, and the first choice is then read.
      if (element.maxChoices && element.maxChoices !== 1) return null;
      // This relies on the empty check above to have ruled out a null value and an empty list.
      const choiceId = answer.value![0]!;
      return (
        toDecimal(Flow_choiceValue(element.choices, choiceId)) ??
        toDecimal(Flow_choiceLabel(element.choices, choiceId)) ??
        fallback
      );
    }
    case "checkbox":
    case "confirmation":
    case "datetime":
    case "extensible-files":
    case "files-select":
    case "photo":
    case "reports":
    case "section":
    case "signature":
    case "text-capture":
    case "unit-select":
      return null;
    default:
      return Util_unreachable(answer);
  }
}

/** When the calculation counts as made: with the latest answer that it reads, if it reads any. */
export function Flow_formulaTimestamp(formula: CalculationFormula, answers: VisitedAnswers): Date | null {
  switch (formula.type) {
    case "element":
      // A cleared answer still counts with its time, because the value is not looked at.
      return answers[formula.elementId]?.timestamp ?? null;
    case "operator": {
      const left = Flow_formulaTimestamp(formula.left, answers);
      const right = Flow_formulaTimestamp(formula.right, answers);
      // With one side null the other side's time holds; with both null the result is null.
      if (!left || !right) return left ?? right;
      return new Date(Math.max(left.getTime(), right.getTime()));
    }
    case "constant":
    case "unit-data-variable":
      return null;
    default:
      return Util_unreachable(formula);
  }
}
