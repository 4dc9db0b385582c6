/*
 * Checks that the app can still use what earlier releases left on devices. Before the tests,
 * databases are built at the versions named in `leftOnDevices` and filled with its rows, and then
 * `openDatabases` opens them as the app has them now. The tests compare the outcome with `today`,
 * both for plain rows and for the work kept at a log-out. Two more tests guard the samples
 * themselves, by release number, versions and digest. The tests only read the shared databases, so
 * they do not depend on each other's order.
 */
import { openDB } from "idb";
import { beforeAll, expect, test } from "vitest";
import { leftOnDevices, type Rows, releases } from "../../test/rows-on-devices.ts";
import { openDatabases } from "../../test/signed-in-device.ts";
import { appVersion } from "../base/settings.ts";
import { declareDatabase, type Version } from "./declare-database.ts";
import { deviceCompletedData, deviceInProgressData } from "./device-db/device-db.ts";
import { deviceVersions } from "./device-db/versions.ts";
import { IDB_connection } from "./legacy-db/connection.ts";
import { IDB_databaseName, IDB_databaseVersion, IDB_schema } from "./legacy-db/schema.ts";
import { DB_handle } from "./main-db/main-db.ts";
import { mainVersions } from "./main-db/versions.ts";
import type { CompletedWork, InProgressWork } from "./rows/kept-work.ts";

type Left = typeof leftOnDevices;
/**
 * The stores are those of `leftOnDevices`, but the rows have the types of today. A required column
 * that devices lack therefore keeps `today` from compiling until it is added there.
 */
type OnDevices = {
  main: { [Store in keyof Left["main"]]: Rows["main"][Store] };
  legacy: { [Store in keyof Left["legacy"]]: Rows["legacy"][Store] };
};

/** What the app counts on today. A column that devices lack is added here, with the value that an upgrade gives it. */
const today: OnDevices = {
  main: { ...leftOnDevices.main },
  legacy: { ...leftOnDevices.legacy },
};

/** Work of these rows that a safe log-out has kept. It waits for its owner while the app is updated. */
const keptWork = ({
  main,
  legacy,
}: OnDevices): { inProgress: InProgressWork[]; completed: CompletedWork[] } => ({
  inProgress: [
    { type: "flowReport", value: main.flowReports },
    { type: "flowAnswer", value: main.flowAnswers },
    { type: "activityReport", value: main.openReports },
    { type: "post", value: main.posts },
    { type: "flowActionReport", value: main.flowActionReports },
    { type: "confirmedAction", value: main.unsyncedConfirmedActions },
    { type: "photo", value: main.photos },
    { type: "legacyRow", store: "task_report", value: legacy.task_report },
    { type: "legacyRow", store: "routed_units", value: legacy.routed_units },
    { type: "legacyRow", store: "activity_overwrite", value: legacy.activity_overwrite },
    { type: "legacyRow", store: "report_status_updates", value: legacy.report_status_updates },
  ],
  completed: [
    { type: "report", value: { report: legacy.reports, calendarEvent: legacy.calendar_events } },
    { type: "non-workflow-action-report", value: main.flowActionReports },
    { type: "photo", value: main.photos },
    { type: "smart-data", value: legacy.smart_data },
    { type: "location-timeline-event", value: legacy.location_timeline_events },
    { type: "calendar-event", value: legacy.calendar_events },
  ],
});

beforeAll(async () => {
  const { versions, main, legacy } = leftOnDevices;
  // The cast passes old rows off as current ones on purpose: kept work has to be seeded in the
  // form in which devices hold it.
  const kept = keptWork(leftOnDevices as unknown as OnDevices);
  await seed("Quelby", mainVersions, versions.main, main);
  await seed("DeviceDB", deviceVersions, versions.device, {
    deviceInProgressData: kept.inProgress,
    deviceCompletedData: kept.completed,
  });
  await seedLegacy(versions.legacy, legacy);
  // Must follow the seeding. Opened earlier, the databases would be created in their newest form,
  // and no upgrade would be put to the test.
  await openDatabases();
});

