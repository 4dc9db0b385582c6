import { httpClient } from "../../api/service.ts";
import type { ServerUnit } from "../../api/wire.ts";
import { DB_lookup, DB_syncParams } from "../../storage/main-db/lookup.ts";
import { units } from "../../storage/main-db/main-db.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import { Sync_incremental } from "../../sync/incremental.ts";
import { putRows } from "../../sync/put-rows.ts";
import { changeActiveUnits, readActiveUnits, Unit_updateActiveUnits } from "./active-units.ts";

const activeUnits = DB_lookup("activeUnits");

/** Marks a unit as one that this device holds. */
export function Unit_toKnown(unit: ServerUnit): Unit {
  return { ...unit, kind: "KnownUnit" };
}

/** Brings the units up to date. Deleted ones stay, marked. Never fails. */
export function Unit_sync({
  incremental = Sync_incremental,
  syncUnits = httpClient.syncUnits,
} = {}): Promise<void> {
  return incremental({
    params: DB_syncParams("syncParamsUnits"),
    tables: ["units"],
    sync: async ({ lastSyncTime, teams }) => {
      const { units: changed, syncTime } = await syncUnits(lastSyncTime);
      return { changed, syncTime, teams };
    },
    write: ({ changed }) => storeUnits(changed),
    afterwards: ({ changed }) => {
      if (changed.length > 0) Unit_updateActiveUnits(changed);
    },
    clear: async () => {
      await units().clear();
      await activeUnits.set([]);
    },
  });
}

/** The only way to write units: the list of the active ones has to follow, in the same transaction. */
export async function storeUnits(changed: readonly ServerUnit[]): Promise<void> {
  if (changed.length === 0) return;
  const active = await readActiveUnits();
  await putRows(units(), changed.map(Unit_toKnown));
  const accepted = changed.filter(({ id }) => id != null); // the database refuses others
  await activeUnits.set(changeActiveUnits(active, accepted));
}
