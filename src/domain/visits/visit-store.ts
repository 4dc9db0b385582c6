import { AppDispatcher } from "../../base/dispatcher.ts";
import { actionHandler, PageStore } from "../../base/page-store.ts";
import type { FormState } from "../../storage/rows/form.ts";
import type { UnitType } from "../../storage/rows/legacy-unit.ts";
import type { Location } from "../../storage/rows/location.ts";
import type { ReportSection, UnitInstance, UnitInstanceId } from "../../storage/rows/unit-report.ts";
import type { ActionType, Activity, ActivityWorkflow } from "../../storage/rows/workflow.ts";
import {
  Acti_emptyUnitSelection,
  Unit_buildFilterTree,
  Unit_toggleFilterUnit,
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

const atStart = () => ({
  /** Names the open visit to whatever is stored for it later. */
  visitId: undefined as string | undefined,
  selectedStore: undefined as Location | undefined,
  activity: undefined as ActivityWorkflow | undefined,
  actionTypes: [] as ActionType[],
  /** The step that is being done. */
  currentAction: undefined as Activity | undefined,
  form: undefined as FormState | undefined,
  cameraFailed: false,
  sections: [] as ReportSection[],
  displayUnits: [] as UnitInstance[],
  targetUnitType: undefined as UnitType | undefined,
  unitFormUnitId: undefined as UnitInstanceId | undefined,
  formTemplate: undefined as FormState | undefined,
  addUnitsData: Acti_emptyUnitSelection(),
});

/**
 * The open visit as its pages share it: the "store" of some names is the visited location. What has to outlive a
 * restart is in the stored visit.
 */
export const ActivityStore = new PageStore(atStart);

export const hasOpenVisit = (): boolean => !!ActivityStore.get().activity;

export function endShownVisit(): void {
  const { visitId, selectedStore, activity, currentAction, actionTypes } = atStart();
  ActivityStore.change({ visitId, selectedStore, activity, currentAction, actionTypes });
}

const { setter } = ActivityStore;

const changes: { [Type in ActivityActionTypes]: (data: ActivityActions[Type]) => void } = {
  SET_ACTIVITY: setter("activity"),
  SET_ACTION_TYPES: setter("actionTypes"),
  SET_CURRENT_ACTION: setter("currentAction"),
  CANCEL_REPORT: endShownVisit,
  SET_STORE: setter("selectedStore"),
  SET_FORM: setter("form"),
  SET_CAMERA_FAILED: setter("cameraFailed"),
  SET_DISPLAY_UNITS: setter("displayUnits"),
  SET_TARGET_UNIT_TYPE: (targetUnitType) => {
    const { addUnitsData } = ActivityStore.get();
    ActivityStore.change({
      targetUnitType,
      addUnitsData: { ...addUnitsData, targetUnitTypeId: targetUnitType.id },
    });
  },
  SET_SECTIONS: setter("sections"),
  SET_UNIT_FORM_UNIT_ID: setter("unitFormUnitId"),
  SET_FORM_TEMPLATE: setter("formTemplate"),
  READY_ADD_UNITS: (units) =>
    ActivityStore.change({ addUnitsData: Unit_buildFilterTree(ActivityStore.get().addUnitsData, units) }),
  SELECT_ALL_BY_TYPE: ({ unitId }) => Unit_toggleFilterUnit(ActivityStore.get().addUnitsData, unitId),
};

const handle = actionHandler(ActivityStore, changes, {
  quiet: ["SET_ACTION_TYPES", "CANCEL_REPORT", "SET_STORE"],
  complaint: "Attempting to dispatch an undefined action in activity store. Please check your constants.",
});

// Asynchronous, so that a failure here is reported and does not reach whoever sends the action. It still runs in
// one go: when the action is sent, the change is there.
AppDispatcher.register(async (action) => {
  console.log("Action", action.actionType, action.data);
  handle(action);
});
