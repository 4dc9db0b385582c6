import { test } from "vitest";
import { DB_open, posts, units } from "../src/storage/main-db/main-db.ts";
import type { Post, Unit } from "../src/storage/main-db/records.ts";
import { median, reportRatio } from "./ratio.ts";

const rounds = 5;
const rows = { units: Array.from({ length: 20_000 }, unit), posts: Array.from({ length: 5_000 }, post) };

type Way = { write(): Promise<unknown>; read(): Promise<unknown[][]> };

const throughAccessors: Way = {
  write: async () => {
    await units().bulkPut(rows.units);
    await posts().bulkPut(rows.posts);
  },
  read: () => Promise.all([units().toArray(), posts().toArray()]),
};

/** The same rows in a database with the same stores and indexes, with nothing in between. */
function onBareStorage(database: IDBDatabase): Way {
  return {
    write: () =>
      new Promise<void>((resolve, reject) => {
        const transaction = database.transaction(["units", "posts"], "readwrite");
        for (const row of rows.units) transaction.objectStore("units").put(row);
        for (const row of rows.posts) transaction.objectStore("posts").put(row);
        transaction.oncomplete = () => resolve();
        transaction.onabort = () => reject(transaction.error);
      }),
    read: () => {
      const transaction = database.transaction(["units", "posts"], "readonly");
      return Promise.all(["units", "posts"].map((name) => answer(transaction.objectStore(name).getAll())));
    },
  };
}

test("a large workspace is written and read nearly as fast as the storage allows", async () => {
  DB_open();
  const ways = { bare: onBareStorage(await copyWithoutRows()), accessors: throughAccessors };
  const times = { bare: { write: [], read: [] }, accessors: { write: [], read: [] } } as Record<
    keyof typeof ways,
    Record<keyof Way, number[]>
  >;
  await ways.bare.write();
  await ways.accessors.write();
  for (let round = 0; round < rounds; round++) {
    const order = round % 2 ? (["bare", "accessors"] as const) : (["accessors", "bare"] as const);
    for (const step of ["write", "read"] as const) {
      for (const way of order) times[way][step].push(await timed(ways[way][step]));
    }
  }
  const ratio = (step: keyof Way) => median(times.accessors[step]) / median(times.bare[step]);
  reportRatio("databases write", ratio("write"), 1.5);
  reportRatio("databases read", ratio("read"), 1.3);
});

async function timed(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

const answer = <Result>(request: IDBRequest<Result>) =>
  new Promise<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

function copyWithoutRows(): Promise<IDBDatabase> {
  const request = indexedDB.open("bare", 1);
  request.onupgradeneeded = () => {
    for (const { name, schema } of [units(), posts()]) {
      const store = request.result.createObjectStore(name, { keyPath: schema.primKey.keyPath });
      for (const index of schema.indexes) store.createIndex(index.name, index.keyPath!);
    }
  };
  return answer(request);
}

function unit(_: unknown, id: number): Unit {
  return {
    kind: "KnownUnit",
    id,
    type: id % 40,
    name: `Unit ${id}`,
    data: { image: `https://host/api/files/${id}`, floor: String(id % 12), serialNumber: `SN-${id}` },
    version: 1,
    parents: id ? [Math.floor(id / 10)] : [],
    children: [],
    isDeleted: false,
  };
}

function post(_: unknown, index: number): Post {
  const date = new Date(1.6e12 + index * 60_000);
  return {
    id: `post-${index}`,
    unit: index % 20_000,
    location: index % 300,
    workflow: index % 50,
    procedure: index % 20,
    createdAt: date,
    createdBy: 1,
    lastModifiedAt: date,
    lastModifiedBy: 1,
    lastModifiedType: "created",
    serverSyncTime: date,
    isDeleted: false,
    commentCount: 0,
    contentType: "report",
    status: "synced",
    report: index,
    reportClientId: `report-${index}`,
    reportTitle: `Round ${index}`,
  };
}
