/*
 * Saves the value of a step under the slug of its name, merged into the visit's exhaustive answers
 * with the location as its subject.
 */
import { I18N_slug } from "../../i18n/translate.ts";
import type { ActionType } from "../../storage/rows/workflow.ts";
import type { AnswerValue } from "./forms/answer-value.ts";
import {
  Rpts_buildExhaustiveAnswers,
  Rpts_mergeExhaustiveAnswers,
} from "./unit-report/exhaustive-answers.ts";

/** Keeps what a step itself says among the answers of the visit. */
export function keepStepAnswer(
  { id, name }: ActionType,
  value: AnswerValue,
  visitId: string | undefined,
): Promise<void> {
  // Without the const assertion, the type would widen to string.
  const subject = { type: "location" } as const;
  return Rpts_mergeExhaustiveAnswers(
    Rpts_buildExhaustiveAnswers({ label: I18N_slug(name), value, activityId: id, subject }),
    visitId,
  );
}
