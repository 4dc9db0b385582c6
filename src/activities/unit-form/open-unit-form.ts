import { Rout_toUnitForm } from "../../router/routes/activity.ts";
import type { UnitInstance } from "../../storage/rows/unit-report.ts";
import { Acti_dispatch, ActivityStore } from "../activity-store.ts";
import { Form_openForms } from "../forms/open-forms.ts";

/** Opens the forms of a unit, as they were saved or as they begin. */
export function openUnitForm(unit: UnitInstance): void {
  const [saved] = unit.forms;
  if (saved) Acti_dispatch({ actionType: "SET_FORM", data: { forms: saved, warning: false } });
  else Form_openForms(ActivityStore.getFormTemplate()?.forms ?? [], [unit]);
  Acti_dispatch({ actionType: "SET_UNIT_FORM_UNIT_ID", data: unit.instanceId });
  Rout_toUnitForm();
}
