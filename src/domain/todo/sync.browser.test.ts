/*
 * Runs the download and the pruning of scheduled work against the device's databases, with a
 * server played by plain functions. The sync helper answers with given rows and returns the
 * cursors it was asked with, so a test can check both what was requested and what ended up in the
 * tables. Tables, sync parameters and sign-in are shared between the tests, which is why they are
 * set again before each one. The last test fills the tables by hand and calls the pruning
 * directly, changing the sign-in and the last sync time between the calls.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import type { Cursor, ServerDoneReport, ServerInstance } from "../../api/wire.ts";
import { developmentEnv } from "../../base/env.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { DB_resetSyncParams, DB_syncParams } from "../../storage/main-db/lookup.ts";
import { doneReports, scheduledInstances } from "../../storage/main-db/main-db.ts";
import type { ScheduledInstance } from "../../storage/rows/scheduled-instance.ts";
import { Todo_saveDoneReport } from "../reports/done-reports.ts";
import { Todo_scheduledInstancesPrune } from "./prune.ts";
import { Todo_sync } from "./sync.ts";

const syncTime = new Date("2026-03-02T12:00:00Z");
const date = new Date("2026-03-01T08:00:00Z");
const report = vi.fn();

beforeEach(async () => {
  // The sync returns before it asks for anything unless the device is in single location mode, so
  // the tests that expect rows depend on this override.
  globalThis.ENV = { ...developmentEnv, locationPreferenceOverride: "single" };
  await openDatabases();
  setSignIn({ status: "complete" }, { user: ann });
  // Rows and sync parameters are reset together: with a cursor left by an earlier test, the first
  // sync would not ask from the beginning.
  await Promise.all([doneReports().clear(), scheduledInstances().clear(), DB_resetSyncParams()]);
  report.mockClear();
});

const done = (clientId: string) =>
  ({ clientId, author: ann.id, startDate: date, endDate: date }) as ServerDoneReport;
const due = (id: string) => ({ id, startDate: date, dueDate: date, workflow: 0 }) as ServerInstance;

/** Syncs with a server that answers so. Gives the cursors that it was asked with. */
async function sync(teams: number[], doneRows: ServerDoneReport[] | Error, dueRows: ServerInstance[]) {
  // Filled in the order of the calls, so comparing the whole list also proves that done reports
  // are asked for before the work that is due.
  const asked: [string, Cursor][] = [];
  await Todo_sync({
    online: async () => true,
    syncDone: async (cursor) => {
      asked.push(["done", cursor]);
      if (doneRows instanceof Error) throw doneRows;
      return { doneReports: doneRows, syncTime, teams };
    },
    syncTodo: async (cursor) => {
      asked.push(["todo", cursor]);
      return { scheduledInstances: dueRows, syncTime, teams };
    },
    report,
  });
  return asked;
}

const stored = async () => [
  ...(await doneReports().toCollection().primaryKeys()),
  ...(await scheduledInstances().toCollection().primaryKeys()),
];

test("the lists go on from the last time, and begin anew for other teams, but for the work of this device", async () => {
  const beginning = { lastSyncTime: new Date(0), teams: [] };
  expect(await sync([1, 2], [done("a")], [due("1")])).toEqual([
    ["done", beginning],
    ["todo", beginning],
  ]);
  // The row was sent with workflow 0 and with neither a procedure nor a subject unit. It is stored
  // with -1 for these three, and with its due date in milliseconds.
  expect(await scheduledInstances().get("1")).toMatchObject({
    workflow: -1,
    procedure: -1,
    subjectUnitId: -1,
    dueDate: date.getTime(),
    origin: null,
  });
  // This report is in none of the server's answers, so it has to outlive the clearing for other
  // teams further down.
  const finished = { reportClientId: "own", startDate: date, endDate: date };
  await Todo_saveDoneReport(new QuietClientLogger(), finished as any);

  // Teams 2 and 1 are the same set as 1 and 2, so the order does not matter: the cursor goes on
  // from the first answer, and the rows "a" and "1" stay.
  expect(await sync([2, 1], [done("b")], [due("2")])).toContainEqual([
    "done",
    { lastSyncTime: syncTime, teams: [1, 2] },
  ]);
  expect(await stored()).toEqual(["a", "b", "own", "1", "2"]);
  // A third team makes the set a different one. The rows "a", "b", "1" and "2" are cleared before
  // "c" and "3" are written, and "own" stays.
  await sync([1, 2, 3], [done("c")], [due("3")]);
  expect(await stored()).toEqual(["c", "own", "3"]);
});

