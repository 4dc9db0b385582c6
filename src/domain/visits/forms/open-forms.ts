import { Util_newId } from "../../../base/util/new-id.ts";
import type { Form } from "../../../storage/rows/form.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { SD_fetchSmartData } from "../../smart-data/fetch-smart-data.ts";
import { Acti_dispatch, ActivityStore } from "../visit-store.ts";
import { Form_computeCalculations } from "./calculations.ts";
import { changeQuestions, isUnanswered } from "./form-answers.ts";
import { loadSmartData } from "./load-smart-data.ts";
import { Form_applyLocationSmartData, Form_applyUnitSmartData } from "./smart-answers.ts";

/**
 * What a form knows by itself when it is opened: its calculations, and dates that mean this moment until somebody
 * corrects them.
 */
export function Form_prefillForms(forms: readonly Form[], units: readonly UnitInstance[] | null): Form[] {
  return changeQuestions(Form_computeCalculations(forms, units), (question) => {
    if (question.type !== "date" || question.prefill !== "now" || !isUnanswered(question)) return question;
    const now = new Date();
    return { ...question, data: question.includeTime ? now : new Date(now.setHours(0, 0, 0, 0)) };
  });
}

/** Shows forms just as they are. Gives the name of this opening. */
export function Form_showForms(forms: Form[]): string {
  const opening = Util_newId();
  Acti_dispatch({ actionType: "SET_FORM", data: { forms, warning: false, opening, openedAt: Date.now() } });
  return opening;
}

/**
 * Opens forms to be filled in, about the visited location or, when they are given, about units. They show at once.
 * What smart data knows joins them when it comes, if they are still open, where nobody has answered yet.
 */
export function Form_openForms(
  forms: readonly Form[],
  units: readonly UnitInstance[] | null,
  { fetchSmartData = SD_fetchSmartData } = {},
): void {
  const opening = Form_showForms(Form_prefillForms(forms, units));
  if (!forms.some(({ questions }) => questions.some(({ smartData }) => smartData?.key))) return;
  void loadSmartData(units, fetchSmartData).then((groups) => {
    const state = ActivityStore.get().form;
    if (!groups || state?.opening !== opening) return;
    const filled = units
      ? Form_applyUnitSmartData(state.forms, units, groups)
      : Form_applyLocationSmartData(state.forms, groups[0]?.data ?? []);
    Acti_dispatch({
      actionType: "SET_FORM",
      data: { ...state, forms: Form_computeCalculations(filled, units, state.openedAt) },
    });
  });
}
