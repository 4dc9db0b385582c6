/*
 * Checks when `showStored` may spare the device the reading of its units. The store and its
 * reloading are the app's own, but the readers are fakes that merely note which list was asked
 * for, so the names read can be compared with all the names there are.
 */
import { expect, test } from "vitest";
import { DS_setData } from "../../../../base/store/data-store.ts";
import { reloadLists } from "../../../../storage/legacy-state/reloads.ts";
import { listActions } from "../../../../storage/legacy-state/state.ts";
import { createLegacyEntityStore } from "../../../../storage/legacy-state/state-store.ts";
import { showStored } from "./show-stored.ts";

const crane = { id: 1 };
/**
 * The tab's last sync was at 9. Only a `since` of 9 can leave the units out: 10 and 5 both differ
 * from it, which counts as news.
 */
const [lastSync, earlier] = [9, 5];

test.each([
  { sync: "brings no units", lists: [crane], answer: {}, since: lastSync, reads: false },
  { sync: "brings a unit", lists: [crane], answer: { units: [crane] }, since: lastSync, reads: true },
  { sync: "follows one of another tab", lists: [crane], answer: {}, since: lastSync + 1, reads: true },
  { sync: "asks anew", lists: [crane], answer: { units: [] }, since: earlier, reads: true },
  { sync: "finds no units in the lists", lists: [], answer: {}, since: lastSync, reads: true },
])("a sync that $sync reads the device's units: $reads", ({ lists, answer, since, reads }) => {
  const read: string[] = [];
  const names = Object.keys(listActions);
  const reader = (list: string) => async () => {
    read.push(list);
    return [];
  };
  const readers = Object.fromEntries(names.map((list) => [list, reader(list)]));
  const store = createLegacyEntityStore(reloadLists({ reads: readers as any }));
  store.dispatch({ type: "RECEIVE_UNITS", data: lists });
  DS_setData("SyncSuccess", () => ({ lastSyncTime: lastSync }));
  showStored(store, answer, since);
  // Nothing is awaited before this, so the readers have to be called during the dispatch itself.
  // Lists other than `UNITS` are read in every case.
  expect(read).toEqual(names.filter((list) => reads || list !== "UNITS"));
});
