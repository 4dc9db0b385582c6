import { UI_showSnackbar } from "../../../app-core/ui/snackbar.tsx";
import { err } from "../../../base/log/crash-report.ts";
import { Util_isActiveBetween } from "../../../base/util/dates.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import type { FormQuestion } from "../../../storage/rows/form.ts";
import { ActivityStore } from "../visit-store.ts";
import { isUnanswered } from "./form-answers.ts";
import { Form_leadTo, Form_validateCurrentForm } from "./form-state.ts";
import { Form_picturesSaved, Form_savePhotoAnswer } from "./photo-questions.ts";

/** Tells whether the open forms can be finished, when somebody taps the tick. If not, people see why. */
export async function Form_canFinish(): Promise<boolean> {
  await Form_picturesSaved();
  // Signatures that are drawn and not confirmed yet are confirmed now: whoever signed may have left.
  for (let drawn = nextDrawn(); drawn; drawn = nextDrawn()) {
    if (!(await Form_confirmSignature(drawn))) return false;
  }
  if (!Form_validateCurrentForm()) return false;
  const inDoubt = drawings().find(isInDoubt);
  if (inDoubt) Form_leadTo(inDoubt, I18N_pickCurrent({ enGB: "Confirm the signature, or clear it" }));
  return !inDoubt;
}

/** Several forms may ask the same question: after each one the others are looked at as they are then. */
const nextDrawn = (): FormQuestion | undefined => drawings().find((question) => !question.isTempSigSlight);

/** The questions with a drawing that nobody has confirmed. */
const drawings = (): FormQuestion[] =>
  (ActivityStore.get().form?.forms ?? [])
    .flatMap(({ questions }) => questions)
    .filter((question) => question.tempSigData && isUnanswered(question));

/** People can only be asked about what they see. */
const isInDoubt = ({ isTempSigInDoubt, startDate, endDate }: FormQuestion): boolean =>
  !!isTempSigInDoubt && Util_isActiveBetween(startDate, endDate, ActivityStore.get().form?.openedAt);

/** Answers the question with what is drawn on its pad. If that fails, the drawing stays, and people read so. */
export async function Form_confirmSignature(question: FormQuestion): Promise<boolean> {
  try {
    return (await Form_savePhotoAnswer(question, question.tempSigData!)) !== undefined;
  } catch (error) {
    err(error);
    UI_showSnackbar(I18N_pickCurrent({ enGB: "Failed to save photo" }));
    return false;
  }
}
