/*
 * Finds which units of one level fit the parents chosen so far. It walks down from each parent to
 * the target type, keeps what all of them share, and climbs from there to the level asked for.
 */
import { Util_unique } from "../../../../base/util/collections.ts";
import type { LegacyUnit } from "../../../../storage/rows/legacy-unit.ts";

type Units = ReadonlyMap<number, LegacyUnit>;

/** Deeper than any company: units that are above themselves must not hang the page. */
const deepest = 50;

/** The units of a type that lie above, or are, what all the chosen parents have in common. */
export function UA_candidateUnits(
  parents: readonly LegacyUnit[],
  levelTypeId: number,
  targetTypeId: number,
  units: Units,
): LegacyUnit[] {
  const [first, ...others] = parents.map((parent) => lowestBelow(parent, targetTypeId, units));
  if (!first) return [];
  // Compares objects, not ids, which works because both sides come from the same map.
  const common = first.filter((unit) => others.every((below) => below.includes(unit)));
  return levelTypeId === targetTypeId ? common : firstAbove(common, levelTypeId, units);
}

function lowestBelow(parent: LegacyUnit, targetTypeId: number, units: Units): LegacyUnit[] {
  let below = relatives([parent], "children", units);
  // The first unit's type decides for the whole row. A circle ends after 50 rows, a dead end with
  // an empty one.
  for (let depth = 1; depth < deepest && below[0] && below[0].type !== targetTypeId; depth++) {
    below = relatives(below, "children", units);
  }
  return below;
}

function firstAbove(below: readonly LegacyUnit[], typeId: number, units: Units): LegacyUnit[] {
  let above = relatives(below, "parents", units);
  for (let depth = 1; depth < deepest && above.length > 0; depth++) {
    const found = above.filter(({ type }) => type === typeId);
    if (found.length > 0) return found;
    above = relatives(above, "parents", units);
  }
  return [];
}

function relatives(from: readonly LegacyUnit[], side: "parents" | "children", units: Units): LegacyUnit[] {
  // Two stores with the same product below them give it once. Ids without a unit are dropped.
  const ids = Util_unique(from.flatMap((unit) => (unit[side] ?? []) as number[]));
  return ids.flatMap((id) => units.get(id) ?? []);
}
