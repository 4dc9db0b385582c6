/*
 * Opens the legacy database in a real browser, from seeded older versions, and compares the
 * stores, rows and main database entries that result. Some tests break into the start, with a
 * picture that never finishes, a full disk or a connection that closes, and check that the next
 * attempt carries on. The tests share one database name, the local storage and one `reportError`
 * mock, so they depend on the cleanup after each of them.
 */
import { deleteDB, openDB } from "idb";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { patiently } from "../../../test/patiently.ts";
import { DB_lookup } from "../main-db/lookup.ts";
import { DB_handle, DB_open, openReports } from "../main-db/main-db.ts";
import { IDB_currentConnection } from "./connection.ts";
import { IDB_runAsyncMigrations } from "./migrations.ts";
import { IDB_open } from "./open.ts";
import { IDB_issuesReadAll, IDB_issuesWrite } from "./repositories.ts";
import { IDB_databaseName, IDB_lastUpdateName, IDB_schema } from "./schema.ts";

/**
 * Seeded databases hold stores that the schema does not know. In production these are reported and
 * the start goes on; otherwise it would throw.
 */
const isProduction = true;
/**
 * Seeded, but expected to be gone after the upgrade.
 */
const former = ["product_categories", "products", "image_processing_tasks", "domains", "issue_categories"];
/**
 * Not in the schema either, yet they must survive the upgrade, because migration steps read from
 * them.
 */
const kept = ["backup", "slugs"];
const olderDatabases = ["5.4.0", "5.3.0", "5.2.0", "5.1.0", "5.0.1", "4.3.0", "4.2.1", "2.5.8"].map(
  (n) => `MURE${n}`,
);

/** What version 550 kept, and what becomes of it. */
const before: Record<string, object[]> = {
  task_report: [
    {
      id: 1,
      report: {
        type: "unit-form",
        displayUnits: [{ unit: { id: 7 } }],
        sections: [{ sectionProducts: [7] }],
      },
    },
    { id: 2, report: { type: "report", units: [{ unit: { id: 8 } }], sections: [{ sectionProducts: [8] }] } },
    { id: 3, report: { type: "location-form" } },
    { id: 4 },
  ],
  location_timeline_events: [
    {
      id: 1,
      events: [
        { type: "report", author: { forename: "Ada", surname: "Hill" } },
        { type: "smartdata", author: { forename: "Ada" } },
      ],
    },
  ],
  location_ownerships: [{ locationId: 1, owners: [{ userId: 1, forename: "Ada", surname: "Hill" }] }],
  calendar_events: [{ id: 5, location: 1 }],
  reports: [
    { reportId: 1, event: 5, uploaded: false },
    { reportId: 2, event: 5, uploaded: true },
    { reportId: 3, event: "gone" },
  ],
  activities: [
    { id: 1, name: "Visit", icon: "old", items: [{ id: 3, position: 1, dependencies: [], label: "old" }] },
    { id: 2, name: "Flow", flow: { steps: [{ id: "step" }] } },
  ],
  files: [{ fileId: 1, content: "data:image/png;base64,AAAA" }, { fileId: 2 }],
};
/**
 * The ids differ on every run, so only their form is compared: 36 hexadecimal digits and hyphens.
 */
const clientId = expect.stringMatching(/^[0-9a-f-]{36}$/);
/**
 * Report 1 takes in event 5, report 2 was uploaded and keeps the key, and report 3 names an event
 * that has no row. Only the stores listed here are compared.
 */
const after = {
  task_report: [
    {
      id: 1,
      report: {
        type: "unit-form",
        displayUnits: [{ unit: { id: 7 }, instanceId: "7" }],
        sections: [{ sectionProducts: ["7"] }],
      },
    },
    {
      id: 2,
      report: {
        type: "report",
        units: [{ unit: { id: 8 }, instanceId: "8" }],
        sections: [{ sectionProducts: ["8"] }],
      },
    },
    { id: 3, report: { type: "location-form" } },
    { id: 4 },
  ],
  location_timeline_events: [
    {
      id: 1,
      events: [
        { type: "report", author: { name: "Ada Hill" } },
        { type: "smartdata", author: { forename: "Ada" } },
      ],
    },
  ],
  location_ownerships: [{ locationId: 1, owners: [{ userId: 1, name: "Ada Hill" }] }],
  reports: [
    { reportId: 1, event: { id: 5, location: 1 }, uploaded: false, clientId },
    { reportId: 2, event: 5, uploaded: true, clientId },
    { reportId: 3, event: undefined, clientId },
  ],
  activities: [
    {
      id: 1,
      name: "Visit",
      type: "task",
      activities: [{ id: 3, position: 1, dependencies: [] }],
      adHoc: true,
    },
    {
      id: 2,
      name: "Flow",
      flow: { steps: [{ id: "step", conditionalRoutes: [], defaultRoute: "Step.NextStep" }] },
      adHoc: true,
    },
  ],
  files: [
    { fileId: 1, fileName: "photo-1" },
    { fileId: 2, fileName: "photo-2" },
  ],
  process_flows: [{ id: 9 }],
  slugs: [],
};

