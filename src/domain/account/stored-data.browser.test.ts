/*
 * Guards unsent work at a log-out, store by store. One test compares the lists of stores with the
 * tables that really exist. The other puts one waiting row at a time into a database, expects it
 * to be noticed, saves the copies, cleanses, and looks for the row's id in the device's own
 * database. The types tie the sample rows to the lists.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { acme, ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { deviceCompletedData } from "../../storage/device-db/device-db.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_put } from "../../storage/legacy-db/raw.ts";
import { DB_handle } from "../../storage/main-db/main-db.ts";
import { deviceStores, legacyStores, mainStores } from "../../storage/stored-data.ts";
import { Auth_cleanse } from "./sign-in/data-cleanse.ts";
import { Devi_saveCompletedData } from "./sync/device-data/save-completed-data.ts";
import { Devi_saveInProgressData } from "./sync/device-data/save-in-progress-data.ts";
import { Sync_hasUnsyncedData } from "./unsynced.ts";

beforeAll(openDatabases);
beforeEach(async () => {
  // Copies from an earlier case carry the same id and would satisfy the last check of the next
  // one.
  for (const table of device().tables) await table.clear();
  setSignIn({ status: "complete" }, { accessToken: "ann's", customer: acme, user: ann });
});

const device = () => deviceCompletedData().db;

test("it is known of each store what a sign-out does about it", () => {
  const namesOf = (tables: { name: string }[]) => tables.map(({ name }) => name).sort();
  expect(Object.keys(mainStores).sort()).toEqual(namesOf(DB_handle().tables));
  // IndexedDB gives objectStoreNames in sorted order, so only the other side is sorted.
  expect(Object.keys(legacyStores).sort()).toEqual([...IDB_connection().objectStoreNames]);
  expect(Object.keys(deviceStores).sort()).toEqual(namesOf(device().tables));
});

/**
 * Keeps just the names of stores listed as "unsent work". A store that gets this label later makes
 * `waiting` fail to compile until it has a sample row.
 */
type Unsent<Stores> = {
  [Name in keyof Stores as Stores[Name] extends "unsent work" ? Name : never]: object;
};

/** By it the row is found again among what was kept. */
const id = "the only one";
const report = { startDate: "2026-01-01", reportedActionList: { reportedActions: [] } };
/**
 * The ids are those of the person who is signed in and then leaves.
 */
const upload = { user: ann.id, customer: acme.id, status: "UploadPendingSendFileMeta", fileUploadData: {} };

/** A row that waits, for each store with unsent work. */
const waiting: {
  main: Unsent<typeof mainStores>;
  legacy: Unsent<typeof legacyStores>;
  device: Unsent<typeof deviceStores>;
} = {
  main: {
    posts: { id, status: "pendingSync" },
    openReports: { clientId: id },
    flowReports: { id, status: "open" },
    flowAnswers: { id, report: "shared", uploadState: "pendingUpload" },
    flowActionReports: { id, status: "completed" },
    unsyncedConfirmedActions: { clientId: id },
    photos: { fileName: id, status: "pendingUpload" },
  },
  legacy: {
    reports: { ...report, clientId: id },
    smart_data: { id, meta: { updated: true } },
    calendar_events: { id, meta: { new: true } },
    location_timeline_events: { id: 7, events: [{ id, type: "text", meta: { new: true } }] },
    files: { fileName: id },
    task_report: { id },
    routed_units: { value: id },
    activity_overwrite: { value: id },
    report_status_updates: { value: id },
  },
  device: {
    uploads: { ...upload, groupId: id },
    fileChunks: { value: id },
  },
};

type Database = keyof typeof waiting;
type StoredRow = [database: Database, store: string, row: object];

/** What a row belongs to, where it does not count alone. */
const visit: StoredRow = ["main", "openReports", { clientId: "visit" }];
/**
 * These rows go in first. None of them contains the text of `id`, so finding it at the end proves
 * that the waiting row itself was kept, and not merely its owner.
 */
const owners: Record<string, StoredRow> = {
  flowAnswers: [
    "main",
    "flowReports",
    { id: "shared", status: "open", collaborators: {}, uploadState: "uploaded" },
  ],
  files: visit,
  task_report: visit,
  routed_units: visit,
  activity_overwrite: visit,
  report_status_updates: visit,
  fileChunks: ["device", "uploads", upload],
};

async function put([database, store, row]: StoredRow): Promise<void> {
  if (database === "legacy") return void (await IDB_put(IDB_connection(), store, row));
  const table = (database === "main" ? DB_handle() : device()).table(store);
  // A table with a key path takes the key from the row, and IndexedDB rejects a separate one. The
  // others can't store the row without it.
  await table.put(row, table.schema.primKey.keyPath ? undefined : "openReportKey");
}

/**
 * Each store becomes a case of its own, 18 in all, so one that is overlooked can't hide behind
 * another's row.
 */
const rows = Object.entries(waiting).flatMap(([database, stores]) =>
  Object.entries<object>(stores).map(([store, row]): StoredRow => [database as Database, store, row]),
);

test.each(rows)("a log-out asks about unsent work in %s %s, and a safe one keeps it", async (...row) => {
  const owner = owners[row[1]];
  if (owner) await put(owner);
  await put(row);
  expect(await Sync_hasUnsyncedData()).toBe(true);

  // Both copies must be made before the cleanse, after which nothing unsent may be left to copy.
  await Devi_saveInProgressData();
  await Devi_saveCompletedData();
  await Auth_cleanse({ workIsSaved: true, leaving: { userId: ann.id, customerId: acme.id } });
  expect(await Sync_hasUnsyncedData()).toBe(false);
  // Searches every table as text, because a row may be kept inside a larger record and in another
  // table than its own.
  const kept = await Promise.all(device().tables.map((table) => table.toArray()));
  expect(JSON.stringify(kept)).toContain(id);
});
