import { heldValue } from "../../base/held-value.ts";
import type { VisitAnswers } from "../../reports/exhaustive-answers.ts";
import { Rout_toUnitForm } from "../../router/routes/activity.ts";
import type { UnitInstance } from "../../storage/rows/unit-report.ts";
import { Acti_dispatch, ActivityStore } from "../activity-store.ts";
import { Form_openForms } from "../forms/open-forms.ts";

/** What was answered in the open forms, for the visit's answers. As the forms, it stays when people look elsewhere. */
export const openAnswers = heldValue<VisitAnswers>(() => ({}));

/** Opens the forms of a unit, as they were saved or as they begin. */
export function openUnitForm(unit: UnitInstance): void {
  const [saved] = unit.forms;
  openAnswers.reset();
  if (saved) Acti_dispatch({ actionType: "SET_FORM", data: { forms: saved, warning: false } });
  else Form_openForms(ActivityStore.getFormTemplate()?.forms ?? [], [unit]);
  Acti_dispatch({ actionType: "SET_UNIT_FORM_UNIT_ID", data: unit.instanceId });
  Rout_toUnitForm();
}