async function seed(version: number): Promise<void> {
  const old = await openDB(IDB_databaseName, version, {
    upgrade(database) {
      // Schema stores without rows in `before` are left out, so the upgrade has to add them.
      for (const { name, options } of IDB_schema) if (before[name]) database.createObjectStore(name, options);
      for (const name of [...former, ...kept]) database.createObjectStore(name);
    },
  });
  for (const [store, rows] of Object.entries(before)) for (const row of rows) await old.put(store, row);
  // The value comes first and the key second, so this reads back as { Location: "Shop" }. The
  // store has no key path and needs the key given.
  await old.put("slugs", "Shop", "Location");
  for (const [id, options] of Object.entries({
    tasks: [],
    activityEvent: {},
    activityStore: {},
    taskList: {},
  })) {
    await old.put("backup", { id, options }, id);
  }
  // An open connection would hold up the upgrade that the test is about to start.
  old.close();
  // Set for every seeded version, so a test can also see that a start which skips the first step
  // leaves it alone.
  localStorage.setItem("process_flow_v2", JSON.stringify([{ id: 9 }]));
}

const names = async () => (await indexedDB.databases()).map(({ name }) => name);
const reportError = vi.fn();

beforeEach(() => DB_open());
afterEach(async () => {
  // The deletion below would otherwise send this connection a `versionchange`, whose listener
  // reloads the page.
  IDB_currentConnection?.close();
  // Not awaited: the browser handles requests for one database in order, so the next test's open
  // comes after it.
  indexedDB.deleteDatabase(IDB_databaseName);
  await DB_handle().delete();
  localStorage.clear();
  reportError.mockClear();
});

test("version 550 is brought forward, also when the app is ended in the middle of it", async () => {
  await seed(550);
  for (const name of olderDatabases) (await openDB(name)).close();

  await new Promise<void>((end) => {
    // This picture never finishes. The call itself lets the test go on, so the app "ends" while
    // the photo step is under way.
    const addPhoto = () => new Promise<string>(() => end());
    IDB_open({ isProduction, reportError, addPhoto }).catch(() => {});
  });
  IDB_currentConnection!.close();
  // The interrupted start still holds the lock, and the next one would wait for it forever.
  // Stealing it rejects the first start's promise, which the empty `catch` above takes.
  await navigator.locks.request("Quelby migrations", { steal: true }, () => {});
  // The other three former stores must go without a complaint.
  expect(reportError.mock.calls.map(([error]) => error.message)).toEqual([
    "MURE[006]: Table 'product_categories' unexpectedly removed from schema",
    "MURE[006]: Table 'products' unexpectedly removed from schema",
  ]);
  // The upgrade handler cannot wait for the deletion of other databases, so they may vanish a
  // little later.
  await patiently(async () => {
    expect((await names()).filter((name) => olderDatabases.includes(name!))).toEqual([]);
  });

  // Counts across all the openings below: it stays at 2 as long as no picture is stored again.
  let photos = 0;
  const addPhoto = async () => `photo-${++photos}`;
  const expectBroughtForward = async () => {
    const connection = await IDB_open({ isProduction, addPhoto });
    for (const [store, rows] of Object.entries(after)) expect(await connection.getAll(store)).toEqual(rows);
    // The browser lists store names in sorted order, so the expected names are sorted too.
    expect([...connection.objectStoreNames]).toEqual([...IDB_schema.map(({ name }) => name), ...kept].sort());
    expect(await DB_lookup("slugs").get()).toEqual({ Location: "Shop" });
    // Still one after the last round, in which the step that reopens the visit runs a second time.
    expect(await openReports().count()).toBe(1);
    expect(await connection.count("language_overrides")).toBe(0);
    connection.close();
  };
  await expectBroughtForward();
  expect(photos).toBe(2);
  await expectBroughtForward();

  // Ended before the end of any step was recorded, it begins again from the first.
  const current = await openDB(IDB_databaseName);
  // The version is current by now, so no upgrade happens and this row alone starts the steps, on
  // rows that they have changed before.
  await current.put("language_overrides", { oldVersion: 550, step: 0 }, "legacyMigrations");
  current.close();
  await expectBroughtForward();
  expect(photos).toBe(2);
});

// A step runs where the old version is lower than its `below`: 770 rules out the one at 770 and
// leaves the one at 780, which moves the renamings.
test("version 770 needs only the last step, and a new database none", async () => {
  await seed(770);
  const old = await IDB_open({ isProduction, reportError });
  expect(await old.getAll("files")).toEqual(before.files);
  expect(await old.getAll("activities")).toEqual(before.activities);
  expect(await DB_lookup("slugs").get()).toEqual({ Location: "Shop" });
  old.close();
  // With the database gone, the next open reports old version 0 and records no progress, so no
  // step runs.
  await deleteDB(IDB_databaseName);

  reportError.mockClear();
  const fresh = await IDB_open({ isProduction: false, reportError });
  expect([...fresh.objectStoreNames]).toEqual(IDB_schema.map(({ name }) => name).sort());
  // The first step would have removed this key.
  expect(localStorage.getItem("process_flow_v2")).not.toBeNull();
  expect(reportError).not.toHaveBeenCalled();
});

