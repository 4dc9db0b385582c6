import type { Logger } from "../../base/log/logger.ts";
import { Util_compact } from "../../base/util/collections.ts";
import { I18N_slug, I18N_slugRecords } from "../../i18n/translate.ts";
import { IDB_unitTypeRead } from "../../storage/legacy-db/repositories.ts";
import { units } from "../../storage/main-db/main-db.ts";
import type { Unit } from "../../storage/rows/unit.ts";

export async function fetchUnit(logger: Logger, unitId: number): Promise<Unit | null> {
  const [unit] = await fetchUnitsByIds([unitId]);
  if (!unit) logger.warn("failed to find unit", { unitId });
  return unit ?? null;
}

/** Those that the device holds, in the order of the ids. Deleted ones, too. */
export async function fetchUnitsByIds(unitIds: readonly number[]): Promise<Unit[]> {
  return I18N_slugRecords(Util_compact(await units().bulkGet([...unitIds])));
}

/** Without deleted ones. */
export async function fetchUnitsByType(unitTypeIds: readonly number[]): Promise<Unit[]> {
  const ofEachType = await Promise.all(unitTypeIds.map((type) => units().where({ type }).toArray()));
  return I18N_slugRecords(ofEachType.flat().filter(({ isDeleted }) => !isDeleted));
}

export async function fetchUnitTypeName(unitTypeId: number): Promise<string | undefined> {
  return I18N_slug((await IDB_unitTypeRead(unitTypeId))?.name);
}
