/*
 * Checks levelUnits on small trees of regions, stores and products: narrowing by what was chosen
 * above, order by name, and units that form a circle.
 */
import { expect, test } from "vitest";
import { Acti_emptyUnitSelection, Unit_buildFilterTree } from "../../unit-filter-tree.ts";
import { levelUnits } from "./level-units.ts";

const [region, store, product] = [1, 2, 3];
const type = (id: number, ...parents: number[]) => ({ id, name: `Type ${id}`, parents });

/** Units by their type, with what is below them. */
function offered(...units: [id: number, type: number, name: string, children?: number[]][]) {
  // Parents are derived from the children lists, so both directions agree.
  const above = (id: number) =>
    units.filter(([, , , below]) => below?.includes(id)).map(([parent]) => parent);
  const allUnits = units.map(([id, typeId, name, children = []]) => ({
    ...{ id, name, children, type: typeId, parents: above(id) },
  }));
  return Unit_buildFilterTree(
    { ...Acti_emptyUnitSelection(), targetUnitTypeId: product },
    { allUnits, allUnitLists: [], allUnitTypes: [type(region), type(store, region), type(product, store)] },
  );
}

const names = (...args: Parameters<typeof levelUnits>) => levelUnits(...args).map(({ name }) => name);

test("each level offers what lies under everything chosen above it, by name", () => {
  const tree = offered(
    [1, region, "North", [11, 12]],
    [2, region, "South", [13]],
    [11, store, "quay", [21, 22]],
    [12, store, "Market", [21]],
    [13, store, "Airport", [23]],
    [21, product, "cherry"],
    [22, product, "apple"],
    [23, product, "Banana"],
  );
  expect(names(tree, region, [])).toEqual(["North", "South"]);
  expect(names(tree, store, [1])).toEqual(["Market", "quay"]);
  expect(names(tree, product, [1, 11])).toEqual(["apple", "cherry"]);
  // North leads to products 21 and 22, Market only to 21, so cherry is left. The null, a level
  // without a choice, is skipped.
  expect(names(tree, product, [1, 12, null])).toEqual(["cherry"]);
  expect(names(tree, product, [1, 13])).toEqual(["apple", "Banana", "cherry"]); // nothing in common
});

test("units that are above themselves do not hang the page", () => {
  // North and Quay lie below each other, so the way down swaps between them until the depth limit
  // stops it. The way up then finds Quay as the parent of North and Apple.
  const tree = offered([1, region, "North", [11]], [11, store, "Quay", [1, 21]], [21, product, "Apple"]);
  expect(names(tree, store, [1])).toEqual(["Quay"]);
});
