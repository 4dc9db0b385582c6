/*
 * Runs finished work through real browser databases: saving it on the device, replacing it with
 * the server's entry, listing it, finding its title and pruning it. Before each test the databases
 * are opened, a person is signed in and the done reports are emptied. The tests then write rows
 * directly or through the save function and compare what is read back.
 */
import { beforeEach, expect, test } from "vitest";
import { ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import type { ServerDoneReport } from "../../api/wire.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { IDB_workflowsWrite } from "../../storage/legacy-db/repositories.ts";
import { doneReports, posts, scheduledInstances, userProfiles } from "../../storage/main-db/main-db.ts";
import type { DoneReport } from "../../storage/rows/done-report.ts";
import { Todo_doneReportFromServer, Todo_saveDoneReport } from "../reports/done-reports.ts";
import { Rpts_fetchTitle } from "../reports/report-title.ts";
import { Todo_doneReportTitle, Todo_fetchDoneReports } from "./done-list.ts";
import { Todo_doneReportsPrune } from "./prune.ts";

const logger = new QuietClientLogger();

// The databases have to be open before the table can be cleared. Clearing matters because the
// tests reuse client ids such as "report" and compare whole lists.
beforeEach(async () => {
  await openDatabases();
  setSignIn({ status: "complete" }, { user: ann });
  await doneReports().clear();
});

/**
 * Months count from 0, so 2 is March: `day(20)` is noon on 20 March 2026, local time.
 */
const day = (number: number) => new Date(2026, 2, number, 12).getTime();

/**
 * Going through the server mapping fills the fields a test does not care about. The row starts at
 * 1 ms unless `own` says otherwise, which makes it very old for both sorting and pruning.
 */
const done = (clientId: string, own: Partial<DoneReport>): DoneReport => ({
  ...Todo_doneReportFromServer({
    clientId,
    author: ann.id,
    startDate: new Date(1),
    endDate: new Date(2),
  } as ServerDoneReport),
  ...own,
});

const finished = {
  reportClientId: "report",
  title: "Round",
  workflow: { id: 6, name: "Harbour round" },
  startDate: new Date(1),
  endDate: new Date(2),
  scheduledInstance: { id: "instance", dueDate: new Date(3), showOverdue: true, description: "Twice a day" },
};

test("finished work is listed until the server's entry takes its place", async () => {
  // Both saves share one client id, so the second, fuller one must replace the first instead of
  // adding a row.
  await Todo_saveDoneReport(logger, { ...finished, title: null, scheduledInstance: null, workflow: null });
  await Todo_saveDoneReport(logger, finished);
  const own = await doneReports().get("report");
  expect(own).toMatchObject({
    report: -1,
    title: "Round",
    author: ann.id,
    workflow: 6,
    procedure: -1,
    startDate: 1,
    endDate: 2,
    isSyncing: true,
    scheduledInstance: "instance",
    dueDate: 3,
    description: "Twice a day",
  });

  // Author and workflow differ on purpose from what the device saved, so that an overwrite would
  // show in the last comparison.
  const fromServer = Todo_doneReportFromServer({
    report: 9,
    clientId: "report",
    author: 2,
    workflow: null,
    startDate: new Date(1),
    endDate: new Date(2),
    scheduledInstance: null,
    dueDate: null,
    actionsCompleted: 2,
  } as ServerDoneReport);
  expect(fromServer).toMatchObject({
    workflow: -1,
    procedure: -1,
    scheduledInstance: "ad-hoc",
    dueDate: null,
    isSyncing: false,
    actionsCompleated: 2,
  });
  await doneReports().put(fromServer);
  // Saving again on the device must not undo the server's entry: the row read back still has
  // author 2 and `isSyncing` false.
  await Todo_saveDoneReport(logger, finished);
  expect(await doneReports().get("report")).toEqual(fromServer);
});

test("the list knows what belongs to each entry, newest first", async () => {
  await userProfiles().put({ userId: ann.id, name: ann.name } as any);
  // Finished work still shows its workflow after that was deleted, as the entry "old" expects
  // below.
  await IDB_workflowsWrite(logger, [{ id: 6, name: "Harbour round", type: "task", isDeleted: true }]);
  await posts().put({ id: "post", reportClientId: "old", contentType: "report" } as any);
  // The rows go in oldest first, so the expected order can only come from sorting. Author 99 has
  // no profile, hence two lines for three rows.
  await doneReports().bulkPut([
    done("old", { startDate: day(1), workflow: 6, title: null, origin: 3, actionsCompleated: 2 }),
    done("new", { startDate: day(2), title: "" }),
    done("of an unknown person", { author: 99 }),
  ]);
  const list = await Todo_fetchDoneReports(logger);
  expect(list).toMatchObject([
    { clientId: "new", workflow: null, postId: null },
    { clientId: "old", workflow: { id: 6 }, postId: "post", author: { name: ann.name }, actionsCompleted: 2 },
  ]);
  // The empty title of "new" stays as it is; the null title of "old" gives way to the workflow's
  // name.
  expect(list.map(Todo_doneReportTitle)).toEqual(["", "Harbour round"]);
});

test("a report's title comes from the server, else from the device", async () => {
  await IDB_workflowsWrite(logger, [{ id: 6, name: "Harbour round", type: "task", isDeleted: true }]);
  await doneReports().put(done("untitled", { report: 5, title: "", workflow: 6 }));
  // Report 1 has a title of its own; any other id gets only the workflow's name, "Tour".
  const answer = async (id: unknown) => ({ title: id === 1 ? "Round" : null, workflowName: "Tour" });
  const offline = () => Promise.reject(new Error("offline"));
  // Replaced by the promise's `resolve` once `getReportTitle` is called, so the test decides when
  // the server answers.
  let reply = (_title: ReturnType<typeof answer>) => {};
  const getReportTitle = () =>
    new Promise<Awaited<ReturnType<typeof answer>>>((resolve) => (reply = resolve));
  // The server answers only while the device is being read, and the device has nothing. The late
  // answer must then still be used.
  const readLocal = async () => {
    reply(answer(1));
    return null;
  };
  // Report 5 is on the device and 6 is not. The first two get an answer, the next two are offline,
  // the fifth waits for a server that never replies, and the last gets its reply late.
  const titles = [
    Rpts_fetchTitle(1, { getReportTitle: answer }),
    Rpts_fetchTitle(2, { getReportTitle: answer }),
    Rpts_fetchTitle(5, { getReportTitle: offline }),
    Rpts_fetchTitle(6, { getReportTitle: offline }),
    Rpts_fetchTitle(5, { getReportTitle: () => new Promise(() => {}), longestWait: 0 }),
    Rpts_fetchTitle(6, { getReportTitle, readLocal, longestWait: 0 }),
  ];
  expect(await Promise.all(titles)).toEqual([
    ...["Round", "Tour", "Harbour round", null],
    ...["Harbour round", "Round"],
  ]);
});

test("old entries go, unless something still counts on them", async () => {
  // Seven days are kept, so the limit is noon on 13 March: work due on the 12th is old enough to
  // go.
  const now = new Date(day(20));
  // Start times run from 0 to 51. With the newest 50 kept, exactly the entries 0 and 1 have to go.
  const adHoc = Array.from({ length: 52 }, (_, index) => done(`ad hoc ${index}`, { startDate: index }));
  await scheduledInstances().put({ id: "listed", dueDate: day(12) } as any);
  // Only "gone" work that was both due and started before the limit may disappear. Being listed, a
  // start on the 19th, or still waiting for the server each saves a row.
  await doneReports().bulkPut([
    ...adHoc,
    done("due long ago", { dueDate: day(12), scheduledInstance: "gone" }),
    done("due long ago, but listed", { dueDate: day(12), scheduledInstance: "listed" }),
    done("done lately", { dueDate: day(12), scheduledInstance: "gone", startDate: day(19) }),
    done("of this device", { scheduledInstance: null, isSyncing: true }),
  ]);
  await Todo_doneReportsPrune({ now });
  // Keys come back in key order, so the expected names are alphabetical and not in the order of
  // writing.
  const kept = await doneReports().toCollection().primaryKeys();
  expect(kept.filter((id) => !id.startsWith("ad hoc"))).toEqual([
    "done lately",
    "due long ago, but listed",
    "of this device",
  ]);
  expect(adHoc.filter(({ clientId }) => !kept.includes(clientId))).toEqual(adHoc.slice(0, 2));
});
