import { Util_compact, Util_unique } from "../../base/util/collections.ts";
import type { Unit } from "../../storage/rows/unit.ts";

type FetchUnits = (unitIds: readonly number[]) => Promise<Unit[]>;

/** Fetches each unit once, and gives one place for each id. What is missing is asked for again next time. */
export function Unit_cachedLoader(
  fetchUnits: FetchUnits,
): (unitIds: readonly number[]) => Promise<(Unit | undefined)[]> {
  const loaded = new Map<number, Unit>();
  return async (unitIds) => {
    for (const unit of await fetchUnits(unitIds.filter((id) => !loaded.has(id)))) loaded.set(unit.id, unit);
    return unitIds.map((id) => loaded.get(id));
  };
}

/** The units above or below the given ones, level by level. */
export async function* Unit_walkHierarchy(
  units: readonly Unit[],
  direction: "parents" | "children",
  fetchUnits: (unitIds: readonly number[]) => Promise<(Unit | undefined)[]>,
): AsyncGenerator<Unit[]> {
  const seen = new Set<number>();
  let level = units;
  for (let depth = 1; ; depth++) {
    const ids = Util_unique(level.flatMap((unit) => unit[direction]));
    const next = ids.length > 0 ? Util_compact(await fetchUnits(ids)) : [];
    for (const { id } of next) seen.add(id);
    // More levels than units: faulty data, in which a unit is its own ancestor.
    if (next.length === 0 || depth > seen.size) return;
    yield next;
    level = next;
  }
}

/** The nearest units of the type: those above come before those below. */
export async function Unit_findRelativesOfType(
  unit: Unit,
  unitTypeId: number,
  fetchUnits: (unitIds: readonly number[]) => Promise<(Unit | undefined)[]>,
): Promise<Unit[] | null> {
  for (const direction of ["parents", "children"] as const) {
    for await (const level of Unit_walkHierarchy([unit], direction, fetchUnits)) {
      const found = level.filter(({ type, isDeleted }) => type === unitTypeId && !isDeleted);
      if (found.length > 0) return found;
    }
  }
  return null;
}
