import { heldValue } from "../../../base/held-value.ts";
import { fromHere } from "../../../router/from-here.ts";
import { Rout_toUnitForm } from "../../../router/routes/activity.ts";
import { Rpts_openReportRead } from "../../../storage/main-db/open-report.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { Form_openForms, Form_showForms } from "../forms/open-forms.ts";
import type { VisitAnswers } from "../unit-report/exhaustive-answers.ts";
import { inTurn } from "../unit-report/turns.ts";
import { Acti_dispatch, ActivityStore } from "../visit-store.ts";

/** What was answered in the open forms, for the visit's answers. As the forms, it stays when people look elsewhere. */
export const openAnswers = heldValue<VisitAnswers>(() => ({}));

/**
 * Opens the forms of a unit, as somebody has left them, as they were saved or as they begin. The second of two taps does
 * nothing: it would empty what the first has opened.
 */
export function openUnitForm(unit: UnitInstance, goOn = fromHere()): Promise<void> {
  return inTurn(async () => {
    const begun = (await Rpts_openReportRead())?.begunForms?.[unit.instanceId];
    const [saved] = unit.forms;
    goOn(() => {
      openAnswers.set(begun?.answers ?? {});
      if (saved && !begun) Form_showForms(saved);
      else Form_openForms(begun?.forms ?? ActivityStore.get().formTemplate?.forms ?? [], [unit]);
      Acti_dispatch({ actionType: "SET_UNIT_FORM_UNIT_ID", data: unit.instanceId });
      Rout_toUnitForm();
    });
  });
}
