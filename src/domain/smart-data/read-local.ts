/*
 * Reads the stored smart data for some requests in one transaction: first the reference row of
 * each, then the items that those rows or the server's answer name. SD_readLocalItems passes the
 * result through mergeGroups with nothing received.
 */
import { Util_unique } from "../../base/util/collections.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_transaction } from "../../storage/legacy-db/raw.ts";
import type { SmartDataItem, SmartDataReference, SmartDataSpec } from "../../storage/rows/smart-data.ts";
import { type LocalSmartData, mergeGroups } from "./merge-groups.ts";
import { SD_referenceKey, type SmartDataRequest } from "./records.ts";

/** What the device holds for the requests, and its own copies of the received items. */
export function readLocalSmartData(
  requests: readonly SmartDataRequest[],
  received: readonly SmartDataItem[] = [],
): Promise<LocalSmartData> {
  const stores = ["smart_data", "smart_data_references"];
  return IDB_transaction(IDB_connection(), stores, "readonly", async (transaction) => {
    const references: (SmartDataReference | undefined)[] = await Promise.all(
      requests.map(({ spec }) => transaction.objectStore("smart_data_references").get(SD_referenceKey(spec))),
    );
    // The lists stay in the order of the requests, because mergeGroups pairs them by index. A
    // request without a row gets an empty list.
    const linked = references.map((reference) => reference?.ids ?? []);
    const ids = Util_unique([...linked.flat(), ...received.map(({ id }) => id)]);
    const items: (SmartDataItem | undefined)[] = await Promise.all(
      ids.map((id) => transaction.objectStore("smart_data").get(id)),
    );
    // Ids without a stored item are left out: for ids 1 and 9 with only 1 stored, the map has one
    // entry.
    return { linked, items: new Map(items.flatMap((item) => (item ? [[item.id, item]] : []))) };
  });
}

/** What the device itself knows of a combination of subjects at this moment. */
export async function SD_readLocalItems(spec: SmartDataSpec): Promise<SmartDataItem[]> {
  const requests = [{ spec }];
  return mergeGroups(requests, await readLocalSmartData(requests), [])[0]!.data;
}