test("tabs that start together bring the rows forward once", async () => {
  await seed(760);
  const addPhoto = vi.fn(async () => "photo");
  const open = () => IDB_open({ isProduction, reportError, addPhoto });
  for (const connection of await Promise.all([open(), open()])) connection.close();
  // One call for each of the two seeded files. The second tab waits for the lock, then finds no
  // progress row; migrating again would make it four.
  expect(addPhoto).toHaveBeenCalledTimes(2);
});

test("on a full disk the start fails, and the next one goes on", async () => {
  await seed(760);
  const { put } = IDBObjectStore.prototype;
  const full = vi.spyOn(IDBObjectStore.prototype, "put").mockImplementation(function (
    this: IDBObjectStore,
    ...row
  ) {
    // The upgrade may still write, so the progress row gets stored. Every later `put` fails.
    if (this.transaction.mode === "versionchange") return put.apply(this, row);
    throw new DOMException("no room", "QuotaExceededError");
  });
  const addPhoto = async () => "photo";
  // A failed step is merely logged. The start rejects because the end of that step cannot be
  // recorded either.
  await expect(IDB_open({ isProduction, reportError, addPhoto })).rejects.toThrow("no room");
  // The connection was kept before the migrations began, so it is open although the start failed.
  IDB_currentConnection!.close();
  full.mockRestore();
  const connection = await IDB_open({ isProduction, reportError, addPhoto });
  expect(await connection.get("files", 1)).toEqual({ fileId: 1, fileName: "photo" });
});

test("a database that the browser closed is opened again, as soon as that succeeds", async () => {
  const connection = await IDB_open({ isProduction, reportError });
  const open = vi.spyOn(indexedDB, "open").mockImplementation(() => {
    throw new DOMException("no room", "QuotaExceededError");
  });
  connection.close();
  // Closing from a script fires no `close` event, so it is sent by hand, as if the browser had
  // closed the database.
  connection.dispatchEvent(new Event("close"));
  await expect(IDB_issuesWrite([{ id: 1 }])).rejects.toThrow("no room");
  open.mockRestore();
  // The failed attempt must not stick: this call opens the database again, and only its issue is
  // stored.
  await IDB_issuesWrite([{ id: 2 }]);
  expect(await IDB_issuesReadAll()).toEqual([{ id: 2 }]);
});

test("a database that the browser deleted comes back whole at the next start, which asks for everything", async () => {
  const reload = vi.fn();
  const connection = await IDB_open({ isProduction, reportError, reload });
  connection.close();
  await deleteDB(IDB_databaseName);
  // Sync times that outlive the database would keep the data from being asked for again, so the
  // next start has to remove them.
  localStorage.setItem(IDB_lastUpdateName, '{"sync":7}');
  connection.dispatchEvent(new Event("close"));
  await expect(IDB_issuesReadAll()).rejects.toThrow();
  expect(reload).toHaveBeenCalled();
  // Reopening finds no database and aborts its creation, so not even an empty one without stores
  // is left behind.
  expect(await names()).not.toContain(IDB_databaseName);

  await IDB_open({ isProduction, reportError, reload });
  expect(await IDB_issuesReadAll()).toEqual([]);
  expect(localStorage.getItem(IDB_lastUpdateName)).toBe(null);
});

test("a picture's file goes only when the picture is safe elsewhere", async () => {
  await seed(760);
  const remove = vi.fn(async () => {});
  const file = async () => new File(["picture"], "picture", { type: "image/png" });
  vi.stubGlobal("deviceShell", { resolveFile: async () => ({ file, remove }) });
  // Without a version number this opens 760 as it is, and the upgrade is still to come.
  const old = await openDB(IDB_databaseName);
  await old.clear("files");
  await old.put("files", { fileId: 1, path: "file:///a" });
  old.close();

  const full = async () => Promise.reject(new Error("The disk is full"));
  // The start succeeds although the picture fails: the row keeps its path, and the file is not
  // removed.
  const connection = await IDB_open({ isProduction, reportError, addPhoto: full });
  expect(await connection.getAll("files")).toEqual([{ fileId: 1, path: "file:///a" }]);
  expect(remove).not.toHaveBeenCalled();

  // The start above has ended its progress, so the steps are called directly. From 760 those for
  // photos and renamings run.
  await IDB_runAsyncMigrations(760, { addPhoto: async (_report, dataUri) => `photo of ${dataUri}` });
  expect(await connection.getAll("files")).toEqual([
    { fileId: 1, fileName: "photo of data:image/png;base64,cGljdHVyZQ==" },
  ]);
  expect(remove).toHaveBeenCalledOnce();
  vi.unstubAllGlobals();
});

test("outside production a store that nobody knows refuses the start", async () => {
  await seed(560);
  // The upgrade itself completes. The first complaint is thrown after it, before any row is
  // migrated.
  await expect(IDB_open({ isProduction: false, reportError })).rejects.toThrow(
    "MURE[006]: Table 'product_categories' unexpectedly removed from schema",
  );
});
