import { Util_isActiveBetween } from "../../../base/util/dates.ts";
import type { Form, FormQuestion } from "../../../storage/rows/form.ts";
import { changeQuestions, isUnanswered } from "./form-answers.ts";
import { Form_numberRangeErrors } from "./number-answers.ts";

/** Marks every question, and tells whether the forms can be finished. */
export function Form_validateForms(
  forms: readonly Form[],
  cameraFailed: boolean,
): { valid: boolean; forms: Form[] } {
  let valid = true;
  const marked = changeQuestions(forms, (question) => {
    const checked = check(question, cameraFailed);
    if (checked.blocks) valid = false;
    return checked.question;
  });
  return { valid, forms: marked };
}

function check(question: FormQuestion, cameraFailed: boolean): { question: FormQuestion; blocks: boolean } {
  const { type, mandatory, startDate, endDate, dataSources } = question;
  const passed = { question: { ...question, valid: true }, blocks: false };
  if (!Util_isActiveBetween(startDate, endDate)) return passed;
  const errorText = type === "number" ? Form_numberRangeErrors(question) : [];
  if (errorText.length > 0) return { question: { ...question, valid: false, errorText }, blocks: true };
  if (!isUnanswered(question)) return passed;
  // Not mandatory, but people may wonder why it shows nothing.
  if (type === "calculation" && !mandatory) return { question: { ...question, valid: false }, blocks: false };
  const cannotBeAnswered =
    (type === "image" && cameraFailed) || (type === "smart-select" && !dataSources?.length); // nothing is known
  if (!mandatory || cannotBeAnswered) return passed;
  return { question: { ...question, valid: false }, blocks: true };
}
