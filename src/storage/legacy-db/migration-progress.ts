import { IDB_change } from "../transaction.ts";
import { IDB_connection } from "./connection.ts";
import { IDB_deleteKeys, IDB_get } from "./raw.ts";

/** The version that the migrations began from, and the step that comes next. */
type Progress = { oldVersion: number; step: number };

// Kept in the database itself, so that it is stored together with the new version: local storage reaches the disk
// seconds later, and an app that ends before would take the rows for migrated. Nobody else reads this store before
// the last step has ended.
const store = "language_overrides";
const key = "legacyMigrations";

/** For the transaction that raises the version. */
export function beginProgress(upgrade: IDBTransaction, oldVersion: number): void {
  const rows = upgrade.objectStore(store);
  const former = rows.getKey(key);
  former.onsuccess = () => {
    // What an earlier upgrade left unfinished began from a still older version.
    if (former.result === undefined) rows.put({ oldVersion, step: 0 } satisfies Progress, key);
  };
}

/** Nothing when no migration is left. */
export const readProgress = (): Promise<Progress | undefined> => IDB_get(IDB_connection(), store, key);

export async function recordProgress(progress: Progress): Promise<void> {
  await IDB_change(store, key, () => progress);
}

export const endProgress = (): Promise<void> => IDB_deleteKeys(IDB_connection(), store, [key]);
