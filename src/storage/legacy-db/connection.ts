import type { IDBPDatabase } from "idb";

export type LegacyConnection = IDBPDatabase;

/** The open legacy database. Look it up at each use: the data cleanse replaces it under running code. */
export let IDB_currentConnection: LegacyConnection | undefined;

/** Set while the browser has closed the connection by itself, as on a full disk. */
let reopen: (() => Promise<void>) | undefined;
let attempt: Promise<void> | undefined;

export function IDB_setConnection(connection: LegacyConnection): void {
  IDB_currentConnection = connection;
  reopen = undefined;
}

export function IDB_connection(): LegacyConnection {
  if (!IDB_currentConnection) throw new Error("The legacy database is used before it is open");
  return IDB_currentConnection;
}

/** Opens the database again when the browser has closed the connection. While that fails, each use tries once more. */
export function IDB_connectionLost(open: () => Promise<void>): void {
  reopen = open;
  regainConnection().catch(() => {});
}

export const isLost = (connection: LegacyConnection): boolean =>
  reopen !== undefined && connection === IDB_currentConnection;

/** Gives the connection that takes the place of the lost one. */
export async function regainConnection(): Promise<LegacyConnection> {
  attempt ??= reopen?.().finally(() => {
    attempt = undefined;
  });
  await attempt;
  return IDB_connection();
}
