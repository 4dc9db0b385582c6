/*
 * Runs loads, local changes and uploads of smart data against the browser's own databases with a
 * fake server, and checks both what SmartDataStore shows and what is stored. The databases are
 * opened once; before each test the store is reset and the items and references are emptied, so a
 * test writes the rows it needs. With load a test decides when the server answers, and so can
 * change something in between.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_clear } from "../../storage/legacy-db/raw.ts";
import {
  IDB_smartDataOrderingsWrite,
  IDB_smartDataReferencesReadAll,
  IDB_smartDataReferencesWrite,
  IDB_smartDatasReadAll,
  IDB_smartDatasWrite,
} from "../../storage/legacy-db/repositories.ts";
import type { SmartDataItem } from "../../storage/rows/smart-data.ts";
import { holdSession } from "../../sync/session.ts";
import { SD_fetchSmartData } from "./fetch-smart-data.ts";
import { SD_addLocalItem, SD_editLocalItem, SD_storeShownItem } from "./local-changes.ts";
import { SmartDataStore } from "./smart-data-store.ts";
import { Sync_uploadSmartData } from "./upload-smart-data.ts";

/**
 * The reference key of this spec is [["locations",7]], which the tests write out whenever they
 * link items by hand.
 */
const spec = [{ target: "locations", id: 7 }];
const requests = [{ name: "Here", spec }];
const item = (id: number, key: string, value: string, own: Partial<SmartDataItem> = {}): SmartDataItem => ({
  ...{ id, key, value, type: "text", source: "user", date: "2026-01-01" },
  ...own,
});
const fields = { key: "Gate", value: "north", type: "text", source: "user", date: new Date(0) };

const shown = () =>
  SmartDataStore.get().data.map(({ name, data }) => [name, data.map(({ key, value }) => `${key} ${value}`)]);

beforeAll(openDatabases);
beforeEach(async () => {
  SmartDataStore.reset();
  for (const store of ["smart_data", "smart_data_references"]) await IDB_clear(IDB_connection(), store);
});

/** A load whose server answers when it is told to. */
function load(wanted = requests) {
  // The promise runs its function at once, so the real resolver has replaced this empty one before
  // load returns.
  let answer = (_smartData: SmartDataItem[]): void => {};
  const sent = new Promise((resolve) => {
    answer = (smartData) => resolve({ data: [{ spec, smartData }] });
  });
  const send = vi.fn((): Promise<any> => sent);
  // The load is already under way when this returns, so a test has to write its rows before
  // calling load.
  return { answer, send, ended: SD_fetchSmartData(wanted, { isOnline: async () => true, send }) };
}

test("the device's own items show at once, the server's join them, and unsent changes win", async () => {
  await IDB_smartDatasWrite([
    item(1, "Floor", "2"),
    item(2, "Door", "ours", { meta: { updated: true } }),
    item(3, "Lift", "none", { meta: { delete: true, targets: [spec] } }),
    item(4, "Floor", "second of its key"),
  ]);
  // Item 2 leads because it is linked first. The second 1 is dropped, 3 is marked as deleted, and
  // 4 has the same key as item 1, which comes earlier. That leaves "Door ours" and "Floor 2".
  await IDB_smartDataReferencesWrite([{ reference: '[["locations",7]]', ids: [2, 1, 1, 3, 4] }]);
  await IDB_smartDataOrderingsWrite([{ source: "user", rank: 1 }]);

  const { answer, ended } = load();
  // Waiting for the end of the load would hang here, as the server has not answered yet. The
  // device's own items alone bring the status to success.
  await expect.poll(() => SmartDataStore.get().status).toBe("success");
  expect(shown()).toEqual([["Here", ["Door ours", "Floor 2"]]]);
  expect(SmartDataStore.get().ordering).toHaveLength(1);

  await SD_addLocalItem([...spec], fields);
  // Floor takes the server's 3 because item 1 has no change of its own. Door keeps "ours" and Lift
  // stays hidden, as both have a meta. Gate is found by the second local read, and Wifi comes last
  // because only the server names it.
  answer([item(1, "Floor", "3"), item(2, "Door", "theirs"), item(3, "Lift", "yes"), item(5, "Wifi", "on")]);
  const groups = await ended;
  expect(shown()).toEqual([["Here", ["Door ours", "Floor 3", "Gate north", "Wifi on"]]]);
  expect(groups).toBe(SmartDataStore.get().data);
});

test("a load that was overtaken, or whose person left, is not shown", async () => {
  const first = load();
  // Each load puts its own copy of the requests into the store and publishes only while that very
  // array is there. This one replaces the first load's, which still resolves with its groups but
  // shows nothing more.
  const second = load([{ name: "Other", spec }]);
  second.answer([item(1, "Floor", "2")]);
  await second.ended;
  first.answer([item(1, "Floor", "old")]);
  expect(await first.ended).toMatchObject([{ name: "Here", data: [{ value: "old" }] }]);
  expect(shown()).toEqual([["Other", ["Floor 2"]]]);

  const third = load();
  // The reset takes the third load's details out of the store, so the same comparison drops its
  // results.
  SmartDataStore.reset();
  third.answer([item(1, "Floor", "2")]);
  await third.ended;
  expect(SmartDataStore.get().data).toEqual([]);
});

