/*
 * Checks the filter tree on a small site: which units and types it offers for a type, for a list
 * or for neither, and how picking one unit changes those below and above it. The units and types
 * are deliberately out of order, so that the results show which order the tree keeps and which it
 * makes.
 */
import { expect, test } from "vitest";
import {
  Acti_emptyUnitSelection,
  Unit_buildFilterTree,
  Unit_toggleFilterUnit,
  type UnitFilterTree,
  type UnitsToAdd,
} from "./unit-filter-tree.ts";

const [site, hall, machine, part] = [1, 2, 3, 4];

/** Two halls on a site: one with two machines, one with a third. The first machine has a part. */
const allUnits = [
  { id: 31, type: machine, parents: [21], children: [41] },
  { id: 11, type: site, parents: [], children: [21, 22] },
  { id: 21, type: hall, parents: [11], children: [31, 32] },
  { id: 22, type: hall, parents: [11], children: [33] },
  { id: 32, type: machine, parents: [21], children: [] },
  { id: 33, type: machine, parents: [22], children: [] },
  { id: 41, type: part, parents: [31], children: [] },
];
/**
 * Type 9 has no units and must not appear in the result. Type 77, named above hall, does not exist
 * and must not hold hall back.
 */
const type = (id: number, parents: number[]) => ({ id, name: "", parents });
const allUnitTypes = [
  type(machine, [hall]),
  type(9, []),
  type(hall, [site, 77]),
  type(site, []),
  type(part, [machine]),
];
/**
 * One second in the past, so unit 33 counts as gone from the list. That leaves 31, and hall 22
 * drops out with its only machine.
 */
const ended = new Date(Date.now() - 1000);
const allUnitLists = [{ id: 5, units: [{ id: 31 }, { id: 33, endDate: ended }] }];

const build = (targetUnitTypeId: number | null, own: Partial<UnitsToAdd> = {}) =>
  Unit_buildFilterTree(
    { ...Acti_emptyUnitSelection(), targetUnitTypeId },
    { allUnits, allUnitTypes, allUnitLists, ...own },
  );

/**
 * Follows the order of allUnits, not that of the tree: this is why 31 stands before its hall 21 in
 * the expectations.
 */
const selected = (tree: UnitFilterTree) =>
  [...tree.filterUnitsLookup!.values()].filter((unit) => unit.selected).map(({ unitId }) => unitId);

test.each<[string, UnitFilterTree, units: object, types: number[], list: number | null]>([
  ["of a type", build(machine), { 3: [31, 32, 33], 1: [11], 2: [21, 22] }, [site, hall, machine], null],
  [
    "present in a list",
    build(machine, { unitListId: 5 }),
    { 3: [31], 1: [11], 2: [21] },
    [site, hall, machine],
    5,
  ],
  ["of no type", build(null), {}, [], null],
])("units %s are reached from the top", (_, tree, units, types, list) => {
  expect(Object.fromEntries(tree.filterUnitsByUnitTypeId!)).toEqual(units);
  expect(tree.orderedUnitTypes.map(({ id }) => id)).toEqual(types);
  expect(tree.unitListIdToAddUnitTo).toBe(list);
  expect(selected(tree)).toEqual([]);
});

test("a picked unit takes its branch along, and those above it when they are complete", () => {
  const tree = build(machine);
  Unit_toggleFilterUnit(tree, 21);
  // Site 11 is not complete yet, as hall 22 is still open. Part 41 lies below the target type and
  // is not in the tree.
  expect(selected(tree)).toEqual([31, 21, 32]);
  Unit_toggleFilterUnit(tree, 33);
  // Machine 33 is all there is in hall 22, so the hall is complete, and with both halls the site
  // is too.
  expect(selected(tree)).toEqual([31, 11, 21, 22, 32, 33]);
  Unit_toggleFilterUnit(tree, 32);
  // Dropping 32 also drops hall 21 and site 11, while 31 keeps its own mark.
  expect(selected(tree)).toEqual([31, 22, 33]);
  expect(selected(Unit_buildFilterTree(tree, { allUnits, allUnitTypes, allUnitLists }))).toEqual([]);
});
