/*
 * Puts units picked from a list on a unit-form step, fills their forms, and takes units off again.
 * Units, sections and the open form live in ActivityStore, and changes to the units go through
 * changeUnits, which dispatches them and then saves the step. Adding has two passes: the units
 * appear first with prefilled forms, then a load in the background works smart data into them.
 * People can go on meanwhile, so the second pass reads the store anew instead of relying on what
 * the first one saw.
 */
import { err } from "../../../base/log/crash-report.ts";
import { Util_isActiveBetween } from "../../../base/util/dates.ts";
import { Util_newId } from "../../../base/util/new-id.ts";
import { fromHere } from "../../../router/from-here.ts";
import {
  isAddingUnits,
  Rout_toActivityAddUnits,
  Rout_toUnitFormActivity,
} from "../../../router/routes/activity.ts";
import { IDB_unitListRead } from "../../../storage/legacy-db/repositories.ts";
import type { Form } from "../../../storage/rows/form.ts";
import type { UnitInstance, UnitInstanceId } from "../../../storage/rows/unit-report.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { SD_fetchSmartData } from "../../smart-data/fetch-smart-data.ts";
import { Form_computeCalculations } from "../forms/calculations.ts";
import { loadSmartData } from "../forms/load-smart-data.ts";
import { Form_prefillForms } from "../forms/open-forms.ts";
import { Form_applyUnitSmartData } from "../forms/smart-answers.ts";
import { Acti_unitInstanceId, Unit_createInstance } from "../unit-instance.ts";
import { removeUnitAnswers } from "../unit-report/exhaustive-answers.ts";
import { readUnitsToAdd } from "../units-to-add.ts";
import { Acti_dispatch, ActivityStore } from "../visit-store.ts";
import { forgetBegunForms } from "./begun-forms.ts";
import { changeUnits } from "./save-units.ts";

type Step = Pick<ActionType, "id">;

/** Opens the page on which people pick units of the list. */
export async function readyAddUnits(unitListId: number): Promise<void> {
  // Called before the read, while the page of the tap is still on show. Store and route then
  // change together inside goOn.
  const goOn = fromHere();
  const data = await readUnitsToAdd(unitListId);
  goOn(() => {
    Acti_dispatch({ actionType: "READY_ADD_UNITS", data });
    Rout_toActivityAddUnits();
  });
}

/** Adds picked units to the section of their list. What smart data knows of them follows. */
export async function UF_addUnitsToUnitForm(
  step: Step,
  unitIds: readonly number[],
  unitListId: number,
  { fetchSmartData = SD_fetchSmartData } = {},
): Promise<void> {
  const list = await IDB_unitListRead(unitListId);
  // Read after the list: from here to the dispatches in changeUnits nothing awaits, so no other
  // change to the units can slip in between and be overwritten.
  const shown = ActivityStore.get().displayUnits;
  const forms = ActivityStore.get().formTemplate?.forms ?? [];
  const units = ActivityStore.get().addUnitsData.unitsLookup;
  const added = unitIds.flatMap((id) => {
    const isShown = shown.some(({ unit }) => unit.id === id);
    const entry = list?.units.find((one) => one.id === id);
    const unit = units?.get(id);
    // With 5 and 7 picked while 5 is on show, only 7 is added, unless the list allows duplicates.
    // An id that is missing from the list or the lookup is dropped silently, and so is the whole
    // pick when the list is not found.
    if ((isShown && !list?.data?.addUnitDuplicates) || !entry || !unit) return [];
    if (!Util_isActiveBetween(entry.startDate, entry.endDate)) return [];
    const instance = Unit_createInstance(
      Acti_unitInstanceId(Util_newId()),
      unit,
      { ...entry, id },
      unitListId,
    );
    // One group of forms for each unit: openUnitForm and unfinishedUnits look only at the first.
    return { ...instance, forms: [Form_prefillForms(forms, [instance])] };
  });
  const ids = added.map(({ instanceId }) => instanceId);
  const sections = ActivityStore.get().sections.map((section) =>
    section.unitListId === unitListId
      ? { ...section, sectionProducts: [...section.sectionProducts, ...ids] }
      : section,
  );
  await changeUnits(step, [...shown, ...added], sections);
  if (isAddingUnits()) Rout_toUnitFormActivity();
  // Not awaited: the units can be used already, and a load that fails is only reported.
  if (added.length > 0) fillFromSmartData(step, added, fetchSmartData).catch(err);
}

/** One load for all of them. Meanwhile people may have answered, or removed some. */
async function fillFromSmartData(
  step: Step,
  added: readonly UnitInstance[],
  fetchSmartData: typeof SD_fetchSmartData,
): Promise<void> {
  const visitId = ActivityStore.get().visitId;
  const groups = await loadSmartData(added, fetchSmartData);
  // What was loaded for one visit must not end up in the next.
  if (!groups || ActivityStore.get().visitId !== visitId) return;
  const ids = new Set(added.map(({ instanceId }) => instanceId));
  const fill = (forms: readonly Form[], unit: UnitInstance) =>
    Form_computeCalculations(Form_applyUnitSmartData(forms, [unit], groups), [unit]);
  const present = ActivityStore.get().displayUnits;
  if (!present.some(({ instanceId }) => ids.has(instanceId))) return; // another step is open
  // Starts from the units on show now. One that was removed during the load does not come back,
  // and answers saved since are what gets filled.
  const filled = present.map((unit) =>
    ids.has(unit.instanceId) ? { ...unit, forms: unit.forms.map((group) => fill(group, unit)) } : unit,
  );
  const state = ActivityStore.get().form;
  const open = added.find(({ instanceId }) => instanceId === ActivityStore.get().unitFormUnitId);
  // The open form is held apart from the forms of its unit, so it is filled from its own state,
  // and only while this step is still the current one.
  if (state && open && ActivityStore.get().currentAction?.id === step.id) {
    // With its tick the open form takes the place of the one that was added.
    Acti_dispatch({ actionType: "SET_FORM", data: { ...state, forms: fill(state.forms, open) } });
  }
  // Without sections given, changeUnits takes those in the store now, not those from before the
  // load.
  await changeUnits(step, filled);
}

/** Takes a unit off the step, with its answers. */
export async function removeUnit(step: Step, instanceId: UnitInstanceId): Promise<void> {
  const units = ActivityStore.get().displayUnits.filter((unit) => unit.instanceId !== instanceId);
  // The id leaves the units and the sections in one change, so that no section names a unit that
  // is gone.
  const sections = ActivityStore.get().sections.map((section) => ({
    ...section,
    sectionProducts: section.sectionProducts.filter((id) => id !== instanceId),
  }));
  await changeUnits(step, units, sections);
  // Comes after the save: if that fails, the unit's answers and begun forms are still there.
  await removeUnitAnswers(step.id, [instanceId]);
  await forgetBegunForms(instanceId);
}
