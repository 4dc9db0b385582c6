import { Util_unixTime } from "../../../../base/util/date-value.ts";
import type { LegacyStore } from "../../../../storage/legacy-db/legacy-store.ts";
import { IDB_locationKeysReadAll } from "../../../../storage/legacy-db/repositories.ts";
import { storeList } from "./server-lists.ts";
import type { SyncData } from "./sync-data.ts";

/**
 * Stores the locations. The forms and the history of one that has just been assigned to the person are older than the
 * last sync: the next one asks for everything, unless this one did.
 */
export async function storeLocations(
  legacyStore: LegacyStore,
  response: SyncData,
  since: number,
): Promise<void> {
  const known = new Set(await IDB_locationKeysReadAll());
  await storeList.locations(response);
  if (!response.locations?.some(({ id }) => !known.has(id))) return;
  legacyStore.setlastDBupdate("timeline", Util_unixTime(0));
  if (since > 0) legacyStore.setlastDBupdate("sync", Util_unixTime(0));
}
