import { DS_getData } from "../../../../base/store/get-data.ts";
import type { LegacyStore } from "../../../../storage/legacy-db/legacy-store.ts";
import type { SyncData } from "./sync-data.ts";

/**
 * Pages then show what is stored. There may be thousands of units, and the page stands still while they are read: that
 * is left out if the lists hold all of them.
 */
export function showStored(
  { dispatch, getState }: Pick<LegacyStore, "dispatch" | "getState">,
  { units }: SyncData,
  since: number,
): void {
  const isNewsHere = since !== DS_getData().lastSyncTime; // another tab may have stored some since this one's last sync
  const areUnitsThere = getState().entities.units.length > 0; // not when reading them has failed
  const isUnchanged = !units?.length && !isNewsHere && areUnitsThere;
  dispatch({ type: "SYNC_ALL", except: isUnchanged ? "UNITS" : undefined });
}
