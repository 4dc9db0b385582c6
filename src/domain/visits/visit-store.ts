import { AppDispatcher, PageStore } from "../../base/dispatcher.ts";
import { heldValue } from "../../base/held-value.ts";
import type { FormState } from "../../storage/rows/form.ts";
import type { UnitType } from "../../storage/rows/legacy-unit.ts";
import type { Location } from "../../storage/rows/location.ts";
import type { ReportSection, UnitInstance, UnitInstanceId } from "../../storage/rows/unit-report.ts";
import type { ActionType, Activity, ActivityWorkflow } from "../../storage/rows/workflow.ts";
import {
  Acti_emptyUnitSelection,
  Unit_buildFilterTree,
  Unit_toggleFilterUnit,
  type UnitFilterTree,
  type UnitsToAdd,
} from "./unit-filter-tree.ts";

/** What each action carries. */
type ActivityActions = {
  SET_ACTIVITY: ActivityWorkflow | undefined;
  SET_ACTION_TYPES: ActionType[];
  SET_CURRENT_ACTION: Activity;
  CANCEL_REPORT: undefined;
  SET_STORE: Location;
  SET_FORM: FormState;
  SET_CAMERA_FAILED: boolean;
  SET_DISPLAY_UNITS: UnitInstance[];
  SET_TARGET_UNIT_TYPE: UnitType;
  SET_SECTIONS: ReportSection[];
  SET_UNIT_FORM_UNIT_ID: UnitInstanceId;
  SET_FORM_TEMPLATE: FormState;
  READY_ADD_UNITS: UnitsToAdd;
  SELECT_ALL_BY_TYPE: { unitId: number };
};

export type ActivityActionTypes = keyof ActivityActions;

/** Tells the page stores of one change. */
export function Acti_dispatch<Type extends ActivityActionTypes>(
  action: { actionType: Type } & (undefined extends ActivityActions[Type]
    ? { data?: ActivityActions[Type] }
    : { data: ActivityActions[Type] }),
): void {
  AppDispatcher.dispatch(action);
}

const fields = {
  visitId: heldValue<string | undefined>(() => undefined),
  selectedStore: heldValue<Location | undefined>(() => undefined),
  activity: heldValue<ActivityWorkflow | undefined>(() => undefined),
  actionTypes: heldValue<ActionType[]>(() => []),
  currentAction: heldValue<Activity | undefined>(() => undefined),
  form: heldValue<FormState | undefined>(() => undefined),
  cameraFailed: heldValue(() => false),
  sections: heldValue<ReportSection[]>(() => []),
  displayUnits: heldValue<UnitInstance[]>(() => []),
  targetUnitType: heldValue<UnitType | undefined>(() => undefined),
  unitFormUnitId: heldValue<UnitInstanceId | undefined>(() => undefined),
  formTemplate: heldValue<FormState | undefined>(() => undefined),
  addUnitsData: heldValue<UnitFilterTree>(() => Acti_emptyUnitSelection()),
};

/**
 * The open visit as its pages share it: the "store" of some names is the visited location. What has to outlive a
 * restart is in the stored visit. Setters tell nobody; actions do.
 */
class VisitStore extends PageStore {
  /** Names the open visit to whatever is stored for it later. */
  getVisitId = fields.visitId.get;
  setVisitId = fields.visitId.set;
  getSelectedStore = fields.selectedStore.get;
  setSelectedStore = fields.selectedStore.set;
  getActivity = fields.activity.get;
  setActivity = fields.activity.set;
  getActionTypes = fields.actionTypes.get;
  setActionTypes = fields.actionTypes.set;
  /** The step that is being done. */
  getCurrentAction = fields.currentAction.get;
  getCurrentTask = fields.currentAction.get;
  setCurrentAction = fields.currentAction.set;
  getForm = fields.form.get;
  setForm = fields.form.set;
  getCameraFailed = fields.cameraFailed.get;
  setCameraFailed = fields.cameraFailed.set;
  getSections = fields.sections.get;
  setSections = fields.sections.set;
  getDisplayUnits = fields.displayUnits.get;
  setDisplayUnits = fields.displayUnits.set;
  getTargetUnitType = fields.targetUnitType.get;
  getUnitFormUnitId = fields.unitFormUnitId.get;
  setUnitFormUnitId = fields.unitFormUnitId.set;
  getFormTemplate = fields.formTemplate.get;
  setFormTemplate = fields.formTemplate.set;
  getAddUnitsData = fields.addUnitsData.get;

  hasCurrentActivity(): boolean {
    return !!fields.activity.get();
  }

  setTargetUnitType(unitType: UnitType): void {
    fields.targetUnitType.set(unitType);
    fields.addUnitsData.set({ ...fields.addUnitsData.get(), targetUnitTypeId: unitType.id });
  }

  readyAddUnits(units: UnitsToAdd): void {
    fields.addUnitsData.set(Unit_buildFilterTree(fields.addUnitsData.get(), units));
  }

  selectAllByType(unitId: number): void {
    Unit_toggleFilterUnit(fields.addUnitsData.get(), unitId);
  }

  cancelActivity(): void {
    fields.visitId.set(undefined);
    fields.selectedStore.set(undefined);
    fields.activity.set(undefined);
    fields.currentAction.set(undefined);
    fields.actionTypes.set([]);
  }

  deleteStoreData(): void {
    for (const field of Object.values(fields)) field.reset();
  }
}

export const ActivityStore = new VisitStore();

const changes: { [Type in ActivityActionTypes]: (data: ActivityActions[Type]) => void } = {
  SET_ACTIVITY: fields.activity.set,
  SET_ACTION_TYPES: fields.actionTypes.set,
  SET_CURRENT_ACTION: fields.currentAction.set,
  CANCEL_REPORT: () => ActivityStore.cancelActivity(),
  SET_STORE: fields.selectedStore.set,
  SET_FORM: fields.form.set,
  SET_CAMERA_FAILED: fields.cameraFailed.set,
  SET_DISPLAY_UNITS: fields.displayUnits.set,
  SET_TARGET_UNIT_TYPE: (unitType) => ActivityStore.setTargetUnitType(unitType),
  SET_SECTIONS: fields.sections.set,
  SET_UNIT_FORM_UNIT_ID: fields.unitFormUnitId.set,
  SET_FORM_TEMPLATE: fields.formTemplate.set,
  READY_ADD_UNITS: (units) => ActivityStore.readyAddUnits(units),
  SELECT_ALL_BY_TYPE: ({ unitId }) => ActivityStore.selectAllByType(unitId),
};

/** Pages see these with the next change, or when they open. */
const quiet: string[] = ["SET_ACTION_TYPES", "CANCEL_REPORT", "SET_STORE"];

// Asynchronous, so that a failure here is reported and does not reach whoever sends the action. It still runs in
// one go: when the action is sent, the change is there.
AppDispatcher.register(async ({ actionType, data }) => {
  if (!actionType) {
    throw new Error(
      "Attempting to dispatch an undefined action in activity store. Please check your constants.",
    );
  }
  console.log("Action", actionType, data);
  const change: ((data: any) => void) | undefined = changes[actionType as ActivityActionTypes];
  if (!change) return; // another store's
  change(data);
  if (!quiet.includes(actionType)) ActivityStore.emitChange();
});
