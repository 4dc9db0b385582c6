import { DS_setData } from "../../base/store/data-store.ts";
import type { Unit } from "../../storage/rows/unit.ts";

/** Keeps the ids of the units that are not deleted at hand. */
export function Unit_updateActiveUnits(units: readonly Pick<Unit, "id" | "isDeleted">[]): void {
  DS_setData("UpdateActiveUnits", (data) => {
    const activeUnitIds = new Set(data.activeUnitIds);
    for (const { id, isDeleted } of units) {
      if (isDeleted) activeUnitIds.delete(id);
      else activeUnitIds.add(id);
    }
    return { activeUnitIds };
  });
}
