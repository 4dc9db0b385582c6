/*
 * Runs the download and the upload of smart data against opened databases, with a function in
 * place of the server call. Each test fills the item and reference tables, runs one or both
 * directions, and compares what is left. Most attention goes to changes that meet a sync halfway:
 * an edit or deletion made while a call is under way, and an add whose answer was lost.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import {
  IDB_smartDataReferencesDelete,
  IDB_smartDataReferencesReadAll,
  IDB_smartDataReferencesWrite,
  IDB_smartDatasDelete,
  IDB_smartDatasReadAll,
  IDB_smartDatasWrite,
} from "../../storage/legacy-db/repositories.ts";
import type { SmartDataItem } from "../../storage/rows/smart-data.ts";
import { holdSession } from "../../sync/session.ts";
import { SD_editLocalItem } from "./local-changes.ts";
import { Sync_storeSmartData } from "./store-smart-data.ts";
import { Sync_uploadSmartData } from "./upload-smart-data.ts";

beforeAll(openDatabases);

const spec = [{ target: "units", id: 12 }];
/**
 * Has to equal the key that SD_referenceKey makes of `spec`, or the code would look for the ids in
 * another row than the one filled here.
 */
const reference = '[["units",12]]';
const item = (own: Partial<SmartDataItem>): SmartDataItem => ({
  id: 5,
  type: "text",
  key: "Floor",
  value: "2",
  source: "user",
  date: "2026-01-01",
  ...own,
});
const isNew = { new: true, targets: [spec] };

beforeEach(async () => {
  await IDB_smartDatasDelete((await IDB_smartDatasReadAll()).map(({ id }) => id));
  await IDB_smartDataReferencesDelete([reference]);
});

const stored = async () => ({
  items: await IDB_smartDatasReadAll(),
  ids: (await IDB_smartDataReferencesReadAll()).map(({ ids }) => ids),
});

test("what comes down replaces what is here, but for a change that waits", async () => {
  await IDB_smartDatasWrite([
    item({ value: "ours", meta: { updated: true } }),
    item({ id: 6 }),
    item({ id: 7 }),
  ]);
  await IDB_smartDataReferencesWrite([{ reference, ids: [5, 6, 7] }]);
  // Item 5 has `meta`, so the received value does not replace it. Item 6 has none and is replaced,
  // 7 is deleted, and 8 is added.
  const received = [5, 6, 8].map((id) => ({ ...item({ id, value: "theirs" }), targets: [spec] }));
  // The second round shows that receiving the same data again changes nothing and adds no second
  // 5, 6 or 8 to the ids.
  for (const _ of ["first", "again"]) {
    await Sync_storeSmartData({ smartData: received, deletedSmartData: [7] });
    const { items, ids } = await stored();
    expect(items.map(({ id, value }) => [id, value])).toEqual([
      [5, "ours"],
      [6, "theirs"],
      [8, "theirs"],
    ]);
    expect(ids).toEqual([[5, 6, 8]]);
  }
  // A deletion by the server also removes item 5, whose edit still waits: only received items are
  // held back by `meta`. With no ids left, the reference row goes too.
  await Sync_storeSmartData({ deletedSmartData: [5, 6, 8] });
  expect(await stored()).toEqual({ items: [], ids: [] });
});

/** Sends the changes; `during` happens on the device while the server is at work. */
function upload(during: () => Promise<void> = async () => {}, refused = "none") {
  // A refused key throws before `during` runs. Any other call is answered with id 99, which only
  // an add reads.
  const send = vi.fn(async (_method: string, { key }: any): Promise<any> => {
    if (key === refused) throw new Error("refused");
    await during();
    return { id: 99 };
  });
  return Sync_uploadSmartData(holdSession(), { send });
}

test("an added item takes the server's id, also in what it belongs to", async () => {
  await IDB_smartDatasWrite([
    item({ id: "local", meta: isNew }),
    item({ id: "bad", key: "Bad", meta: isNew }),
  ]);
  await IDB_smartDataReferencesWrite([{ reference, ids: [1, "local", "bad"] }]);
  // The upload rejects only after all items are settled, so "local" has its id 99 although "Bad"
  // failed.
  await expect(upload(undefined, "Bad")).rejects.toThrow("refused");
  // This text was noted on the row before the call, so it stays after the refusal. The next upload
  // can compare it with items that have come down meanwhile.
  const sent = { type: "text", key: "Bad", value: "2", source: "user" };
  expect(await stored()).toEqual({
    items: [item({ id: 99 }), item({ id: "bad", key: "Bad", meta: { ...isNew, sent } })],
    ids: [[1, 99, "bad"]],
  });
});

test.each<[string, () => Promise<unknown>, Partial<SmartDataItem>]>([
  ["left alone", async () => {}, {}],
  ["corrected", () => SD_editLocalItem("local", { value: "3" }), { value: "3", meta: { updated: true } }],
  [
    "deleted",
    () => IDB_smartDatasWrite([item({ id: "local", meta: { ...isNew, delete: true } })]),
    { meta: { delete: true, targets: [spec] } },
  ],
])(
  "an item that the server took without an answer, and that was then %s, is not added again",
  async (_, change, left) => {
    await IDB_smartDatasWrite([item({ id: "local", meta: isNew })]); // as earlier versions have it
    await IDB_smartDataReferencesWrite([{ reference, ids: ["local"] }]);
    await change();
    // The lost answer is played by a copy with id 98 and the first text, listed under the same
    // reference.
    await Sync_storeSmartData({ smartData: [{ ...item({ id: 98 }), targets: [spec] }] });
    await upload();
    // A second add would have left an item with id 99. A correction or deletion moves to 98 as a
    // mark, which the next upload sends.
    expect(await stored()).toEqual({ items: [item({ id: 98, ...left })], ids: [[98]] });
  },
);

// Each case gives a title, the row before the upload, what happens before the answer, and the rows
// left after it. In the first, "2" is sent but "later" is stored when 99 arrives, so row 99 is
// marked `updated`. In the second the row has gone, so a row 99 marked `delete` takes its place,
// because the server now has the item.
test.each<[string, SmartDataItem, () => Promise<void>, SmartDataItem[]]>([
  [
    "an edit of an item that is being added waits",
    item({ id: "local", meta: isNew }),
    () => IDB_smartDatasWrite([item({ id: "local", value: "later", meta: isNew })]),
    [item({ id: 99, value: "later", meta: { updated: true } })],
  ],
  [
    "the deletion of an item that is being added waits",
    item({ id: "local", meta: isNew }),
    () => IDB_smartDatasDelete(["local"]),
    [item({ id: 99, meta: { delete: true, targets: [spec] } })],
  ],
  [
    "a second edit of an item that is being edited waits",
    item({ meta: { updated: true } }),
    () => IDB_smartDatasWrite([item({ value: "later", meta: { updated: true } })]),
    [item({ value: "later", meta: { updated: true } })],
  ],
  [
    "an item that is left alone while it is being edited",
    item({ meta: { updated: true } }),
    async () => {},
    [item({})],
  ],
  [
    "an item that is left alone while it is being deleted",
    item({ meta: { delete: true } }),
    async () => {},
    [],
  ],
])("%s", async (_, before, during, left) => {
  await IDB_smartDatasWrite([before]);
  await upload(during);
  expect((await stored()).items).toEqual(left);
});
