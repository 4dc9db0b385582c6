import { FormQuestionType } from "../../../base/value-sets.ts";
import type { Form, FormQuestion } from "../../../storage/rows/form.ts";

export const isUnanswered = ({ data }: FormQuestion): boolean =>
  data === undefined || data === null || data === "" || (Array.isArray(data) && data.length === 0);

const choices: string[] = ["select", "radio", "checkbox", "autocomplete-multi-select", "smart-select"];

/** Whether the question has a field to answer it with, and something to choose from if that is needed. */
export const canBeAnswered = ({ type, dataSources, isUnanswerable }: FormQuestion): boolean =>
  !isUnanswerable &&
  Object.values(FormQuestionType).includes(type) &&
  !(choices.includes(type) && !dataSources?.length);

/** The number that an answer begins with: "12 kg" gives 12. Null when there is none. */
export function leadingNumber(answer: unknown): number | null {
  const number = Number.parseFloat(String(answer));
  return Number.isFinite(number) ? number : null;
}

/** Questions that do not change stay the same records, so that their cards need not be drawn again. */
export function changeQuestions(
  forms: readonly Form[],
  change: (question: FormQuestion, form: Form) => FormQuestion,
): Form[] {
  return forms.map((form) => ({
    ...form,
    questions: form.questions.map((question) => change(question, form)),
  }));
}

/** Several forms may ask the same question. Ids alone do not tell: each form counts its own. */
export const isSameQuestion = (one: FormQuestion, other: FormQuestion): boolean =>
  one.id === other.id && one.type === other.type && one.label === other.label;
