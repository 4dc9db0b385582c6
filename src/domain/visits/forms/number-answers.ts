/*
 * Checks a number answer against the range of its question, and rounds typed numbers to a step. An
 * empty answer gives no errors, and text that cannot be rounded comes back unchanged.
 */
import { decimalOf, toDecimal } from "../../../engine/decimal.ts";
import { I18N_translate } from "../../../i18n/translate.ts";
import type { FormQuestion } from "../../../storage/rows/form.ts";
import { isUnanswered, leadingNumber } from "./form-answers.ts";

/** What is wrong with a number. An empty answer is none of its business. */
export function Form_numberRangeErrors(question: FormQuestion): string[] {
  const range = question.validation?.range;
  if (!range || isUnanswered(question)) return [];
  const number = leadingNumber(question.data);
  if (number === null) return [I18N_translate("activity.form.numNaN")];
  const { start, end } = range;
  // Both bounds are allowed values themselves, and a null or undefined one leaves its side open.
  const isAbove = end != null && number > end;
  const isBelow = start != null && number < start;
  if (start != null && end != null && (isAbove || isBelow)) {
    return [I18N_translate("activity.form.numMinMax", [start, end])];
  }
  if (isAbove) {
    return [
      end === 0 ? I18N_translate("activity.form.numMax0") : I18N_translate("activity.form.numMax", [end]),
    ];
  }
  if (isBelow) {
    return [
      start === 0 ? I18N_translate("activity.form.numMin0") : I18N_translate("activity.form.numMin", [start]),
    ];
  }
  return [];
}

/** The nearest multiple of the step; halves go down, and negative numbers towards zero. */
export function Form_roundToStep(text: string, step: unknown): string {
  const value = toDecimal(text);
  const size = decimalOf(step);
  if (!value || !size || size.eq(0)) return text;
  // With step 5, "13" leaves a rest of 3, more than 2.5, so 10 is raised to 15; "12.5" leaves
  // exactly 2.5 and gives 10.
  const rest = value.mod(size);
  if (rest.eq(0)) return text;
  const lower = value.minus(rest);
  return (rest.gt(size.div(2)) ? lower.plus(size) : lower).toFixed();
}
