import { wrap } from "idb";
import { DS_setData } from "../../shell/store/data-store.ts";
import { IDB_setConnection, type LegacyConnection } from "./connection.ts";
import { IDB_databaseName, IDB_databaseVersion, IDB_schema } from "./schema.ts";

export const IDB_factory: IDBFactory = globalThis.indexedDB;

/** Opens the legacy database, and resolves once everything older in it has been brought forward. */
export async function IDB_open(): Promise<LegacyConnection> {
  const request = IDB_factory.open(IDB_databaseName, IDB_databaseVersion);
  request.onupgradeneeded = () => {
    for (const { name, options } of IDB_schema) {
      if (!request.result.objectStoreNames.contains(name)) request.result.createObjectStore(name, options);
    }
  };
  const connection = (await wrap(request)) as unknown as LegacyConnection;
  IDB_setConnection(connection);
  DS_setData("IDBOpen", () => ({ idbConnectionStatus: "open" }));
  return connection;
}
