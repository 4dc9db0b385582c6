/*
 * Checks how rows are written to the main, the device and the legacy database. Cases listed
 * together share one body, which opens a legacy connection first and closes it last, whichever
 * database the case is about. Several tests spy on the prototype of IDBObjectStore, beneath both
 * Dexie and the legacy helpers, so one spy sees the writes of either. Unless restored, such a spy
 * would reach into the next test.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { cachedImages, deviceDBInitialise, uploads } from "./device-db/device-db.ts";
import { IDB_open } from "./legacy-db/open.ts";
import { IDB_transaction } from "./legacy-db/raw.ts";
import { IDB_fileWrite, IDB_issuesWrite } from "./legacy-db/repositories.ts";
import { DB_open, logs, teams } from "./main-db/main-db.ts";
import { changeRow, IDB_change } from "./transaction.ts";

type Change = (row: any) => any;

beforeEach(() => {
  DB_open();
  deviceDBInitialise();
});

test.each<[string, (change: Change) => Promise<any>]>([
  ["with its key inside", (change) => changeRow(teams(), 1, change)],
  ["with its key beside it", (change) => changeRow(uploads(), "file", change)],
  ["of the legacy database", (change) => IDB_change("issues", 1, change)],
  [
    "of the legacy database, with its key beside it",
    (change) => IDB_change("language_overrides", "a", change),
  ],
])("no change of a row %s is lost", async (_name, changeTheRow) => {
  const connection = await IDB_open();
  // Starts from 0 when no row is stored, so five changes in turn give 5. Two that read the same
  // row before either wrote would store the same count, and the end would stay below 5.
  const count: Change = (row) => ({ id: 1, count: (row?.count ?? 0) + 1 });
  await Promise.all(Array.from({ length: 5 }, () => changeTheRow(count)));
  const leaveAlone = () => undefined;
  // Returning undefined writes nothing and resolves with the stored row, so this serves to read
  // it.
  expect(await changeTheRow(leaveAlone)).toEqual({ id: 1, count: 5 });
  await expect(
    changeTheRow(() => {
      throw new Error("refused");
    }),
  ).rejects.toThrow("refused");
  expect(await changeTheRow(leaveAlone)).toEqual({ id: 1, count: 5 });
  connection.close();
});

test.each<[string, () => Promise<unknown>]>([
  ["main", () => teams().put({ id: 2, name: "Night shift", isDeleted: false })],
  ["main", () => changeRow(teams(), 2, () => ({ id: 2, name: "Night shift", isDeleted: false }))],
  ["legacy", () => IDB_fileWrite({ fileName: "a.png" })],
  ["legacy", () => IDB_issuesWrite([{ id: 2 }])],
  ["legacy", () => IDB_change("issues", 2, () => ({ id: 2 }))],
])("a write to the %s database that ends without being stored rejects", async (_database, write) => {
  const connection = await IDB_open();
  // Kept before the spy takes its place: looked up on the prototype later, put would be the mock,
  // calling itself without end.
  const put = IDBObjectStore.prototype.put;
  vi.spyOn(IDBObjectStore.prototype, "put").mockImplementation(function (this: IDBObjectStore, ...record) {
    const request = put.apply(this, record);
    // The request itself has succeeded by now, so only code that waits for the transaction to
    // complete can notice that nothing was kept.
    request.addEventListener("success", () => this.transaction.abort()); // as when the disk is full
    return request;
  });
  await expect(write()).rejects.toThrow();
  vi.restoreAllMocks();
  expect(await teams().get(2)).toBeUndefined();
  expect([await connection.count("files"), await connection.get("issues", 2)]).toEqual([0, undefined]);
  connection.close();
});

test.each<[string, () => Promise<unknown>, string]>([
  [
    "a row of the main database",
    () => teams().put({ id: 3, name: "Early shift", isDeleted: false }),
    "strict",
  ],
  ["a change on the device database", () => changeRow(uploads(), "file", () => ({}) as any), "strict"],
  ["a row of the legacy database", () => IDB_issuesWrite([{ id: 3 }]), "strict"],
  ["a line of the log", () => logs().add({ message: "started" } as any), "relaxed"],
])("%s is written to the disk as befits it", async (_name, write, durability) => {
  const connection = await IDB_open();
  const writes = [vi.spyOn(IDBObjectStore.prototype, "put"), vi.spyOn(IDBObjectStore.prototype, "add")];
  await write();
  const stores = writes.flatMap(({ mock }) => mock.contexts as IDBObjectStore[]);
  // Holds one entry for each put or add, so a second write would fail the test as well.
  expect(stores.map(({ transaction }) => transaction.durability)).toEqual([durability]);
  vi.restoreAllMocks();
  connection.close();
});

test.each<[string, () => Promise<unknown>[]]>([
  ["main", () => [teams().put({ id: 4 } as any), logs().add({ message: "started" } as any)]],
  ["device", () => [uploads().put({} as any, "file"), cachedImages().put({} as any, "picture")]],
  ["legacy", () => [IDB_issuesWrite([{ id: 4 }]), IDB_fileWrite({ fileName: "a.png" })]],
])("writes to the %s database take turns, whatever their stores", async (_database, write) => {
  const connection = await IDB_open();
  const writes = [vi.spyOn(IDBObjectStore.prototype, "put"), vi.spyOn(IDBObjectStore.prototype, "add")];
  await Promise.all(write());
  const stores = writes.flatMap(({ mock }) => mock.contexts as IDBObjectStore[]);
  const [first, second] = stores.map(({ transaction }) => [...transaction.objectStoreNames]);
  // Read-write transactions wait for each other only where their scopes overlap, so writes to
  // different stores need one name that both scopes contain.
  expect(first!.filter((name) => second!.includes(name))).toHaveLength(1);
  vi.restoreAllMocks();
  connection.close();
});

test("pages read the legacy database while something else is being written", async () => {
  const connection = await IDB_open();
  // A count on issues would wait for the write below, which ends only after the counts: the test
  // would hang.
  const pagesRead = [...connection.objectStoreNames].filter(
    (name) => name !== "issues" && name !== "language_overrides",
  );
  let isWriting = true;
  const endWriting = () => {
    isWriting = false;
  };
  // Ends the loop also when a read fails or hangs, as the call after the reads is then not
  // reached.
  onTestFinished(endWriting);
  const written = IDB_transaction(connection, ["issues"], "readwrite", async (transaction) => {
    // A transaction commits once no request of it is pending, so one count after another holds it
    // open.
    while (isWriting) await transaction.objectStore("issues").count();
  });
  await Promise.all(pagesRead.map((name) => connection.count(name)));
  endWriting();
  await written;
  connection.close();
});

test("a database that could not be opened is tried again at the next use", async () => {
  vi.spyOn(indexedDB, "open").mockImplementation(() => {
    throw new DOMException("no room", "QuotaExceededError");
  });
  await expect(teams().count()).rejects.toThrow("no room");
  vi.restoreAllMocks();
  // Undefined is an answer here: the database was opened this time, and the earlier failure was
  // not kept.
  expect(await teams().get(9)).toBeUndefined();
});
