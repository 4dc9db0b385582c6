/*
 * Checks the visit store through real dispatches: which actions its listeners hear, and what
 * survives a cancelled visit or a reset. The store is shared by both tests, so each ends with a
 * reset.
 */
import { expect, test } from "vitest";
import { Acti_dispatch, ActivityStore, hasOpenVisit } from "./visit-store.ts";

test("pages hear of some changes, and see the others with them", () => {
  const seen: unknown[] = [];
  const look = () => seen.push([ActivityStore.get().selectedStore?.id, hasOpenVisit()]);
  ActivityStore.addChangeListener(look);
  Acti_dispatch({ actionType: "SET_STORE", data: { id: 12 } as any });
  Acti_dispatch({ actionType: "SET_ACTION_TYPES", data: [] });
  // The first action that the listener hears. The location set quietly before is already there,
  // which gives [12, true]; the form gives the second entry.
  Acti_dispatch({ actionType: "SET_ACTIVITY", data: { id: 30, activities: [] } as any });
  Acti_dispatch({ actionType: "SET_FORM", data: { forms: [], warning: true } });
  Acti_dispatch({ actionType: "CANCEL_REPORT" });
  ActivityStore.removeChangeListener(look);
  expect(seen).toEqual([
    [12, true],
    [12, true],
  ]);
  // The cancel was quiet, so the listener saw nothing of it. Looking by hand shows that it took
  // effect, and that the form outlasts it until the reset.
  look();
  expect(seen.at(-1)).toEqual([undefined, false]);
  expect(ActivityStore.get().form).toEqual({ forms: [], warning: true });
  ActivityStore.reset();
  expect(ActivityStore.get().form).toBeUndefined();
});

test("the type of units to add outlasts the building of the selection, and nothing of it a sign-out", () => {
  Acti_dispatch({ actionType: "SET_TARGET_UNIT_TYPE", data: { id: 3, name: "Machine", parents: [] } });
  const unit = { id: 31, type: 3, parents: [], children: [] };
  const data = { allUnits: [unit], allUnitTypes: [], allUnitLists: [] };
  // Building the selection must keep the type id 3 that was set before it.
  Acti_dispatch({ actionType: "READY_ADD_UNITS", data });
  Acti_dispatch({ actionType: "SELECT_ALL_BY_TYPE", data: { unitId: 31 } });
  const { targetUnitTypeId, filterUnitsLookup } = ActivityStore.get().addUnitsData;
  expect(targetUnitTypeId).toBe(3);
  expect(filterUnitsLookup?.get(31)?.selected).toBe(true);

  ActivityStore.reset();
  expect(ActivityStore.get().targetUnitType).toBeUndefined();
  expect(ActivityStore.get().addUnitsData.unitsLookup).toBeNull();
});