// The device holds Floor in every case. A server that is offline, refuses or stays silent counts
// as one that sent nothing, and a failed ordering as an empty one. Only a failed local read makes
// the whole load fail, and then there are no groups.
test.each<[string, Parameters<typeof SD_fetchSmartData>[1], string, string[] | undefined]>([
  ["offline", { isOnline: async () => false, send: () => Promise.reject("asked") }, "success", ["Floor"]],
  ["a refusal", { isOnline: async () => true, send: () => Promise.reject("refused") }, "success", ["Floor"]],
  [
    "a silent server",
    { isOnline: async () => true, send: () => new Promise(() => {}), patience: 0 },
    "success",
    ["Floor"],
  ],
  [
    "no ordering",
    { isOnline: async () => false, readOrderings: () => Promise.reject("no") },
    "success",
    ["Floor"],
  ],
  [
    "an unreadable device",
    { isOnline: async () => false, readLocal: () => Promise.reject("no") },
    "failure",
    undefined,
  ],
])("after %s the load ends with what there is", async (_, deps, status, keys) => {
  await IDB_smartDatasWrite([item(1, "Floor", "2")]);
  await IDB_smartDataReferencesWrite([{ reference: '[["locations",7]]', ids: [1] }]);
  const groups = await SD_fetchSmartData(requests, deps);
  expect(groups?.flatMap(({ data }) => data.map(({ key }) => key))).toEqual(keys);
  expect(SmartDataStore.get().status).toBe(status);
});

/**
 * Puts an empty group on show without a load, so that an added item has a place to appear.
 */
const show = () => SmartDataStore.change({ data: [{ name: "Here", spec, data: [] }] });

test("items added together are all linked, and an edit before the upload goes with the item", async () => {
  show();
  // Each add reads the shared reference row and writes it back with one more id. Their
  // transactions wait for each other; if they overlapped, the last write would drop the ids of the
  // others.
  await Promise.all(["a", "b", "c"].map((key) => SD_addLocalItem(spec, { ...fields, key })));
  const [added] = SmartDataStore.get().data[0]!.data;
  // The whole shown item is handed in, as a page may do. Its id and meta are ignored, so the
  // stored flags and targets survive the edit.
  await SD_editLocalItem(added!.id, { ...added, value: "south" });
  const stored = await IDB_smartDatasReadAll();
  expect(stored.find(({ id }) => id === added!.id)).toMatchObject({
    value: "south",
    meta: { new: true, targets: [spec] },
  });
  const [reference] = await IDB_smartDataReferencesReadAll();
  expect(new Set(reference?.ids)).toEqual(new Set(stored.map(({ id }) => id)));
  expect(stored).toHaveLength(3);

  await SD_addLocalItem([{ target: "locations", id: 8 }], fields); // learnt elsewhere
  // The fourth item belongs to location 8, so the group for location 7 still has three.
  expect(SmartDataStore.get().data).toMatchObject([{ data: [{}, {}, {}] }]);
});

test("an item is still found by its first id after its upload", async () => {
  show();
  await SD_addLocalItem(spec, fields);
  const held = SmartDataStore.get().data[0]!.data[0]!;
  await Sync_uploadSmartData(holdSession(), { send: async (): Promise<any> => ({ id: 99 }) });
  // The caller still uses the local id, though the row is now stored under 99. The edit has to
  // reach that row and mark it as updated, not as new.
  await SD_editLocalItem(held.id, { ...held, value: "south" });
  expect(await IDB_smartDatasReadAll()).toMatchObject([{ id: 99, value: "south", meta: { updated: true } }]);
  const { answer, ended } = load();
  // The server names no items, so the one shown comes from the device, where the reference now
  // lists 99.
  answer([]);
  await ended;
  expect(shown()).toEqual([["Here", ["Gate south"]]]);
  // After the load the group holds the item as 99, so the first id has to lead to it in the store
  // too.
  await SD_editLocalItem(held.id, { value: "west" });
  expect(shown()).toEqual([["Here", ["Gate west"]]]);
});

const unsent = { new: true, neverSent: true, targets: [spec] };
// The shown item says "Gate north" each time. With a local id, a linked item of the same text is
// taken as its uploaded self, so the edit goes to 99; "west" is another text, so the item is
// stored again as new. A numeric id comes from the server, so item 5 is stored beside 99 even
// though their texts match.
test.each<[string, SmartDataItem["id"], SmartDataItem[], Partial<SmartDataItem>]>([
  ["that another tab has sent", "sent", [item(99, "Gate", "north")], { id: 99, meta: { updated: true } }],
  ["that was added here and is gone", "gone", [item(99, "Gate", "west")], { id: "gone", meta: unsent }],
  ["that the server just brought", 5, [item(99, "Gate", "north")], { id: 5, meta: { updated: true } }],
])("a shown item %s can be changed", async (_, id, stored, changed) => {
  const shownItem = { ...item(0, "Gate", "north"), id, date: new Date(0) };
  await IDB_smartDatasWrite(stored);
  await IDB_smartDataReferencesWrite([{ reference: '[["locations",7]]', ids: stored.map(({ id }) => id) }]);
  await SD_storeShownItem(spec, shownItem);
  await SD_editLocalItem(id, { value: "south" });
  const items = await IDB_smartDatasReadAll();
  // Exactly one row may have a meta: the edit must not mark a second item.
  expect(items.filter(({ meta }) => meta)).toEqual([expect.objectContaining({ value: "south", ...changed })]);
  const [reference] = await IDB_smartDataReferencesReadAll();
  // Whichever row was stored or reused, every item on the device has to be linked to the location.
  expect(new Set(reference?.ids)).toEqual(new Set(items.map((one) => one.id)));
});
