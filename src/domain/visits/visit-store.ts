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

const visitId = heldValue<string | undefined>(() => undefined);
const selectedStore = heldValue<Location | undefined>(() => undefined);
const activity = heldValue<ActivityWorkflow | undefined>(() => undefined);
const actionTypes = heldValue<ActionType[]>(() => []);
const currentAction = heldValue<Activity | undefined>(() => undefined);
const form = heldValue<FormState | undefined>(() => undefined);
const cameraFailed = heldValue(() => false);
const sections = heldValue<ReportSection[]>(() => []);
const displayUnits = heldValue<UnitInstance[]>(() => []);
const targetUnitType = heldValue<UnitType | undefined>(() => undefined);
const unitFormUnitId = heldValue<UnitInstanceId | undefined>(() => undefined);
const formTemplate = heldValue<FormState | undefined>(() => undefined);
const addUnitsData = heldValue<UnitFilterTree>(() => Acti_emptyUnitSelection());

/**
 * The open visit as its pages share it: the "store" of some names is the visited location. What has to outlive a
 * restart is in the stored visit. Setters tell nobody; actions do.
 */
class VisitStore extends PageStore {
  /** Names the open visit to whatever is stored for it later. */
  getVisitId = visitId.get;
  setVisitId = visitId.set;
  getSelectedStore = selectedStore.get;
  setSelectedStore = selectedStore.set;
  getActivity = activity.get;
  setActivity = activity.set;
  getActionTypes = actionTypes.get;
  setActionTypes = actionTypes.set;
  /** The step that is being done. */
  getCurrentAction = currentAction.get;
  getCurrentTask = currentAction.get;
  setCurrentAction = currentAction.set;
  getForm = form.get;
  setForm = form.set;
  getCameraFailed = cameraFailed.get;
  setCameraFailed = cameraFailed.set;
  getSections = sections.get;
  setSections = sections.set;
  getDisplayUnits = displayUnits.get;
  setDisplayUnits = displayUnits.set;
  getTargetUnitType = targetUnitType.get;
  getUnitFormUnitId = unitFormUnitId.get;
  setUnitFormUnitId = unitFormUnitId.set;
  getFormTemplate = formTemplate.get;
  setFormTemplate = formTemplate.set;
  getAddUnitsData = addUnitsData.get;

  hasCurrentActivity(): boolean {
    return !!activity.get();
  }

  setTargetUnitType(unitType: UnitType): void {
    targetUnitType.set(unitType);
    addUnitsData.set({ ...addUnitsData.get(), targetUnitTypeId: unitType.id });
  }

  readyAddUnits(units: UnitsToAdd): void {
    addUnitsData.set(Unit_buildFilterTree(addUnitsData.get(), units));
  }

  selectAllByType(unitId: number): void {
    Unit_toggleFilterUnit(addUnitsData.get(), unitId);
  }

  cancelActivity(): void {
    visitId.set(undefined);
    selectedStore.set(undefined);
    activity.set(undefined);
    currentAction.set(undefined);
    actionTypes.set([]);
  }

  deleteStoreData(): void {
    this.cancelActivity();
    form.set(undefined);
    cameraFailed.set(false);
  }
}

export const ActivityStore = new VisitStore();

const changes: { [Type in ActivityActionTypes]: (data: ActivityActions[Type]) => void } = {
  SET_ACTIVITY: activity.set,
  SET_ACTION_TYPES: actionTypes.set,
  SET_CURRENT_ACTION: currentAction.set,
  CANCEL_REPORT: () => ActivityStore.cancelActivity(),
  SET_STORE: selectedStore.set,
  SET_FORM: form.set,
  SET_CAMERA_FAILED: cameraFailed.set,
  SET_DISPLAY_UNITS: displayUnits.set,
  SET_TARGET_UNIT_TYPE: (unitType) => ActivityStore.setTargetUnitType(unitType),
  SET_SECTIONS: sections.set,
  SET_UNIT_FORM_UNIT_ID: unitFormUnitId.set,
  SET_FORM_TEMPLATE: formTemplate.set,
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
