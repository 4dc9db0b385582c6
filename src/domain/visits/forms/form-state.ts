import { UI_showSnackbar } from "../../../app-core/ui/snackbar.tsx";
import { I18N_translate } from "../../../i18n/translate.ts";
import type { Form, FormQuestion, FormState } from "../../../storage/rows/form.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { Acti_dispatch, ActivityStore } from "../visit-store.ts";
import { Form_computeCalculations } from "./calculations.ts";
import { changeQuestions, isSameQuestion } from "./form-answers.ts";
import { Form_validateForms } from "./validate-forms.ts";

// The forms that are open, as `ActivityStore` holds them. Each answer is there at once.

function setForms(change: (forms: Form[]) => Form[], marks: Partial<FormState> = {}): void {
  const state = ActivityStore.get().form;
  Acti_dispatch({
    actionType: "SET_FORM",
    data: { ...state, forms: change(state?.forms ?? []), warning: false, missing: undefined, ...marks },
  });
}

/** Puts a changed question in its place, in every form that asks it. */
export function Form_updateQuestion(question: FormQuestion): void {
  Form_changeQuestion(question, () => question);
}

/** Changes a question as it is now: for answers that took their time. From then on the forms are to be kept. */
export function Form_changeQuestion(
  asked: FormQuestion,
  change: (question: FormQuestion) => FormQuestion,
): void {
  setForms(
    (forms) =>
      changeQuestions(forms, (question) => (isSameQuestion(question, asked) ? change(question) : question)),
    { isChanged: true },
  );
}

/** Whether there is anything to store: who only looked at the forms leaves what is stored as it is. */
export const Form_isChanged = (): boolean => !!ActivityStore.get().form?.isChanged;

/** Whether the open forms could be finished with these answers. */
export const Form_isValid = (forms: readonly Form[]): boolean => validate(forms).valid;

function validate(forms: readonly Form[]) {
  const { cameraFailed, form } = ActivityStore.get();
  return Form_validateForms(forms, cameraFailed, form?.openedAt);
}

function markChanged(isChanged: boolean): void {
  const state = ActivityStore.get().form;
  if (state) ActivityStore.change({ form: { ...state, isChanged } }); // pages do not show it
}

/** Sends the open forms to where they are kept. Whatever is changed from now on is to be sent again. */
export async function Form_send<Result>(send: () => Promise<Result>): Promise<Result> {
  const { isChanged = false, opening } = ActivityStore.get().form ?? {};
  markChanged(false);
  try {
    return await send();
  } catch (error) {
    if (isChanged && ActivityStore.get().form?.opening === opening) markChanged(true);
    throw error;
  }
}

/** Gives up the open forms: neither their answers are kept, nor what comes late for them. */
export function Form_giveUp(): void {
  const state = ActivityStore.get().form;
  if (state) ActivityStore.change({ form: { ...state, isChanged: false, opening: undefined } });
}

export function Form_recalculate(units: readonly UnitInstance[] | null): void {
  const time = ActivityStore.get().form?.openedAt;
  setForms((forms) => Form_computeCalculations(forms, units, time));
}

/** Tells whether the open forms can be finished. If not, people see what is missing. */
export function Form_validateCurrentForm(): boolean {
  const { valid, missing, forms } = validate(ActivityStore.get().form?.forms ?? []);
  if (valid) return true;
  UI_showSnackbar(I18N_translate("activity.form.fillMissingFields"));
  setForms(() => forms, { warning: true, missing });
  return false;
}

/** Leads people to a question of the open forms that lacks no answer, and tells them there what is to be done. */
export function Form_leadTo(asked: FormQuestion, text: string): void {
  const missing = { ...asked, valid: false, errorText: [text] };
  setForms((forms) => changeQuestions(forms, (question) => (question === asked ? missing : question)), {
    missing,
  });
}
