import { httpClient } from "../../api/service.ts";
import { DB_syncParams } from "../../storage/main-db/lookup.ts";
import { units } from "../../storage/main-db/main-db.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import { Sync_incremental } from "../../sync/incremental.ts";
import { putRows } from "../../sync/put-rows.ts";
import { Unit_updateActiveUnits } from "./active-units.ts";

/** Marks a unit as one that this device holds. */
export function Unit_toKnown(unit: object): Unit {
  return { ...unit, kind: "KnownUnit" } as Unit;
}

/** Brings the units up to date. Deleted ones stay, marked. Never fails. */
export function Unit_sync(): Promise<void> {
  return Sync_incremental({
    params: DB_syncParams("syncParamsUnits"),
    tables: ["units"],
    sync: async ({ lastSyncTime, teams }) => {
      const { units: changed, syncTime } = await httpClient.syncUnits(lastSyncTime);
      return { changed: changed as Unit[], syncTime, teams };
    },
    write: ({ changed }) => putRows(units(), changed.map(Unit_toKnown)),
    afterwards: ({ changed }) => {
      if (changed.length > 0) Unit_updateActiveUnits(changed);
    },
    clear: () => units().clear(),
  });
}
