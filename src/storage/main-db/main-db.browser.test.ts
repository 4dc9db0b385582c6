/*
 * Tests the main database on a real IndexedDB: upgrades from earlier versions, the refusal of a
 * later one, and the values and stores in daily use. Older databases are built from the same list
 * of versions, cut off at a number, then filled and closed before a newer declaration opens them.
 * All tests share one database name, so each must close its own connections, and the database is
 * deleted after each test.
 */
import { afterEach, expect, test } from "vitest";
import { declareDatabase } from "../declare-database.ts";
import { DB_lookup, DB_syncParams } from "./lookup.ts";
import { DB_handle, DB_open, flowReports, posts } from "./main-db.ts";
import type { SyncParams, SyncParamsKey } from "./sync-params.ts";
import { DB_update } from "./update.ts";
import { mainVersions } from "./versions.ts";

const newYear = new Date("2020-01-01");

type Rows = Record<string, Record<string, any>[]>;

/** The database as a release of that version declared it. */
const ofVersion = (version: number) =>
  declareDatabase(
    "Quelby",
    mainVersions.filter((step) => step.version <= version),
  );

/**
 * Leaves behind a closed database of the given version with these rows in it.
 */
async function seed(version: number, rows: Rows): Promise<void> {
  const old = ofVersion(version);
  // Adds the store procedures, keyed by id, to the older declarations, so that the first case can
  // put a row there and show that it is gone by version 13.
  if (version < 12) old.version(version).stores({ procedures: "id" });
  for (const [store, records] of Object.entries(rows)) await old.table(store).bulkAdd(records);
  // A connection left open could hold up the upgrade that follows.
  old.close();
}

// DB_handle throws before the first DB_open, so a test has to get that far for this to work.
afterEach(() => DB_handle().delete());

test.each<{
  from: number;
  to: number;
  before: Rows;
  after: Rows;
  cursors?: Partial<Record<SyncParamsKey, SyncParams>>;
}>([
  {
    from: 3,
    to: 13,
    before: {
      posts: [
        { id: "file", contentType: "file" },
        { id: "text", contentType: "text" },
      ],
      files: [{ fileId: "old" }],
      procedures: [{ id: 1 }],
      scheduledInstances: [
        { id: "a", oncePer: "oncePerTeam" },
        { id: "b", oncePer: "oncePerUser" },
        { id: "c" },
      ],
    },
    after: {
      posts: [
        { id: "file", contentType: "file", mimeType: "application/pdf" },
        { id: "text", contentType: "text" },
      ],
      files: [{ fileId: "old", mimeType: "application/pdf" }],
      scheduledInstances: [
        { id: "a", oncePer: "onlyOnce" },
        { id: "b", oncePer: "oncePerUser" },
        { id: "c", oncePer: "oncePerUser" },
      ],
      procedures: [],
    },
  },
  {
    from: 13,
    to: 15,
    before: {
      endpoints: [
        { name: "posts.sync", lastSyncTime: newYear },
        { name: "user.syncProfiles", lastSyncTime: newYear, teams: [1] },
        { name: "schedules/syncTodo", lastSyncTime: newYear },
        { name: "another", lastSyncTime: newYear },
      ],
      flowReports: [
        { id: "a", scheduledInstance: {} },
        { id: "b", scheduledInstance: { id: "due" } },
        { id: "c", scheduledInstance: null },
      ],
    },
    after: {
      flowReports: [
        { id: "a", scheduledInstance: null },
        { id: "b", scheduledInstance: { id: "due" } },
        { id: "c", scheduledInstance: null },
      ],
    },
    cursors: {
      syncParamsPosts: { lastSyncTime: newYear, teams: [] },
      syncParamsUserProfiles: { lastSyncTime: newYear, teams: [1] },
      syncParamsTodos: { lastSyncTime: new Date(0), teams: [] },
    },
  },
  {
    from: 28,
    to: 34,
    before: {
      notifications: [
        { id: 1, type: "schedule-reminder" },
        { id: 2, type: "post-event" },
      ],
      flowReports: [{ id: "a", completedDate: newYear.getTime() }],
      posts: [
        { id: "a", contentType: "report", status: "synced", reportId: 7, reportClientId: "x" },
        { id: "b", contentType: "report", status: "synced", reportId: 7 },
        { id: "c", contentType: "report", status: "pendingSync", reportId: 7, reportClientId: "x" },
      ],
    },
    after: {
      notifications: [{ id: 2, type: "post-event" }],
      flowReports: [{ id: "a", completedDate: newYear }],
      posts: [
        { id: "a", contentType: "report", status: "synced", reportId: 7, reportClientId: "x", report: 7 },
        { id: "b", contentType: "report", status: "synced", reportId: 7 },
        { id: "c", contentType: "report", status: "pendingSync", reportId: 7, reportClientId: "x" },
      ],
    },
  },
])("version $from becomes $to, and then today's", async ({ from, to, before, after, cursors = {} }) => {
  await seed(from, before);
  const upgraded = ofVersion(to);
  const rows: Rows = {};
  // Reading the first store opens the database and runs the upgrade. toArray returns rows in the
  // order of their primary key, so the expected rows are listed that way.
  for (const store of Object.keys(after)) rows[store] = await upgraded.table(store).toArray();
  // bulkGet answers in the order of the keys asked for, which lets the result be compared with the
  // values of cursors below.
  const storedCursors = await upgraded.table("lookup").bulkGet(Object.keys(cursors));
  upgraded.close();

  DB_open();
  // DB_open only declares the database. Opening it here runs the remaining steps up to the present
  // version, and a failing one rejects the test.
  await DB_handle().open();
  // Compared only now, so that afterEach has a database to delete even if this fails.
  expect(rows).toEqual(after);
  expect(storedCursors).toEqual(Object.values(cursors));
});

test("a database of a later release is left alone", async () => {
  // Relies on the last entry of mainVersions being the highest.
  const next = mainVersions.at(-1)!.version + 1;
  const later = declareDatabase("Quelby", [...mainVersions, { version: next }]);
  await later.open();
  later.close();
  DB_open();
  // DB_open does not fail itself; the refusal reaches the first operation on a store.
  await expect(posts().count()).rejects.toThrow("later release");
});

test("values are remembered until the database is replaced, and its stores follow it", async () => {
  DB_open();
  // The function is kept, not the table it returns: each call looks the table up in the present
  // database, so it still works after the replacement below.
  const store = flowReports;
  expect(await DB_lookup("todoPageTab").get()).toBeUndefined();
  await DB_lookup("todoPageTab").set("done");
  const cursor = await DB_syncParams("syncParamsUnits").get();
  // The cursor was never stored, so this changes only the caller's copy. Were the default one
  // shared object, the next read would show the 1.
  cursor.teams.push(1);
  expect((await DB_syncParams("syncParamsUnits").get()).teams).toEqual([]);

  await store().put({ id: "report", title: null, startDate: newYear } as any);
  expect(await DB_update(store(), "report", { title: "Round" })).toBe(1);
  // Repeating the same change still counts as 1, so the result tells whether the row exists, not
  // whether it changed; an unknown id gives 0.
  expect(await DB_update(store(), "report", { title: "Round" })).toBe(1);
  expect(await DB_update(store(), "other", { title: "Round" })).toBe(0);
  expect(await store().get("report")).toEqual({ id: "report", title: "Round", startDate: newYear });

  await DB_handle().delete();
  DB_open();
  expect(await DB_lookup("todoPageTab").get()).toBeUndefined();
  // The same function now reads the new, empty database.
  expect(await store().count()).toBe(0);
});
