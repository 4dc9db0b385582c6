/*
 * Finds the forms for a step of the visit, opens them without units and then moves on to their
 * page. The visit must have a selected location by then.
 */
import { fromHere } from "../../../router/from-here.ts";
import { Rout_toFormActivity } from "../../../router/routes/activity.ts";
import { IDB_formsReadAll } from "../../../storage/legacy-db/repositories.ts";
import { selectReportEventCampaign, store } from "../../../storage/legacy-state/state-store.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { Form_filterForms } from "../filter-forms.ts";
import { ActivityStore } from "../visit-store.ts";
import { Form_openForms } from "./open-forms.ts";

/** Opens the forms of a step: those saved with it, or else the ones for this location and campaign. */
export async function Acti_startFormTask(step: ActionType, goOn = fromHere()): Promise<void> {
  const location = ActivityStore.get().selectedStore!;
  const campaign = selectReportEventCampaign(store.getState());
  const saved = step.form;
  // Even an empty saved list counts as saved. If reading the stored forms fails, the step goes on
  // as if there were none.
  const forms =
    saved ??
    Form_filterForms(
      await IDB_formsReadAll().catch(() => []),
      step.options?.formType,
      location.id,
      campaign?.forms,
    );
  Form_openForms(forms, null);
  // The default for goOn is created when the call begins, before the wait for the stored forms.
  goOn(Rout_toFormActivity);
}
