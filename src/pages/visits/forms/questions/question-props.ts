import type { AnswerValue } from "../../../../domain/visits/forms/answer-value.ts";
import { Form_recalculate, Form_updateQuestion } from "../../../../domain/visits/forms/form-state.ts";
import type { FormQuestion } from "../../../../storage/rows/form.ts";
import type { UnitInstance } from "../../../../storage/rows/unit-report.ts";

/** What every kind of question gets. */
export type FormQuestionProps = {
  element: FormQuestion;
  /** The units that the form is about, or null for a location. */
  units: readonly UnitInstance[] | null;
  /** Opens the camera for the question. */
  setActiveImageQuestion: (question: FormQuestion) => void;
  /** Called with each answer, to add it to those of the visit, and with null when it was taken back. */
  exhaustiveAnswerAdd: (value: AnswerValue | null) => void;
};

type Answered = Pick<FormQuestionProps, "element" | "units">;

/** Answers a question; the calculations follow. */
export function changeValue({ element, units }: Answered, data: unknown): void {
  Form_updateQuestion({ ...element, data, valid: true });
  Form_recalculate(units);
}
