/*
 * Checks which rows make `Sync_hasUnsyncedData` say that something on the device still waits for
 * the server. The table of cases puts a single row into a store of either database, asks with one
 * location and with several, and clears the store again. The tests after it combine rows of
 * several tables and do not clear them, but each ends in a state in which nothing counts as
 * waiting, so the next one can start from there.
 */
import type { Table } from "dexie";
import { beforeAll, beforeEach, expect, test } from "vitest";
import { openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_clear, IDB_put } from "../../storage/legacy-db/raw.ts";
import { DB_handle } from "../../storage/main-db/main-db.ts";
import { Sync_hasUnsyncedData } from "./unsynced.ts";

beforeAll(openDatabases);
beforeEach(() => setSignIn({ status: "complete" }));

const event = (meta: object) => ({ id: 7, events: [{ id: "a", type: "text", meta }] });

// The two flags are the expected answers, first for a single location, then for several. They
// differ for planned visits and for notes of a location, which count only where there are several
// locations.
test.each<[string, store: string, row: object, oneLocation: boolean, locations: boolean]>([
  ["an open visit", "openReports", { clientId: "1" }, true, true],
  ["an open report", "flowReports", { id: "1", status: "open", collaborators: null }, true, true],
  ["a finished report of one person", "flowReports", { id: "1", status: "completed" }, false, false],
  [
    "a shared report that is not sent",
    "flowReports",
    { id: "1", collaborators: {}, uploadState: "pendingCancel" },
    true,
    true,
  ],
  ["a shared report", "flowReports", { id: "1", collaborators: {}, uploadState: "uploaded" }, false, false],
  ["a visit's report", "reports", { clientId: "1" }, true, true],
  ["a visit's report that is sent", "reports", { clientId: "1", uploaded: true }, false, false],
  ["a post", "posts", { id: "1", status: "pendingSync" }, true, true],
  ["a refused post", "posts", { id: "1", status: "syncFailed" }, false, false],
  ["smart data", "smart_data", { id: 1, meta: { updated: true } }, true, true],
  ["a planned visit", "calendar_events", { id: "1", meta: { new: true } }, false, true],
  [
    "a planned visit that was deleted",
    "calendar_events",
    { id: 1, onlineId: 1, meta: { delete: true } },
    false,
    true,
  ],
  ["a planned visit of the server", "calendar_events", { id: 1, onlineId: 1, meta: {} }, false, false],
  ["a note", "location_timeline_events", event({ new: true }), false, true],
  ["an event that is never sent", "location_timeline_events", event({ localOnly: true }), false, false],
  ["a text action that is done", "flowActionReports", { id: "1", status: "completed" }, true, true],
  ["an old confirmation", "unsyncedConfirmedActions", { clientId: "1" }, true, true],
  ["a photo", "photos", { fileName: "1", status: "pendingUpload" }, true, true],
  ["a photo that is sent", "photos", { fileName: "1", status: "uploaded" }, false, false],
])("%s", async (_, name, row, inOneLocation, withLocations) => {
  // A name that the main database does not know is taken for a store of the older one.
  const main = DB_handle().tables.find((table) => table.name === name);
  // A table whose rows carry their key must not be given another one, while a table without a key
  // path cannot store a row unless the key is passed along.
  if (main) await main.put(row, main.schema.primKey.keyPath ? undefined : "openReportKey");
  else await IDB_put(IDB_connection(), name, row);
  const counts = (single: boolean) => {
    DS_setData("ServerPreferencesFetched", () => ({ serverPrefs: { location: { single } } }));
    return Sync_hasUnsyncedData();
  };
  // One after the other, because both calls set the same preference: side by side, the second
  // could change it before the first has read it.
  const found = [await counts(true), await counts(false)];
  // Cleared before the comparison, so that a case that fails leaves no row behind for the next
  // one.
  await (main ? main.clear() : IDB_clear(IDB_connection(), name));
  expect(found).toEqual([inOneLocation, withLocations]);
  // Asked once more without the row, and still with several locations: an answer of true above can
  // then only have come from the row.
  expect(await Sync_hasUnsyncedData()).toBe(false);
});

test("a shared report with an answer that waits, for as long as the server may take it", async () => {
  const report = { id: "1", collaborators: {}, uploadState: "uploaded" };
  // This answer stays in its queue for the whole test. What changes is the report that it belongs
  // to, and with it whether the answer still counts.
  await DB_handle().table("flowAnswers").put({ id: "a", report: "1", uploadState: "pendingUpload" });
  for (const [own, isUnsynced] of [
    [{}, true],
    [{ status: "cancelled", uploadState: "pendingUpload" }, false], // along with its root
    [{ status: "unassigned" }, false],
    [{ status: "open", doesNotNeedUpdates: true }, false],
  ] as const) {
    // `put` replaces the whole row with id 1, so nothing from one round, such as its `status`, is
    // carried into the next.
    await DB_handle()
      .table("flowReports")
      .put({ ...report, ...own });
    expect(await Sync_hasUnsyncedData()).toBe(isUnsynced);
  }
});

test("nothing, once the report is finished in which a sub-task was begun and then hidden", async () => {
  // An open report counts in the table of cases above. `repair` is open too, but it names `round`
  // as its progenitor, and that one is completed.
  await DB_handle()
    .table("flowReports")
    .bulkPut([
      { id: "round", status: "completed" },
      { id: "repair", status: "open", progenitorClientId: "round" },
    ]);
  expect(await Sync_hasUnsyncedData()).toBe(false);
});

test("a text action that was begun, for as long as it can still be finished", async () => {
  const [actions, instances, done] = ["flowActionReports", "scheduledInstances", "doneReports"].map((name) =>
    DB_handle().table(name),
  ) as [Table, Table, Table];
  // The scheduled instance `oil` is not stored yet, so the action that was begun does not count.
  await actions.put({ id: "1", status: "open", scheduledInstanceId: "oil" });
  expect(await Sync_hasUnsyncedData()).toBe(false);
  await instances.put({ id: "oil", isDeleted: false, oncePer: "onlyOnce", workflow: -1 });
  expect(await Sync_hasUnsyncedData()).toBe(true);
  // The instance can be done only once, and this report by someone else names it. The action begun
  // here stays open in its table but no longer counts.
  await done.put({ clientId: "a colleague's", scheduledInstance: "oil" });
  expect(await Sync_hasUnsyncedData()).toBe(false);
});