test("a refused list leaves the other one alone, and a row that cannot be read the other rows", async () => {
  await sync([], new Error("refused"), [due("1"), { id: "without dates" } as ServerInstance, due("2")]);
  expect(await stored()).toEqual(["1", "2"]);
  // One report is for the refused list, the other for the row without dates.
  expect(report).toHaveBeenCalledTimes(2);
  expect(DS_getData().todoSyncTime).toBeGreaterThan(0);
});

// Each case breaks one condition and meets the other: offline in single location mode, then online
// with several locations.
test.each([
  ["offline", "single", false],
  ["with several locations", "multi", true],
])("%s nothing is asked for", async (_, locationPreferenceOverride, isOnline) => {
  globalThis.ENV = { ...developmentEnv, locationPreferenceOverride } as typeof ENV;
  const ask = vi.fn();
  await Todo_sync({ online: async () => isOnline, syncDone: ask, syncTodo: ask });
  expect(ask).not.toHaveBeenCalled();
  expect(DS_getData().todoSyncTime).toBe(0);
});

test("work that was due is forgotten, unless this person still has to make up for it", async () => {
  // One millisecond past the due date of the late rows. The row "not due" falls exactly on now,
  // which does not yet count as late.
  const now = date.getTime() + 1;
  const late = (id: string, own: Partial<ScheduledInstance> = {}) =>
    ({
      id,
      dueDate: date.getTime(),
      showOverdue: true,
      oncePer: "onlyOnce",
      teams: [],
      ...own,
    }) as ScheduledInstance;
  // The key is put together from work, author and team, so that no report overwrites another in
  // bulkPut.
  const doneBy = (author: number, scheduledInstance: string, teamDoneFor?: number) => ({
    ...done(`${scheduledInstance} by ${author} for ${teamDoneFor}`),
    ...{ author, scheduledInstance, teamDoneFor },
  });
  // The person signed in below is in team 7 and administers team 8, but has no part in team 9.
  // Reports for 7 and 8 therefore settle the work although 9 has none, while a report for 7 alone
  // does not.
  const perTeam = { oncePer: "oncePerTeam" as const, teams: [7, 8, 9].map((id) => ({ id, name: "" })) };
  await scheduledInstances().bulkPut([
    late("not due", { dueDate: now }),
    late("no longer asked for", { showOverdue: false }),
    late("not done"),
    late("done"),
    late("done once of twice", { occurrences: 2 }),
    late("by everybody, done by a colleague", { oncePer: "oncePerUser" }),
    late("by everybody, done", { oncePer: "oncePerUser" }),
    late("by each team, done for one", perTeam),
    late("by each team, done for both", perTeam),
    late("by other teams", { ...perTeam, teams: [{ id: 9, name: "" }] }),
  ]);
  await doneReports().bulkPut([
    doneBy(2, "done"),
    doneBy(1, "done once of twice"),
    doneBy(2, "by everybody, done by a colleague"),
    doneBy(1, "by everybody, done"),
    doneBy(1, "by each team, done for one", 7),
    doneBy(1, "by each team, done for both", 7),
    doneBy(2, "by each team, done for both", 8),
  ] as any[]);

  setSignIn({ status: "logged-out" });
  const knownTime = (time: number) =>
    DB_syncParams("syncParamsTodos").set({ lastSyncTime: new Date(time), teams: [] });
  await knownTime(now);
  await Todo_scheduledInstancesPrune({ now });
  // Ten rows went in, so one of them goes even with nobody signed in.
  expect(await scheduledInstances().count()).toBe(9);

  const user = { ...ann, teams: [{ id: 7, name: "" }], administratedTeams: [{ id: 8 }] };
  setSignIn({ status: "complete" }, { user });
  await knownTime(0); // the device's clock is ahead
  await Todo_scheduledInstancesPrune({ now });
  // Still nine: while the last sync time lies before the due dates, a done report could be missing
  // here, so the done reports settle nothing yet.
  expect(await scheduledInstances().count()).toBe(9);

  await knownTime(now);
  await Todo_scheduledInstancesPrune({ now });
  // A colleague's report settles work that is asked for once, but not work asked of everybody.
  // Where occurrences is 2, a single report is not enough.
  expect((await scheduledInstances().toCollection().primaryKeys()).sort()).toEqual([
    "by each team, done for one",
    "by everybody, done by a colleague",
    "by other teams",
    "done once of twice",
    "not done",
    "not due",
  ]);
});
