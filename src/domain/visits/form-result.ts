import type { Form } from "../../storage/rows/form.ts";
import type { FormResult } from "../../storage/rows/visit-results.ts";

/** What was answered in the form: an entry for each question, in order. */
export function toFormResult({ id, questions }: Form): FormResult {
  return { form: id, note: "", results: questions.map(({ id, data }) => ({ question: id, answer: data })) };
}
