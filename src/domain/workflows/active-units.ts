import { DS_setData } from "../../base/store/data-store.ts";
import type { CandidateUnit } from "../../engine/candidate-units.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { DB_handle, units } from "../../storage/main-db/main-db.ts";
import type { ActiveUnit, Unit } from "../../storage/rows/unit.ts";

const stored = DB_lookup("activeUnits");

/** All units that are not deleted, in the order of their ids. */
export async function fetchActiveUnits(): Promise<CandidateUnit[]> {
  const active = (await stored.get()) ?? (await makeList());
  return active.map(([id, type, parents]) => ({ id, type, parents }));
}

/** For a device that held units before there was a list of them. A full one does without. */
function makeList(): Promise<ActiveUnit[]> {
  const make = async () => {
    const active = await readActiveUnits();
    await stored.set(active);
    return active;
  };
  return DB_handle()
    .transaction("rw", ["units", "lookup"], make)
    .catch(() => readActiveUnits());
}

/** The list as it is stored, or else as the units themselves say. */
export async function readActiveUnits(): Promise<ActiveUnit[]> {
  return (await stored.get()) ?? changeActiveUnits([], await units().toArray());
}

/** The list once these units have changed, in the order of the ids. */
export function changeActiveUnits(
  active: readonly ActiveUnit[],
  changed: readonly Pick<Unit, "id" | "type" | "parents" | "isDeleted">[],
): ActiveUnit[] {
  const byId = new Map(active.map((unit) => [unit[0], unit]));
  for (const { id, type, parents, isDeleted } of changed) {
    if (isDeleted) byId.delete(id);
    else byId.set(id, [id, type, parents ?? []]);
  }
  return [...byId.values()].sort(([a], [b]) => a - b);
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
