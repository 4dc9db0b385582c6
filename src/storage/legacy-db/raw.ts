import { type IDBPObjectStore, type IDBPTransaction, unwrap, wrap } from "idb";
import { Logg_startTimer, Logg_trackEvent } from "../../base/log/analytics.ts";
import { manyKeys } from "../many-keys.ts";
import { isLost, type LegacyConnection, regainConnection } from "./connection.ts";

type Mode = "readonly" | "readwrite";
export type Transaction<M extends Mode> = IDBPTransaction<unknown, string[], M>;
type Store<M extends Mode> = IDBPObjectStore<unknown, string[], string, M>;

/**
 * Every write locks this store besides its own, so that writes take turns, as those to the other databases do.
 * Whoever reads it waits for them all: it has to be one that is read only while the app starts.
 */
const commonStore = "language_overrides";

/**
 * Runs `work` in one transaction, and resolves with its result once everything is on the disk. When
 * anything fails, nothing of it is stored.
 */
export async function IDB_transaction<M extends Mode, Result>(
  connection: LegacyConnection,
  storeNames: string[],
  mode: M,
  work: (transaction: Transaction<M>) => Result | Promise<Result>,
): Promise<Result> {
  const present = isLost(connection) ? await regainConnection() : connection;
  const stores = mode === "readwrite" ? [...storeNames, commonStore] : storeNames;
  const transaction = present.transaction(stores, mode, { durability: "strict" });
  const completed = transaction.done;
  completed.catch(() => {}); // its failure is thrown below
  let result: Result;
  try {
    result = await work(transaction);
  } catch (error) {
    const cause = transaction.error ?? error;
    abort(transaction);
    throw cause;
  }
  await completed;
  return result;
}

function abort(transaction: Transaction<Mode>): void {
  try {
    transaction.abort();
  } catch {
    // It has ended by itself.
  }
}

const inStore = <M extends Mode, Result>(
  connection: LegacyConnection,
  name: string,
  mode: M,
  work: (store: Store<M>) => Result | Promise<Result>,
): Promise<Result> =>
  IDB_transaction(connection, [name], mode, (transaction) => work(transaction.objectStore(name)));

export async function IDB_putMany(
  connection: LegacyConnection,
  name: string,
  records: readonly unknown[] | null | undefined,
): Promise<void> {
  if (!records?.length) return;
  await putAll(connection, name, records, (store, record) => store.put(record));
}

/** For a store whose keys are not part of its records. */
export async function IDB_putMap(
  connection: LegacyConnection,
  name: string,
  values: Record<string, unknown> | null | undefined,
): Promise<void> {
  const entries = Object.entries(values ?? {});
  if (!entries.length) return;
  await putAll(connection, name, entries, (store, [key, value]) => store.put(value, key));
}

/** After so many records the page gets a chance to answer to input. */
const portion = 100;

async function putAll<Item>(
  connection: LegacyConnection,
  name: string,
  items: readonly Item[],
  put: (store: IDBObjectStore, item: Item) => IDBRequest,
): Promise<void> {
  const timer = Logg_startTimer();
  await inStore(connection, name, "readwrite", async (store) => {
    // The plain store: a promise for each of thousands of records would cost more than the writing.
    const plain = unwrap(store) as IDBObjectStore;
    for (const [index, item] of items.entries()) {
      const request = put(plain, item);
      if ((index + 1) % portion === 0) await wrap(request);
    }
  });
  Logg_trackEvent("IDBWrite", { duration: timer.getDurationInWholeSeconds(), objectStoreName: name });
}

/** Gives the record's key, which the store may have generated. */
export const IDB_put = (connection: LegacyConnection, name: string, record: unknown): Promise<IDBValidKey> =>
  inStore(connection, name, "readwrite", (store) => store.put(record));

export const IDB_get = <Row>(
  connection: LegacyConnection,
  name: string,
  key: IDBValidKey,
): Promise<Row | undefined> => inStore(connection, name, "readonly", (store) => store.get(key));

export const IDB_getAll = <Row>(connection: LegacyConnection, name: string): Promise<Row[]> =>
  inStore(connection, name, "readonly", (store) => store.getAll());

export const IDB_getAllKeys = (connection: LegacyConnection, name: string): Promise<IDBValidKey[]> =>
  inStore(connection, name, "readonly", (store) => store.getAllKeys());

/** The stored records among the keys, once each and in the order of their keys. */
export async function IDB_getMany<Row>(
  connection: LegacyConnection,
  name: string,
  keys: readonly IDBValidKey[],
): Promise<Row[]> {
  if (!keys.length) return [];
  const sorted = [...keys].sort((a, b) => indexedDB.cmp(a, b));
  const wanted = sorted.filter((key, index) => index === 0 || indexedDB.cmp(key, sorted[index - 1]) !== 0);
  const rows = await inStore(connection, name, "readonly", async (store): Promise<(Row | undefined)[]> => {
    if (wanted.length < manyKeys) return Promise.all(wanted.map((key) => store.get(key)));
    const between = IDBKeyRange.bound(wanted[0], wanted.at(-1));
    const [storedKeys, all] = await Promise.all([store.getAllKeys(between), store.getAll(between)]);
    const isWanted = new Set(wanted);
    return all.filter((_, index) => isWanted.has(storedKeys[index]!));
  });
  return rows.filter((row) => row !== undefined);
}

export const IDB_deleteKeys = (
  connection: LegacyConnection,
  name: string,
  keys: readonly IDBValidKey[],
): Promise<void> =>
  inStore(connection, name, "readwrite", async (store) => {
    await Promise.all(keys.map((key) => store.delete(key)));
  });

export const IDB_getMap = <Value>(
  connection: LegacyConnection,
  name: string,
): Promise<Record<string, Value>> =>
  inStore(connection, name, "readonly", async (store) => {
    const [keys, values] = await Promise.all([store.getAllKeys(), store.getAll()]);
    return Object.fromEntries(keys.map((key, index) => [String(key), values[index]]));
  });

export const IDB_clear = (connection: LegacyConnection, name: string): Promise<void> =>
  inStore(connection, name, "readwrite", (store) => store.clear());
