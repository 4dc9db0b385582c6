/*
 * Checks that the work behind picking a unit grows in step with the number of units. It builds the
 * filter tree for one site full of cranes, lists the cranes below that site and toggles one of
 * them, with 20,000 and with 80,000 cranes by turns. Four times the units should take about 4
 * times as long, while quadratic work would take about 16 times, so the bound of 10 tells the two
 * apart.
 */
import { test } from "vitest";
import { Util_range } from "../src/base/util/collections.ts";
import {
  Acti_emptyUnitSelection,
  Unit_buildFilterTree,
  Unit_toggleFilterUnit,
} from "../src/domain/visits/unit-filter-tree.ts";
import { levelUnits } from "../src/domain/visits/unit-report/adding/level-units.ts";
import { median, reportRatio, timed } from "./measure.ts";

const [site, crane] = [1, 2];
const allUnitTypes = [
  { id: site, name: "Site", parents: [] },
  { id: crane, name: "Crane", parents: [site] },
];

/** How long it takes to offer so many cranes of one site, and to pick one of them. */
function pickingTime(count: number): Promise<number> {
  // Crane ids start at 1, because 0 is the id of the site. Parents and children must name each
  // other by these ids.
  const ids = Util_range(1, count);
  const cranes = ids.map((id) => ({ id, type: crane, name: `Crane ${id}`, parents: [0], children: [] }));
  const allUnits = [{ id: 0, type: site, name: "Quay", parents: [], children: ids }, ...cranes];
  // The units are made before the clock starts, so their creation does not count.
  return timed(async () => {
    const empty = { ...Acti_emptyUnitSelection(), targetUnitTypeId: crane };
    const tree = Unit_buildFilterTree(empty, { allUnits, allUnitTypes, allUnitLists: [] });
    levelUnits(tree, crane, [0]);
    Unit_toggleFilterUnit(tree, count);
  });
}

test("four times as many units to pick from take about four times as long", async () => {
  const times = { few: [] as number[], many: [] as number[] };
  for (const _ of Util_range(1, 9)) {
    times.few.push(await pickingTime(20_000));
    times.many.push(await pickingTime(80_000));
  }
  const [few, many] = [median(times.few), median(times.many)];
  console.log("medians in ms", { few, many });
  reportRatio("80,000 units to pick from against 20,000", many / few, 10);
});
