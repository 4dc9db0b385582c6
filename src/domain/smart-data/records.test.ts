/*
 * Checks how subjects become a key, how items are linked under such keys, and which fields of an
 * item are stored.
 */
import { expect, test } from "vitest";
import { SD_mergeReferences, SD_referenceKey, SD_toSmartDataRecords } from "./records.ts";

const unit = (id: number) => ({ target: "units", id });
const location = { target: "locations", id: 7 };

// Targets sort by name, then by id as a number: 3 comes before 12, though as text "12" would come
// first.
test.each([
  [[unit(12), location], '[["locations",7],["units",12]]'],
  [[location, unit(12)], '[["locations",7],["units",12]]'],
  [[unit(12), unit(3)], '[["units",3],["units",12]]'],
])("%j is named %s", (spec, key) => {
  expect(SD_referenceKey(spec)).toBe(key);
});

const item = { id: 5, type: "text", key: "Floor", value: "2", source: "user", date: "2026-01-01" };

test("an item is linked to each of its targets, once however often it comes", () => {
  // No target of the item leads to this row, so it has to come back as it was.
  const kept = { reference: "other", ids: [1, 2] };
  const items = [{ ...item, targets: [[unit(12)], [location]] }];
  const merged = SD_mergeReferences(items, [kept, { reference: '[["units",12]]', ids: [4] }]);
  expect(merged).toEqual([
    kept,
    { reference: '[["units",12]]', ids: [4, 5] },
    { reference: '[["locations",7]]', ids: [5] },
  ]);
  // Merging the same item again adds nothing, since 5 is already in both lists.
  expect(SD_mergeReferences(items, merged)).toEqual(merged);
});

test("only what an item is made of is stored", () => {
  expect(SD_toSmartDataRecords([{ ...item, targets: [], version: 3 }])).toEqual([item]);
});
