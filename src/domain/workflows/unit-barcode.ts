import { Devi_scanBarcode } from "../../app-core/unit/scan-barcode.ts";
import type { UnitScanResult } from "../../app-core/unit/unit-scan.ts";
import { Util_unique } from "../../base/util/collections.ts";
import { IDB_unitTypeRead, IDB_unitTypesReadAll } from "../../storage/legacy-db/repositories.ts";
import type { UnitType } from "../../storage/rows/legacy-unit.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import { fetchUnitsByType } from "./units.ts";

/** Scans a barcode, and finds the unit among the given ones that has it. */
export async function Unit_lookupByBarcode(
  units: readonly Unit[],
  { scan = () => Devi_scanBarcode(), readUnitType = IDB_unitTypeRead } = {},
): Promise<UnitScanResult> {
  const code = await scan();
  if (!code) return { type: "Cancelled" };
  const typeIds = Util_unique(units.map(({ type }) => type));
  const types = new Map(await Promise.all(typeIds.map(async (id) => [id, await readUnitType(id)] as const)));
  const unit = units.find((one) => hasCode(one, types.get(one.type), code));
  return unit ? { type: "Success", unit } : { type: "NotFound" };
}

/** The first unit on the device that has the code, one type after the other. */
export async function Unit_findByBarcode(
  code: string,
  { readUnitTypes = IDB_unitTypesReadAll, loadByType = fetchUnitsByType } = {},
): Promise<Unit | undefined> {
  for (const type of await readUnitTypes()) {
    if (!type.options?.lookup) continue;
    const unit = (await loadByType([type.id])).find((one) => hasCode(one, type, code));
    if (unit) return unit;
  }
  return undefined;
}

/** A unit's type says which of its fields are printed on it. */
function hasCode(unit: Unit, type: UnitType | undefined, code: string): boolean {
  return !!type?.options?.lookup?.some(({ target, keyName }) => unit[target]?.[keyName] === code);
}
