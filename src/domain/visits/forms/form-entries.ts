import { I18N_slug } from "../../../i18n/translate.ts";
import type { Form, FormQuestion } from "../../../storage/rows/form.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { Rpts_buildExhaustiveAnswers, type VisitAnswers } from "../unit-report/exhaustive-answers.ts";
import { type AnswerValue, Form_answerValue } from "./answer-value.ts";

/** Where forms are answered. */
export type FormPlace = {
  /** The units that the forms are about, or null for a location. */
  units: readonly UnitInstance[] | null;
  activityId?: number;
  /** The question of a process flow that asks with these forms, and how often it was met before. */
  pfNodeId?: number;
  cycleId?: number;
};

/** An answer for those of the visit. Null takes it out of them. */
export function questionEntries(
  { units, activityId, pfNodeId, cycleId }: FormPlace,
  { formId, question }: { formId: number; question: FormQuestion },
  value: AnswerValue | null,
): VisitAnswers {
  const entries = Rpts_buildExhaustiveAnswers({
    label: I18N_slug(question.label),
    value: value ?? { type: "string", value: undefined },
    activityId,
    pfNodeId,
    cycleId,
    formId,
    formQuestionId: question.id,
    subject: units
      ? { type: "units", units: units.map(({ unit, instanceId }) => ({ id: unit.id, instance: instanceId })) }
      : { type: "location" },
  });
  return value ? entries : Object.fromEntries(Object.keys(entries).map((key) => [key, null]));
}

/** All that the forms say. */
export function formEntries(place: FormPlace, forms: readonly Form[]): VisitAnswers {
  const entries = forms.flatMap(({ id: formId, questions }) =>
    questions.map((question) => {
      const value = question.data === undefined ? null : Form_answerValue(question);
      return questionEntries(place, { formId, question }, value);
    }),
  );
  return Object.assign({}, ...entries);
}
