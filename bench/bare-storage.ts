import type { IndexSpec } from "dexie";

// The browser's own storage, with nothing in between: what the app's databases are measured against.

type Store = { name: string; schema: { primKey: Pick<IndexSpec, "keyPath">; indexes: IndexSpec[] } };

/** An empty database that has the same stores and indexes. */
export function openBareStorage(stores: Store[]): Promise<IDBDatabase> {
  indexedDB.deleteDatabase("bare");
  const request = indexedDB.open("bare", 1);
  request.onupgradeneeded = () => {
    for (const { name, schema } of stores) {
      const store = request.result.createObjectStore(name, { keyPath: schema.primKey.keyPath });
      for (const index of schema.indexes) store.createIndex(index.name, index.keyPath!);
    }
  };
  return answerOf(request);
}

/** Writes the rows of all stores in one transaction. */
export function writeRows(database: IDBDatabase, rows: Record<string, readonly unknown[]>): Promise<void> {
  return new Promise((resolve, reject) => {
    const transaction = database.transaction(Object.keys(rows), "readwrite");
    for (const [name, all] of Object.entries(rows)) {
      const store = transaction.objectStore(name);
      for (const row of all) store.put(row);
    }
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error);
  });
}

export function answerOf<Answer>(request: IDBRequest<Answer>): Promise<Answer> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}
