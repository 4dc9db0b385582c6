/*
 * Runs Sync_incremental on the teams table and its cursor, with an answer made up by the test.
 * Before each test team 1 is stored and the cursor lists teams 1 and 2; the answer brings the row
 * of team 2. The ids left show the path taken: 1 and 2 when the row was added, 2 alone when the
 * table was cleared first, 1 alone when nothing was kept.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { acme, setSignIn } from "../../test/signed-in-device.ts";
import { DS_setData } from "../base/store/data-store.ts";
import { DB_syncParams } from "../storage/main-db/lookup.ts";
import { DB_open, teams } from "../storage/main-db/main-db.ts";
import type { Team } from "../storage/rows/team.ts";
import { Sync_incremental } from "./incremental.ts";
import { putRows } from "./put-rows.ts";

const params = DB_syncParams("syncParamsTeams");
const before = { lastSyncTime: new Date(1), teams: [1, 2] };
const team = (id: number) => ({ id, name: `Team ${id}`, isDeleted: false });
const ids = () => teams().toCollection().primaryKeys();

beforeEach(async () => {
  DB_open();
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme });
  await teams().clear();
  await teams().put(team(1));
  await params.set(before);
});

/** Syncs a table whose server answers with team 2 and the given list. */
async function run(
  answered: number[],
  own: { write?: (rows: Team[]) => Promise<void>; sync?: () => void; syncTime?: any } = {},
) {
  const report = vi.fn();
  await Sync_incremental(
    {
      params,
      tables: ["teams"],
      sync: async () => {
        own.sync?.();
        // Spread last, so that a given syncTime replaces the valid one, even when it is undefined.
        return { rows: [team(2)], syncTime: new Date(2), teams: answered, ...own };
      },
      write: ({ rows }) => (own.write ?? ((all) => putRows(teams(), all)))(rows),
      clear: () => teams().clear(),
    },
    { online: async () => true, report },
  );
  return report;
}

// The lists are compared as sets, so [2, 1] clears nothing. An empty stored list clears nothing
// either, though it differs from [1, 2].
test.each([
  ["the same teams in another order", [1, 2], [2, 1], [1, 2]],
  ["another team", [1, 2], [1, 2, 3], [2]],
  ["a team less", [1, 2], [1], [2]],
  ["the first list of teams", [], [1, 2], [1, 2]],
])("%s: the rows %j and %j leave %j", async (_, stored, answered, left) => {
  await params.set({ ...before, teams: stored });
  await run(answered);
  expect(await ids()).toEqual(left);
  expect(await params.get()).toEqual({ lastSyncTime: new Date(2), teams: answered });
});

test("a failed write leaves the rows and the cursor as they were", async () => {
  const write = async (rows: Team[]) => {
    await teams().bulkPut(rows);
    throw new Error("The disk is full");
  };
  // The list [3] differs from the cursor's, so the table has already been cleared when the write
  // throws: the transaction has to bring team 1 back.
  const report = await run([3], { write });
  expect(report).toHaveBeenCalledOnce();
  expect(await ids()).toEqual([1]);
  expect(await params.get()).toEqual(before);
});

test.each([undefined, new Date("?"), "2026-01-01"])(
  "nothing of an answer with the time %s is stored",
  async (syncTime) => {
    const report = await run([3], { syncTime });
    expect(report).toHaveBeenCalledOnce();
    expect(await ids()).toEqual([1]);
    expect(await params.get()).toEqual(before);
  },
);

test("an answer for somebody who has left is dropped without a word", async () => {
  // The person changes while the request is under way. The session check after the answer then
  // throws, and an error of a session that is over is not reported.
  const leave = () => DS_setData("LoginRedirectReceived", () => ({ accessToken: "another" }));
  const report = await run([3], { sync: leave });
  expect(report).not.toHaveBeenCalled();
  expect(await ids()).toEqual([1]);
});

test("a row that the database refuses keeps none of the others", async () => {
  const report = vi.fn();
  // Ids 0 to 699 make 700 rows, team 1 among them replacing the stored one. The last row lacks the
  // id, the table's key, and is refused.
  const rows = [...Array.from({ length: 700 }, (_, index) => team(index)), { name: "nameless" } as Team];
  await putRows(teams(), rows, { report });
  expect(await teams().count()).toBe(700);
  expect(report).toHaveBeenCalledExactlyOnceWith(expect.anything(), { extra: { row: { name: "nameless" } } });
});

test("the same inside a transaction, whose other rows are stored", async () => {
  const report = vi.fn();
  // The refused row comes first, so team 2 after it shows that the failure did not abort the
  // transaction.
  const write = (rows: Team[]) => putRows(teams(), [{ name: "nameless" } as Team, ...rows], { report });
  await run([1, 2], { write });
  expect(report).toHaveBeenCalledOnce();
  expect(await ids()).toEqual([1, 2]);
});
