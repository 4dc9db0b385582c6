/*
 * Reads units and the names of their types from the device and translates them on the way out, so
 * the stored rows keep their original words. Lookup by id has two routes, chosen by the number of
 * ids, which give the same result.
 */
import type { Logger } from "../../base/log/logger.ts";
import { Util_compact, Util_mapBy, Util_sorted } from "../../base/util/collections.ts";
import { I18N_slug, I18N_slugRecords } from "../../i18n/translate.ts";
import { IDB_unitTypeRead } from "../../storage/legacy-db/repositories.ts";
import { units } from "../../storage/main-db/main-db.ts";
import { manyKeys } from "../../storage/many-keys.ts";
import type { Unit } from "../../storage/rows/unit.ts";

export async function fetchUnit(logger: Logger, unitId: number): Promise<Unit | null> {
  const [unit] = await fetchUnitsByIds([unitId]);
  if (!unit) logger.warn("failed to find unit", { unitId });
  return unit ?? null;
}

/** Those that the device holds, in the order of the ids. Deleted ones, too. */
export async function fetchUnitsByIds(unitIds: readonly number[]): Promise<Unit[]> {
  // Both routes give undefined for an id that is not stored, and the next line drops it.
  const read = unitIds.length < manyKeys ? units().bulkGet([...unitIds]) : readThousands(unitIds);
  return I18N_slugRecords(Util_compact(await read));
}

/**
 * Reads one range from the smallest to the largest id, then picks from it: for 4, 1, 4 it reads
 * all stored units from 1 to 4 and returns three places. The list must not be empty, as the range
 * needs both bounds.
 */
async function readThousands(unitIds: readonly number[]): Promise<(Unit | undefined)[]> {
  const sorted = Util_sorted(unitIds, (a, b) => a - b);
  const between = units().where("id").between(sorted[0], sorted.at(-1), true, true);
  const known = Util_mapBy(await between.toArray(), "id");
  return unitIds.map((id) => known.get(id));
}

/** Without deleted ones. */
export async function fetchUnitsByType(unitTypeIds: readonly number[]): Promise<Unit[]> {
  // A type that is given twice yields its units twice.
  const ofEachType = await Promise.all(unitTypeIds.map((type) => units().where({ type }).toArray()));
  return I18N_slugRecords(ofEachType.flat().filter(({ isDeleted }) => !isDeleted));
}

export async function fetchUnitTypeName(unitTypeId: number): Promise<string | undefined> {
  return I18N_slug((await IDB_unitTypeRead(unitTypeId))?.name);
}
