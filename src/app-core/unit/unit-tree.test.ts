/*
 * Checks the shape and order of the unit tree by drawing it as one line of text. The cases cover
 * shared and lost units, ancestors given twice, equal names and a circle in the data.
 */
import { expect, test } from "vitest";
import type { DropdownTreeNode } from "../dropdown/dropdown-options.ts";
import { type KnownUnit, Unit_displayName, Unit_toUnknown, type UnitRef } from "./unit-ref.ts";
import { unitTree } from "./unit-tree.ts";

const unit = (id: number, name: string, parents: number[] = [], children: number[] = []): KnownUnit => ({
  kind: "KnownUnit",
  type: 1,
  data: {},
  isDeleted: false,
  ...{ id, name, parents, children },
});

/** Categories in brackets: "North (Hall, Pump)". */
function drawn(nodes: readonly DropdownTreeNode[]): string {
  return nodes
    .map(({ data, children }) => (children ? `${data.label} (${drawn(children)})` : data.label))
    .join(", ");
}

const tree = (units: UnitRef[], ancestors: KnownUnit[]) =>
  drawn(
    unitTree(units, ancestors, (ref) => ({
      id: ref.id,
      label: Unit_displayName({ language: "en-GB" }, ref),
    })),
  );

/**
 * Child 99 is neither a unit nor an ancestor in these tests, so it must not show up in the tree.
 */
const north = unit(1, "North", [], [2, 11, 12, 99]);
const hall = unit(2, "hall", [1], [12, 13]);

test("units stand below their ancestors, by name whatever the case", () => {
  const units = [
    unit(11, "Zeta", [1]),
    unit(12, "alpha", [1, 2]),
    unit(13, "Beta", [2]),
    unit(14, "Lost", [50]),
    unit(15, "Alone"),
    Unit_toUnknown(16),
  ];
  // "alpha" stands twice, as both North and hall list 12 as a child. No ancestor lists 14, 15 or
  // 16, so these stand at the top.
  expect(tree(units, [hall, north, north])).toBe(
    "Alone, Lost, North (alpha, hall (alpha, Beta), Zeta), Unrecognised unit",
  );
  expect(tree(units, [])).toBe("");
});

test("a unit that is an ancestor too is a category only, before a unit of the same name", () => {
  // Hall's brackets are empty because its children 12 and 13 are not handed in.
  expect(tree([unit(15, "north"), north, hall], [north, hall])).toBe("North (hall ()), north");
});

test("a unit that is said to be below itself does not stop the others", () => {
  // A leads to B and B to C; C lists B again, which is already above it, so only Pump remains
  // there.
  const around = [unit(1, "A", [], [2]), unit(2, "B", [1, 3], [3]), unit(3, "C", [2], [2, 11])];
  expect(tree([unit(11, "Pump", [3])], around)).toBe("A (B (C (Pump)))");
});
