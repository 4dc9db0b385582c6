/*
 * Fills the store and the database with items that should be listed and others that should not,
 * then compares the whole list, its order included.
 */
import { expect, test } from "vitest";
import { DS_setData } from "../../../base/store/data-store.ts";
import { DB_open, posts, procedures, units } from "../../../storage/main-db/main-db.ts";
import { Srch_fetchSearchItems } from "./search-items.ts";

test("lists assigned procedures and the units in use, by the customer's names, with their posts", async () => {
  DB_open();
  const slugs = { Round: "Patrol", unit2: "Bilge pump" };
  // Units come out in the order of this set, 3 before 2. Unit 3 has no slug, so its name must come
  // from its own record.
  DS_setData("SyncLanguage", () => ({ slugs, activeUnitIds: new Set([3, 2]) }));
  await procedures().bulkPut([
    { id: 1, name: "Round", isAssigned: true, isDeleted: false },
    { id: 2, name: "Not mine", isAssigned: false, isDeleted: false },
    { id: 3, name: "Given up", isAssigned: true, isDeleted: true },
  ]);
  await units().put({ id: 3, name: "Just delivered" } as any);
  await posts().bulkPut(
    [
      { unit: 2, procedure: 1 },
      { unit: 2, procedure: -1 },
      { unit: -1, procedure: 1, inProgress: true },
      { unit: 2, procedure: 1, isDeleted: true },
      { unit: 2, procedure: 1, status: "syncFailed" },
      { unit: null, location: 1, procedure: -1 },
    ].map((post, id) => ({ id: String(id), status: "synced", isDeleted: false, ...post }) as any),
  );
  // Procedure 1 counts the first and third posts, unit 2 the first two. Deleted and failed posts,
  // -1 and null add nothing.
  expect(await Srch_fetchSearchItems()).toEqual([
    { type: "procedure", id: 1, name: "Patrol", postsCount: 2 },
    { type: "unit", id: 3, name: "Just delivered", postsCount: 0 },
    { type: "unit", id: 2, name: "Bilge pump", postsCount: 2 },
  ]);
});
