/*
 * Fills the visit's store with the units, sections and forms of a step, then opens its page. A
 * saved result supplies all three; without one, they are built from the lists and forms on the
 * device. The reads come before the first dispatch, so one that fails leaves the store as it was.
 */
import type { GoOn } from "../../../router/from-here.ts";
import { Rout_toUnitFormActivity } from "../../../router/routes/activity.ts";
import {
  IDB_formsReadAll,
  IDB_taskReportRead,
  IDB_unitListsReadAll,
  IDB_unitTypeRead,
} from "../../../storage/legacy-db/repositories.ts";
import { selectReportEventCampaign, store } from "../../../storage/legacy-state/state-store.ts";
import type { UnitFormReport } from "../../../storage/rows/visit-results.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { Form_filterForms } from "../filter-forms.ts";
import { Acti_dispatch, ActivityStore } from "../visit-store.ts";
import { readListedUnits } from "./listed-units.ts";
import { Acti_buildUnitListSections, Acti_unitListsForAction } from "./unit-list-sections.ts";

/** Opens the units of the step with their forms, as they were saved or as they begin. */
export async function beginUnitFormStep(step: ActionType, goOn: GoOn): Promise<void> {
  const saved = (await IDB_taskReportRead(step.id))?.report;
  // A result of another type ends the opening with an error, where a missing one begins a new
  // report.
  if (saved && saved.type !== "unit-form") throw new Error("report is not unit form");
  const typeId = step.options?.targetUnitTypeId;
  const unitType = typeId == null ? undefined : await IDB_unitTypeRead(typeId);
  const { displayUnits, sections, displayForm } = saved ?? (await newReport(step));
  if (unitType) Acti_dispatch({ actionType: "SET_TARGET_UNIT_TYPE", data: unitType });
  Acti_dispatch({ actionType: "SET_DISPLAY_UNITS", data: displayUnits });
  Acti_dispatch({ actionType: "SET_SECTIONS", data: sections });
  Acti_dispatch({ actionType: "SET_FORM_TEMPLATE", data: displayForm });
  ActivityStore.change({ unitFormUnitId: undefined }); // the open forms may be another step's
  goOn(Rout_toUnitFormActivity);
}

/**
 * Nothing is saved here: a step that is opened again before its first save gets units with new
 * instance ids.
 */
async function newReport(step: ActionType): Promise<Omit<UnitFormReport, "type">> {
  const locationId = ActivityStore.get().selectedStore!.id;
  const campaign = selectReportEventCampaign(store.getState());
  // Neither read needs the other, so they run together; if one fails, no report is made.
  const [allLists, allForms] = await Promise.all([IDB_unitListsReadAll(), IDB_formsReadAll()]);
  const lists = Acti_unitListsForAction(allLists, locationId, campaign, step);
  const forms = Form_filterForms(allForms, step.options?.formType, locationId, campaign?.forms);
  // The lists have to be chosen first, as the ids of the units to read come from them.
  const units = await readListedUnits(lists);
  return { ...Acti_buildUnitListSections(lists, units), displayForm: { warning: false, forms } };
}
