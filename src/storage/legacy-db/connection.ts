import type { IDBPDatabase } from "idb";

export type LegacyConnection = IDBPDatabase;

/** The open legacy database. Look it up at each use: the data cleanse replaces it under running code. */
export let IDB_currentConnection: LegacyConnection | undefined;

export function IDB_setConnection(connection: LegacyConnection): void {
  IDB_currentConnection = connection;
}

export function IDB_connection(): LegacyConnection {
  if (!IDB_currentConnection) throw new Error("The legacy database is used before it is open");
  return IDB_currentConnection;
}
