/*
 * Checks the order of the ancestors found, that shared and circular parents are listed once, and
 * that a missing parent throws.
 */
import { expect, test } from "vitest";
import { unitTypeAncestors } from "./unit-type-ancestors.ts";

/** The ancestors of record 1, given each record's parents. */
function ancestorsOfFirst(parents: Record<number, number[]>) {
  // Object keys are strings, so they are turned back into numbers to match the parent ids.
  const records = new Map(Object.entries(parents).map(([id, ids]) => [Number(id), { parents: ids }]));
  return [...unitTypeAncestors(records.get(1)!, records)];
}

test.each([
  ["none", { 1: [] }, []],
  ["one reached by two paths", { 1: [2, 3], 2: [4], 3: [4, 6], 4: [5], 5: [], 6: [] }, [2, 4, 5, 3, 6]],
  ["a circle further up", { 1: [2], 2: [3], 3: [2, 4], 4: [] }, [2, 3, 4]],
])("ancestors: %s", (_, parents, expected) => {
  expect(ancestorsOfFirst(parents)).toEqual(expected);
});

test("a missing parent is an error", () => {
  // Record 2 is found, but its own parent 9 is not.
  expect(() => ancestorsOfFirst({ 1: [2], 2: [9] })).toThrow(new Error("Could not find parent: 9"));
});
