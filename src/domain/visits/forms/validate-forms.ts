import { Util_isActiveBetween } from "../../../base/util/dates.ts";
import type { Form, FormQuestion } from "../../../storage/rows/form.ts";
import { canBeAnswered, changeQuestions, isUnanswered } from "./form-answers.ts";
import { Form_numberRangeErrors } from "./number-answers.ts";

/** Marks every question that was asked at that time, and tells whether the forms can be finished, or what is missing. */
export function Form_validateForms(
  forms: readonly Form[],
  cameraFailed: boolean,
  time?: number,
): { valid: boolean; missing?: FormQuestion; forms: Form[] } {
  let missing: FormQuestion | undefined;
  const marked = changeQuestions(forms, (question) => {
    const checked = check(question, cameraFailed, time);
    if (checked.blocks) missing ??= checked.question;
    return checked.question;
  });
  return { valid: !missing, missing, forms: marked };
}

function check(
  question: FormQuestion,
  cameraFailed: boolean,
  time: number | undefined,
): { question: FormQuestion; blocks: boolean } {
  const { type, mandatory, startDate, endDate } = question;
  const passed = { question: { ...question, valid: true }, blocks: false };
  if (!Util_isActiveBetween(startDate, endDate, time)) return passed;
  const errorText = type === "number" ? Form_numberRangeErrors(question) : [];
  if (errorText.length > 0) return { question: { ...question, valid: false, errorText }, blocks: true };
  if (!isUnanswered(question)) return passed;
  const isRequired = mandatory && canBeAnswered(question) && !(type === "image" && cameraFailed);
  // Nobody has to do anything about a calculation, but people may wonder why it shows nothing.
  if (!isRequired && type !== "calculation") return passed;
  return { question: { ...question, valid: false }, blocks: !!isRequired };
}
