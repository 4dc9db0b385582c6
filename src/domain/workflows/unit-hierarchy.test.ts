/*
 * Checks the search for relatives, the walk by levels and the caching loader on small hierarchies
 * built in memory. A stand-alone fetch function over a fixed list of units takes the place of the
 * database. The expected results are ids, so their order counts as well.
 */
import { expect, test, vi } from "vitest";
import { Util_compact } from "../../base/util/collections.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import { Unit_cachedLoader, Unit_findRelativesOfType, Unit_walkHierarchy } from "./unit-hierarchy.ts";

const unit = (id: number, type: number, own: Partial<Unit> = {}): Unit => ({
  kind: "KnownUnit",
  id,
  type,
  name: `Unit ${id}`,
  data: {},
  parents: [],
  children: [],
  isDeleted: false,
  ...own,
});

/**
 * Ids without a unit are dropped, so an answer can be shorter than the request. The mock keeps its
 * calls for the loader's test.
 */
const holding = (...units: Unit[]) =>
  vi.fn(async (ids: readonly number[]) => Util_compact(ids.map((id) => units.find((one) => one.id === id))));

const site = 1;
const pump = 2;
const valve = 3;

test.each<[string, Unit[], number, number[] | undefined]>([
  ["above before below", [unit(2, site), unit(3, site)], site, [2]],
  [
    "all of the nearest level",
    [unit(2, pump, { parents: [5, 4] }), unit(4, site), unit(5, site)],
    site,
    [5, 4],
  ],
  ["past a deleted one", [unit(2, site, { isDeleted: true, parents: [4] }), unit(4, site)], site, [4]],
  [
    "below, when none is above",
    [unit(2, site), unit(3, pump, { children: [6] }), unit(6, valve)],
    valve,
    [6],
  ],
  ["nowhere", [unit(2, site)], valve, undefined],
  [
    "nowhere in a circle",
    [unit(2, site, { parents: [1] }), unit(1, pump, { parents: [2] })],
    valve,
    undefined,
  ],
])("the nearest units of a type are found %s", async (_, others, type, found) => {
  // Each row supplies what lies around this unit: 2 is above it and 3 below.
  const start = unit(1, pump, { parents: [2], children: [3] });
  const result = await Unit_findRelativesOfType(start, type, holding(...others));
  // A search without result gives null, which the optional chaining turns into the undefined of
  // the table.
  expect(result?.map(({ id }) => id)).toEqual(found);
});

test("a unit at the end of two paths belongs to both levels", async () => {
  const fetchUnits = holding(
    unit(2, site, { parents: [3, 4] }),
    unit(3, site, { parents: [4] }),
    unit(4, site),
  );
  const levels: number[][] = [];
  // The doubled parent 2 is asked for once. Unit 4 is a parent of both 2 and 3, so it comes at
  // depth 2 and again at depth 3; three levels for three units seen do not count as a circle.
  for await (const level of Unit_walkHierarchy([unit(1, pump, { parents: [2, 2] })], "parents", fetchUnits)) {
    levels.push(level.map(({ id }) => id));
  }
  expect(levels).toEqual([[2], [3, 4], [4]]);
});

test("a loader fetches a known unit once, and asks again for a missing one", async () => {
  const fetchUnits = holding(unit(1, pump));
  const load = Unit_cachedLoader(fetchUnits);
  await load([1, 9]);
  expect(await load([9, 1])).toEqual([undefined, unit(1, pump)]);
  expect(fetchUnits.mock.calls).toEqual([[[1, 9]], [[9]]]);
});
