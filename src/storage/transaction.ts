import type { Table } from "dexie";
import { IDB_connection } from "./legacy-db/connection.ts";
import { IDB_transaction } from "./legacy-db/raw.ts";

/** Gives the row to store, or nothing to leave the stored one as it is. It is called inside the transaction. */
type Change<Row> = (row: Row | undefined) => Row | undefined;

/**
 * Reads a row, changes it and writes it back in one transaction, so that no other write is lost between.
 * Never write back a row that was read before a wait: use this. Resolves with the row as it is now stored.
 */
export function changeRow<Row, Key>(
  table: Table<Row, Key>,
  key: Key,
  change: Change<Row>,
): Promise<Row | undefined> {
  const ownKey = table.schema.primKey.keyPath ? undefined : key;
  return table.db.transaction("rw", table, async () => {
    const stored = await table.get(key);
    const changed = change(stored);
    if (changed === undefined) return stored;
    await table.put(changed, ownKey);
    return changed;
  });
}

/** The same for a store of the legacy database. */
export async function IDB_change<Row = any>(
  storeName: string,
  key: IDBValidKey,
  change: Change<Row>,
): Promise<Row | undefined> {
  return IDB_transaction(IDB_connection(), [storeName], "readwrite", async (transaction) => {
    const store = transaction.objectStore(storeName);
    const stored: Row | undefined = await store.get(key);
    const changed = change(stored);
    if (changed === undefined) return stored;
    await store.put(changed, store.keyPath ? undefined : key);
    return changed;
  });
}
