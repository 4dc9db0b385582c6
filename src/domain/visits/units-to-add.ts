import { Util_unique } from "../../base/util/collections.ts";
import {
  IDB_unitListRead,
  IDB_unitsReadMany,
  IDB_unitTypesReadAll,
} from "../../storage/legacy-db/repositories.ts";
import type { LegacyUnit } from "../../storage/rows/legacy-unit.ts";
import type { UnitsToAdd } from "./unit-filter-tree.ts";

/** What a selection from the list is built of. Of the units, which may be thousands, only those of the list and above. */
export async function readUnitsToAdd(unitListId: number): Promise<UnitsToAdd> {
  const [list, allUnitTypes] = await Promise.all([IDB_unitListRead(unitListId), IDB_unitTypesReadAll()]);
  const allUnits = await withThoseAbove(list?.units.map(({ id }) => id) ?? []);
  return { unitListId, allUnitLists: list ? [list] : [], allUnitTypes, allUnits };
}

async function withThoseAbove(ids: number[]): Promise<LegacyUnit[]> {
  const found = new Map<number, LegacyUnit>();
  for (let wanted = ids; wanted.length > 0; ) {
    const level = await IDB_unitsReadMany(wanted);
    for (const unit of level) found.set(unit.id, unit);
    wanted = Util_unique(level.flatMap(({ parents }) => parents ?? [])).filter((id) => !found.has(id));
  }
  return [...found.values()].sort((a, b) => a.id - b.id);
}
