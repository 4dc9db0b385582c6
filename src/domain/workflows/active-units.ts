import { DS_setData } from "../../base/store/data-store.ts";
import type { CandidateUnit } from "../../engine/candidate-units.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";

/** All units that are not deleted, in the order of their ids. */
export async function fetchActiveUnits(): Promise<CandidateUnit[]> {
  const active = (await DB_lookup("activeUnits").get()) ?? [];
  return active.map(([id, type, parents]) => ({ id, type, parents }));
}

/** Keeps the ids of the units that are not deleted at hand. */
export function Unit_updateActiveUnits(units: readonly { id: number; isDeleted?: boolean }[]): void {
  DS_setData("UpdateActiveUnits", (data) => {
    const activeUnitIds = new Set(data.activeUnitIds);
    for (const { id, isDeleted } of units) {
      if (isDeleted) activeUnitIds.delete(id);
      else activeUnitIds.add(id);
    }
    return { activeUnitIds };
  });
}
