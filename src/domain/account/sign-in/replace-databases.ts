/*
 * Swaps both local databases for empty ones. The store is told first that the connection is
 * closed; then the two are deleted and reopened side by side, as neither waits for the other.
 */
import { deleteDB } from "idb";
import { DS_setData } from "../../../base/store/data-store.ts";
import { IDB_currentLegacyStore } from "../../../storage/legacy-db/legacy-store.ts";
import { IDB_open } from "../../../storage/legacy-db/open.ts";
import { IDB_databaseName } from "../../../storage/legacy-db/schema.ts";
import { DB_resetSyncParams } from "../../../storage/main-db/lookup.ts";
import { DB_handle, DB_open } from "../../../storage/main-db/main-db.ts";

/** Puts empty databases in the place of the signed-in person's. */
export async function replaceDatabases(): Promise<void> {
  DS_setData("IDBClosed", () => ({ idbConnectionStatus: "closed" }));
  await Promise.all([replaceLegacyDatabase(), replaceMainDatabase()]);
}

async function replaceLegacyDatabase(): Promise<void> {
  // IndexedDB holds a deletion back while a connection is open.
  IDB_currentLegacyStore?.db.close();
  await deleteDB(IDB_databaseName);
  const connection = await IDB_open();
  // Whoever holds this store object goes on with the new connection.
  if (IDB_currentLegacyStore) IDB_currentLegacyStore.db = connection;
}

async function replaceMainDatabase(): Promise<void> {
  // Keeps a query from reopening the database by itself; DB_open does that.
  await DB_handle().delete({ disableAutoOpen: true });
  DB_open();
  await DB_resetSyncParams();
}
