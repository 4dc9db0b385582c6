import type { LegacyUnit, UnitType } from "../storage/rows/legacy-unit.ts";

/** Names one placement of a unit in a report: the same unit may be placed again. */
export type UnitInstanceId = string & { readonly isUnitInstance: true };

export function Acti_unitInstanceId(id: string): UnitInstanceId {
  return id as UnitInstanceId;
}

type SelectedUnit = { unitId: number; unitTypeId: number; selected: boolean };

/** The state of picking units of one type by way of the units above them. */
export type UnitFilterTree = {
  targetUnitTypeId: number | null;
  /** The list that picked units are added to. */
  unitListIdToAddUnitTo: number | null;
  /** Those present in the selection, each after the types above it. */
  orderedUnitTypes: UnitType[];
  displayUnitTypeId: number | null;
  filterUnitsLookup: Map<number, SelectedUnit> | null;
  filterUnitsByUnitTypeId: Map<number, number[]> | null;
  unitsLookup: Map<number, LegacyUnit> | null;
};

export function Acti_emptyUnitSelection(): UnitFilterTree {
  return {
    targetUnitTypeId: null,
    unitListIdToAddUnitTo: null,
    orderedUnitTypes: [],
    displayUnitTypeId: null,
    filterUnitsLookup: null,
    filterUnitsByUnitTypeId: null,
    unitsLookup: null,
  };
}
