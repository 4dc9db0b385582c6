import type { IDBPDatabase } from "idb";

export type LegacyConnection = IDBPDatabase;

/** The open legacy database. Look it up at each use: the data cleanse replaces it under running code. */
export let IDB_currentConnection: LegacyConnection | undefined;

let reopen: (() => Promise<void>) | undefined;

export function IDB_setConnection(connection: LegacyConnection): void {
  IDB_currentConnection = connection;
  reopen = undefined;
}

export function IDB_connection(): LegacyConnection {
  if (!IDB_currentConnection) throw new Error("The legacy database is used before it is open");
  tryAgain();
  return IDB_currentConnection;
}

/** The browser closed it by itself. While it cannot be opened again, as on a full disk, each use tries once more. */
export function IDB_connectionLost(open: () => Promise<void>): void {
  reopen = open;
  tryAgain();
}

function tryAgain(): void {
  const open = reopen;
  reopen = undefined; // one attempt at a time
  open?.().catch(() => {
    reopen = open;
  });
}
