import { IDB_unitsReadMany } from "../../../storage/legacy-db/repositories.ts";
import type { LegacyUnit, UnitList } from "../../../storage/rows/legacy-unit.ts";

/** The units that a step begins with. To the other lists people add them themselves, perhaps from thousands. */
export function readListedUnits(lists: readonly UnitList[]): Promise<LegacyUnit[]> {
  const shown = lists.filter(({ data }) => !data?.addUnits);
  return IDB_unitsReadMany(shown.flatMap(({ units }) => units.map(({ id }) => id)));
}
