/*
 * Writes and reads 20,000 units and 5,000 posts through the app's own tables and through plain
 * IndexedDB, and reports how much slower the tables are. Both ways have the same shape and use the
 * same rows, so one loop can time either of them. The bare database is created from the names,
 * keys and indexes of the app's tables, which must therefore be open first.
 */
import { test } from "vitest";
import { DB_open, posts, units } from "../src/storage/main-db/main-db.ts";
import type { Post } from "../src/storage/rows/post.ts";
import type { Unit } from "../src/storage/rows/unit.ts";
import { answerOf, openBareStorage, writeRows } from "./bare-storage.ts";
import { median, reportRatio, timed } from "./measure.ts";
import { unitRow } from "./unit-row.ts";

const rounds = 5;
/**
 * Built once and shared, so that no timing includes making the rows. The functions used here are
 * declared further down, which works because function declarations are hoisted.
 */
const rows = { units: Array.from({ length: 20_000 }, unit), posts: Array.from({ length: 5_000 }, post) };

type Way = { write(): Promise<unknown>; read(): Promise<unknown[][]> };

const throughAccessors: Way = {
  write: async () => {
    await units().bulkPut(rows.units);
    await posts().bulkPut(rows.posts);
  },
  read: () => Promise.all([units().toArray(), posts().toArray()]),
};

function onBareStorage(database: IDBDatabase): Way {
  return {
    write: () => writeRows(database, rows),
    read: () => {
      const transaction = database.transaction(["units", "posts"], "readonly");
      // Both requests are made in the same turn, while the transaction is still active; it would
      // finish by itself if one were made after an unrelated wait.
      return Promise.all(["units", "posts"].map((name) => answerOf(transaction.objectStore(name).getAll())));
    },
  };
}

test("a large workspace is written and read nearly as fast as the storage allows", async () => {
  DB_open();
  const ways = {
    bare: onBareStorage(await openBareStorage([units(), posts()])),
    accessors: throughAccessors,
  };
  const times = { bare: { write: [], read: [] }, accessors: { write: [], read: [] } } as Record<
    keyof typeof ways,
    Record<keyof Way, number[]>
  >;
  // One untimed write each, so that every timed write replaces rows that exist already, in the
  // first round as in the last.
  await ways.bare.write();
  await ways.accessors.write();
  for (let round = 0; round < rounds; round++) {
    // Whoever goes second may profit or suffer from what the first left behind, so the order
    // changes: accessors first in rounds 0, 2 and 4, bare first in 1 and 3.
    const order = round % 2 ? (["bare", "accessors"] as const) : (["accessors", "bare"] as const);
    for (const step of ["write", "read"] as const) {
      for (const way of order) times[way][step].push(await timed(ways[way][step]));
    }
  }
  const ratio = (step: keyof Way) => median(times.accessors[step]) / median(times.bare[step]);
  reportRatio("databases write", ratio("write"), 1.5);
  reportRatio("databases read", ratio("read"), 1.3);
});

function unit(_: unknown, id: number): Unit {
  return { kind: "KnownUnit", ...unitRow(id) };
}

function post(_: unknown, index: number): Post {
  // Posts are a minute apart: number 60 is an hour later than number 0. That gives each its own
  // place in an index on dates.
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