async function seed(
  name: string,
  versions: readonly Version[],
  last: number,
  stores: Record<string, object | object[]>,
): Promise<void> {
  // Declares the database as it was at `last`: with 36, an entry 37 is left out here and first
  // runs when the app opens the database.
  const database = declareDatabase(
    name,
    versions.filter(({ version }) => version <= last),
  );
  for (const [store, rows] of Object.entries(stores)) {
    const table = database.table(store);
    // A store without a key path, such as `openReports`, needs a key with each write, while one
    // with a key path refuses it. As the key is fixed, a second row in a store of the first sort
    // would fail.
    const key = table.schema.primKey.keyPath ? undefined : "the only one";
    // Accepts a single row as well as a list: one object becomes a list of one, and a list stays
    // as it is.
    for (const row of [rows].flat()) await table.add(row, key);
  }
  database.close();
}

async function seedLegacy(version: number, rows: Record<string, object>): Promise<void> {
  // Other stores of `IDB_schema` are not created here, so the test for every store shows whether
  // opening has added them.
  const stores = [...Object.keys(rows), "language_overrides"];
  const database = await openDB(IDB_databaseName, version, {
    upgrade: (created) => {
      for (const { name, options } of IDB_schema)
        if (stores.includes(name)) created.createObjectStore(name, options);
    },
  });
  for (const [store, row] of Object.entries(rows)) await database.add(store, row);
  // A connection left open could block the upgrade to a higher version.
  database.close();
}

/** The digest of `leftOnDevices`, for each set of versions that has shipped. A line never changes. */
const shipped: Record<string, number> = {
  "36/6/780": 474481730,
};

test("what a release has shipped is known when the next one adds to it", () => {
  // Main, device and legacy version, in the form "36/6/780". `leftOnDevices.versions` must list
  // its values in the same order, since they are joined and compared as text.
  const newest = [mainVersions.at(-1)!.version, deviceVersions.at(-1)!.version, IDB_databaseVersion].join(
    "/",
  );
  // The last release must be the one now being built, and the one before it must match the
  // versions in `leftOnDevices`.
  const [last, present] = releases.slice(-2);
  const ownLine = `\`releases\` in test/rows-on-devices.ts ends with this release and its versions. One that has shipped keeps its line: the next one gets a new number in src/base/settings.ts, and a line of its own`;
  expect(present, ownLine).toEqual([appVersion, newest]);
  const [number, versions] = last!;
  const toMove = `Release ${number} has shipped: its versions, and the columns that \`today\` had at its tag, move to \`leftOnDevices\` in test/rows-on-devices.ts. Columns of this release stay`;
  expect(Object.values(leftOnDevices.versions).join("/"), toMove).toBe(versions);
});

test("what devices in use hold is not changed here", async () => {
  const text = new TextEncoder().encode(JSON.stringify(leftOnDevices));
  // The first four bytes of the hash, read as one unsigned number. The text follows the order of
  // fields, so merely moving a column changes the digest too.
  const digest = new DataView(await crypto.subtle.digest("SHA-256", text)).getUint32(0);
  const versions = Object.values(leftOnDevices.versions).join("/");
  const isNews = `Once \`leftOnDevices\` has all that shipped with these versions, add to \`shipped\`, in this file: "${versions}": ${digest}`;
  expect(shipped, isNews).toHaveProperty([versions]);
  expect(digest, "Devices lack new columns: add these to `today`, in this file").toBe(shipped[versions]);
});

test("devices in use get every store", () => {
  // The browser lists store names in sorted order, hence the sorting of the schema's names.
  expect([...IDB_connection().objectStoreNames]).toEqual(IDB_schema.map(({ name }) => name).sort());
});

test("the rows of devices in use have all that the app counts on", async () => {
  const storedIn = async (stores: object, read: (store: string) => PromiseLike<object[]>) =>
    Object.fromEntries(
      await Promise.all(Object.keys(stores).map(async (store) => [store, (await read(store))[0]])),
    );
  const stored = {
    main: await storedIn(today.main, (store) => DB_handle().table(store).toArray()),
    legacy: await storedIn(today.legacy, (store) => IDB_connection().getAll(store)),
  };
  // A column that is undefined counts as equal to a missing one, so an upgrade has to give a new
  // column a real value for this to notice it.
  expect(stored, "An upgrade brings new columns to devices in use").toEqual(today);
});

test("so has the work that waits for its owner since a log-out", async () => {
  // The database hands out these ids when the rows are added, so `keptWork` has none to compare
  // with.
  const withoutId = ({ id: _, ...row }: { id?: number }) => row;
  expect({
    inProgress: (await deviceInProgressData().toArray()).map(withoutId),
    completed: (await deviceCompletedData().toArray()).map(withoutId),
  }).toEqual(keptWork(today));
});
