/*
 * Runs a change to smart data items and their reference rows in one read-write transaction over
 * both stores. The callback gets the two stores and may hand the second to changeIds, which
 * rewrites id lists inside that same transaction.
 */
import type { IDBPObjectStore } from "idb";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_transaction } from "../../storage/legacy-db/raw.ts";
import type { SmartDataReference, SmartDataSpec } from "../../storage/rows/smart-data.ts";
import { SD_referenceKey } from "./records.ts";

type Store = IDBPObjectStore<unknown, string[], string, "readwrite">;

/** Items and what they belong to change together. */
export function changeSmartData(change: (items: Store, references: Store) => Promise<void>): Promise<void> {
  const stores = ["smart_data", "smart_data_references"];
  return IDB_transaction(IDB_connection(), stores, "readwrite", (transaction) => {
    const [items, references] = stores.map((name) => transaction.objectStore(name));
    return change(items!, references!);
  });
}

type Ids = SmartDataReference["ids"];

export async function changeIds(references: Store, targets: SmartDataSpec[] = [], change: (ids: Ids) => Ids) {
  for (const key of targets.map(SD_referenceKey)) {
    const stored: SmartDataReference | undefined = await references.get(key);
    // Targets without a stored row are passed over, so this never creates a reference.
    if (stored) await references.put({ ...stored, ids: change(stored.ids) });
  }
}
