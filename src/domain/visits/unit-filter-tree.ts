/*
 * Lets people pick units of one type by way of the units above them. Unit_buildFilterTree finds
 * the units on offer, adds those above them and returns a new tree with lookups by unit and by
 * type. Unit_toggleFilterUnit then changes the marks inside that tree: first downwards to the
 * target type, then upwards, where a unit is marked when its offered children all are.
 */
import { Util_groupBy } from "../../base/util/collections.ts";
import { Util_isActiveBetween } from "../../base/util/dates.ts";
import type { LegacyUnit, UnitList, UnitType } from "../../storage/rows/legacy-unit.ts";

type FilterUnit = { unitId: number; unitTypeId: number; selected: boolean };

/** The state of picking units of one type by way of the units above them. */
export type UnitFilterTree = {
  targetUnitTypeId: number | null;
  /** The list that picked units are added to. */
  unitListIdToAddUnitTo: number | null;
  /** Those present in the selection, each after the types above it. */
  orderedUnitTypes: UnitType[];
  displayUnitTypeId: number | null;
  /**
   * Holds the marks themselves: toggling changes these objects in place, so whoever holds the same
   * tree sees it.
   */
  filterUnitsLookup: Map<number, FilterUnit> | null;
  filterUnitsByUnitTypeId: Map<number, number[]> | null;
  /**
   * Has all units, also those not on offer, as it serves to follow parents and children.
   */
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

export type UnitsToAdd = {
  /** Without one, every unit of the target type is offered. */
  unitListId?: number | null;
  allUnitLists: readonly UnitList[];
  allUnits: readonly LegacyUnit[];
  allUnitTypes: readonly UnitType[];
};

/** A new selection, with nothing picked yet. */
export function Unit_buildFilterTree(tree: UnitFilterTree, from: UnitsToAdd): UnitFilterTree {
  const { unitListId, allUnits, allUnitTypes } = from;
  // Built from the children lists, whereas updateParents follows a unit's own parents: a link has
  // to be stored on both sides to work in both.
  const parents = parentsByChild(allUnits);
  const offered = withThoseAbove(offeredUnits(tree, from), (id) => parents.get(id));
  const filterUnits = allUnits
    .filter(({ id }) => offered.has(id))
    .map((unit): FilterUnit => ({ unitId: unit.id, unitTypeId: unit.type, selected: false }));
  const ofEachType = [...Util_groupBy(filterUnits, ({ unitTypeId }) => unitTypeId)];
  const byType = new Map(ofEachType.map(([type, units]) => [type, units.map(({ unitId }) => unitId)]));
  // The given tree is left as it was. Fresh marks replace the old ones, so building from a tree
  // with picked units also clears the picks.
  return {
    ...tree,
    unitListIdToAddUnitTo: unitListId ?? tree.unitListIdToAddUnitTo,
    unitsLookup: new Map(allUnits.map((unit) => [unit.id, unit])),
    filterUnitsLookup: new Map(filterUnits.map((unit) => [unit.unitId, unit])),
    filterUnitsByUnitTypeId: byType,
    orderedUnitTypes: fromTheTop(allUnitTypes, byType),
  };
}

function offeredUnits({ targetUnitTypeId }: UnitFilterTree, from: UnitsToAdd): number[] {
  const { unitListId, allUnitLists, allUnits } = from;
  const list = allUnitLists.find(({ id }) => id === unitListId);
  const present = list?.units.filter(({ startDate, endDate }) => Util_isActiveBetween(startDate, endDate));
  // A list that is not found gives an empty set, so nothing is offered then.
  const listed = new Set(present?.map(({ id }) => id));
  // With a list, being present in it decides, whatever the type of the unit. Without list and
  // target type nothing matches.
  const isOffered = ({ id, type }: LegacyUnit) =>
    unitListId == null ? type === targetUnitTypeId : listed.has(id);
  return allUnits.filter(isOffered).map(({ id }) => id);
}

function parentsByChild(units: readonly LegacyUnit[]): Map<number, number[]> {
  const parents = new Map<number, number[]>();
  for (const { id, children } of units) {
    for (const child of children ?? []) {
      const known = parents.get(child);
      if (known) known.push(id);
      else parents.set(child, [id]);
    }
  }
  return parents;
}

/**
 * Gives the ids themselves and whatever is above them at any height: 31 leads to 21, and that to
 * 11. An id is held once, so shared parents are visited once and a circle comes to an end.
 */
function withThoseAbove(
  ids: readonly number[],
  parentsOf: (id: number) => readonly number[] | undefined,
): Set<number> {
  const found = new Set(ids);
  // A set's loop also comes to what is added on the way.
  for (const id of found) for (const parent of parentsOf(id) ?? []) found.add(parent);
  return found;
}

/** The types that occur, in their order, but each after those above it. */
function fromTheTop(unitTypes: readonly UnitType[], occurring: ReadonlyMap<number, unknown>): UnitType[] {
  const parents = new Map(unitTypes.map((type) => [type.id, type.parents]));
  // Takes in the types at any height above, not just the nearest: a machine must come after its
  // site even when no hall occurs between them.
  const waiting = unitTypes
    .filter(({ id }) => occurring.has(id))
    .map((type) => ({ type, above: withThoseAbove(type.parents, (id) => parents.get(id)) }));
  const ordered: UnitType[] = [];
  while (waiting.length > 0) {
    // Finds the first type with none of those above it still waiting. From machine, hall, site it
    // takes site, then hall, then machine. Types above that do not occur are never in waiting and
    // hold nothing up.
    const next = waiting.findIndex(({ above }) => !waiting.some(({ type }) => above.has(type.id)));
    // When types are above each other in a circle, none is free and next is -1; taking the first
    // one then keeps the loop from running forever.
    ordered.push(...waiting.splice(Math.max(next, 0), 1).map(({ type }) => type));
  }
  return ordered;
}

/** Picks a unit with all that is below it down to the target type, or drops them, in the given tree. */
export function Unit_toggleFilterUnit(tree: UnitFilterTree, unitId: number): void {
  const toggled = tree.filterUnitsLookup?.get(unitId);
  if (!toggled) return;
  // The branch goes first, because updateParents reads the marks of the children to set those
  // above.
  selectBranch(tree, toggled, !toggled.selected);
  updateParents(tree, toggled);
}

const relatives = (
  tree: UnitFilterTree,
  { unitId }: FilterUnit,
  side: "parents" | "children",
): FilterUnit[] => {
  const ids: number[] = tree.unitsLookup?.get(unitId)?.[side] ?? [];
  // Relatives that are not on offer fall away here, so they do not count for completeness: if a
  // list offers 31 but not 32, picking 31 is enough to mark their hall.
  return ids.flatMap((id) => tree.filterUnitsLookup?.get(id) ?? []);
};

function selectBranch(tree: UnitFilterTree, unit: FilterUnit, selected: boolean): void {
  unit.selected = selected;
  // Stops at the target type, so what lies below a picked unit is not followed.
  if (unit.unitTypeId === tree.targetUnitTypeId) return;
  for (const child of relatives(tree, unit, "children")) selectBranch(tree, child, selected);
}

function updateParents(tree: UnitFilterTree, unit: FilterUnit): void {
  for (const parent of relatives(tree, unit, "parents")) {
    // Worked out anew from the children instead of copied, so one dropped child unmarks the
    // parent. It is set before going higher, as the next level reads it.
    parent.selected = relatives(tree, parent, "children").every(({ selected }) => selected);
    updateParents(tree, parent);
  }
}
