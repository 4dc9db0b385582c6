import type { Table, UpdateSpec } from "dexie";

/** Sets the named fields of one row. Gives 1, or 0 when no row has the key. */
export function DB_update<Row, Key>(
  store: Table<Row, Key>,
  key: Key,
  changes: UpdateSpec<Row>,
): Promise<number> {
  return store.update(key, changes);
}
