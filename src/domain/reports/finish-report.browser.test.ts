/*
 * Takes reports through Done while the sync fails, then reads what is left behind: the report, its
 * post, its entry among the finished work, the row and calendar event in the old database, and the
 * address. A typical test saves a report, gives the closing answer with `complete` and calls
 * Flow_reportDone. Sub-tasks go through `completeSubTask` first, and the parent's Done then hands
 * them over too. The stores that are read whole are emptied before each test.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { simpleError } from "../../base/log/crash-report.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { testBus } from "../../base/test-bus.ts";
import { Rout_consumeBackAction } from "../../router/back-action.ts";
import { Rout_toFlowExecution } from "../../router/routes/flow.ts";
import { Rout_toNewTextPost } from "../../router/routes/post.ts";
import { Rout_toOpenFlowReport } from "../../router/routes/todo.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_clear } from "../../storage/legacy-db/raw.ts";
import {
  IDB_calendarEventsReadAll,
  IDB_reportsReadAll,
  IDB_reportsWrite,
} from "../../storage/legacy-db/repositories.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { doneReports, flowAnswers, flowReports, photos, posts } from "../../storage/main-db/main-db.ts";
import type { PhotoRecord } from "../../storage/rows/photo.ts";
import { Flow_cancelReport } from "./cancel-report.ts";
import { Flow_saveReport } from "./create-report.ts";
import { Flow_reportDone, markReportAsCompleted } from "./finish-report.ts";
import { Flow_isHeldBack } from "./held-back.ts";
import { Flow_getFullReport } from "./load-report.ts";
import { ReportUpdateBus } from "./report-updates.ts";
import { Flow_createSubTask } from "./sub-tasks.ts";
import { giveAnswer, openDeviceWithRound, refuseRows, round, shareReports } from "./test-reports.ts";

const logger = new QuietClientLogger();
/**
 * A request to sync on this bus is rejected. Flow_reportDone catches that and logs a warning, so
 * Done must still resolve.
 */
const offline = testBus();
offline.registerHandler("sync", () => Promise.reject(new Error("offline")));

beforeAll(openDeviceWithRound);
// Sharing is reset here because some tests below turn it on and leave it on. The reports and
// calendar events live in the old database and need clearing separately.
beforeEach(async () => {
  shareReports(false);
  await Promise.all([flowReports(), posts(), flowAnswers(), doneReports()].map((table) => table.clear()));
  await Promise.all(["reports", "calendar_events"].map((store) => IDB_clear(IDB_connection(), store)));
});

/**
 * Marks the outermost section as completed. The summary gets its `completedDate` from this, and
 * without that date a sub-task stays open.
 */
const complete = (reportId: string) => giveAnswer(reportId, "root", "section", "completed");

/**
 * The parent is also the progenitor, as the sub-task is one level deep. Flow_reportDone finds the
 * pages of sub-tasks by the progenitor's id.
 */
async function startSubTask(parentClientId: string): Promise<string> {
  const ids = { workflowId: round.id, procedureId: 5, parentClientId, progenitorClientId: parentClientId };
  return Flow_createSubTask({ ...ids, subjectUnitId: null, parentSubjectUnitId: null });
}

/**
 * Any other value for `answers` skips the closing answer and takes the sub-task as it stands. The
 * summary is loaded after the answer, because it would otherwise lack the completion date.
 */
async function completeSubTask(reportId: string, answers = "completed"): Promise<void> {
  if (answers === "completed") await complete(reportId);
  const { flowSummary } = (await Flow_getFullReport(logger, reportId))!;
  await markReportAsCompleted(logger, reportId, flowSummary);
}

test("a report done offline waits to be sent, and the person is taken to its page", async () => {
  // Both options are followed to their ends: team 8 to the row for upload and to the finished
  // entry, "before" to the query of the post's address.
  const id = await Flow_saveReport(logger, 5, round, { teamDoneFor: 8, previousReport: "before" });
  await complete(id);
  await Flow_reportDone(id, offline);

  const { postId, status, completedDate } = (await flowReports().get(id))!;
  expect(status).toBe("completed");
  // The old database keeps the end as an ISO string, the report itself as a Date.
  const endDate = completedDate!.toISOString();
  const [event] = await IDB_calendarEventsReadAll();
  expect(await IDB_reportsReadAll()).toMatchObject([
    { clientId: id, uploaded: false, coordinates: { lat: 0, lon: 0 }, endDate, teamDoneFor: 8, event },
  ]);
  expect(await doneReports().get(id)).toMatchObject({ isSyncing: true, teamDoneFor: 8 });
  expect(await posts().toArray()).toMatchObject([{ id: postId, inProgress: false, reportActivities: 1 }]);
  expect(await DB_lookup("todoPageTab").get()).toBe("done");
  expect(location.hash).toBe(`#/post/${postId}?previousReport=before`);
  // The step back to the list must replace the current history entry. A push would raise the
  // position and leave the post behind it.
  const { position } = history.state;
  Rout_consumeBackAction(() => {});
  expect(location.hash).toBe("#/todo");
  expect(history.state.position).toBe(position); // the device's Back does not return to the post
});

// The flag follows from the address. When the person has moved, Flow_reportDone still leads them
// on if the path ends in the id of the report or of one of its sub-tasks. A section is named in
// the query, so it does not change the end of the path.
test.each<[string, isLedOn: boolean, goTo: (report: string, subTask: string) => void]>([
  ["writes a post by then", false, () => Rout_toNewTextPost({ procedure: 5 })],
  ["fills in another report by then", false, () => Rout_toFlowExecution("other")],
  ["opens another section of the report", true, (id) => Rout_toFlowExecution(id, { sectionId: "deck" })],
  ["goes back to the report's summary", true, (id) => Rout_toOpenFlowReport(id)],
  ["opens one of its sub-tasks", true, (_, subTask) => Rout_toFlowExecution(subTask)],
])("whoever %s is led on: %s", async (_, isLedOn, goTo) => {
  const id = await Flow_saveReport(logger, 5, round);
  // This sub-task is not part of any answer; it only provides a page to go to.
  const subTask = await startSubTask(id);
  await complete(id);
  // The report's page must be on show before Done starts, since Flow_reportDone notes the current
  // place at its beginning.
  Rout_toFlowExecution(id);
  // Counts the messages within this tab: one when the person is left where they are, none when
  // they are led on.
  const seenHere = vi.fn();
  ReportUpdateBus.subscribe(seenHere);
  // Not awaited, so that `goTo` changes the page while the report is still being finished.
  const done = Flow_reportDone(id, offline);
  goTo(id, subTask);
  const { hash } = location;
  await done;
  ReportUpdateBus.unsubscribe(seenHere, simpleError);
  const { postId, status } = (await flowReports().get(id))!;
  expect(status).toBe("completed");
  expect(location.hash).toBe(isLedOn ? `#/post/${postId}` : hash);
  // The report's own pages would tell of a colleague who has finished it.
  expect(seenHere).toHaveBeenCalledTimes(isLedOn ? 0 : 1);
});

test("a report is finished though photos that are no longer needed cannot be deleted", async () => {
  const id = await Flow_saveReport(logger, 5, round);
  await complete(id);
  // No report refers to this uploaded photo, which makes it one for the pruning to delete.
  await photos().put({ fileName: "old.jpg", status: "uploaded" } as PhotoRecord);
  const deleting = photos().hook("deleting");
  // Throwing in the hook makes the deletion fail. The last line checks that the hook ran, as the
  // test would otherwise pass without any deletion being tried.
  const refuse = vi.fn(() => {
    throw new Error("Disk error");
  });
  deleting.subscribe(refuse);
  onTestFinished(() => deleting.unsubscribe(refuse));
  await Flow_reportDone(id, offline);
  expect(refuse).toHaveBeenCalled();
});

test("done again after an interruption, a report is sent once, as it is now", async () => {
  const id = await Flow_saveReport(logger, 5, round);
  await complete(id);
  // Refusing the finished entry interrupts Done midway: the report is still open in the main
  // database, but its row in the old database has been written already and stays.
  const allowRows = refuseRows("doneReports");
  await expect(Flow_reportDone(id, offline)).rejects.toThrow("no room");
  allowRows();
  expect((await flowReports().get(id))!.status).toBe("open");
  const [first] = await IDB_reportsReadAll();

  // The answer changes between the two attempts, so the row that is sent can be told from the
  // first. Changing it calls for a new closing answer, which is why `complete` follows.
  await giveAnswer(id, "day", "datetime", { type: "date", date: { day: 1, month: 2, year: 2026 } });
  await complete(id);
  await Flow_reportDone(id, offline);
  const [second, ...others] = await IDB_reportsReadAll();
  expect(others).toEqual([]);
  // The same report id and the same event show that the second Done reuses the row of the first
  // instead of adding another.
  expect(second).toMatchObject({ reportId: first!.reportId, event: first!.event });
  // Months count from 1 in the answer: day 1 of month 2 gives 2026-02-01.
  expect(JSON.stringify(second!.answers)).toContain("2026-02-01");
  expect(await IDB_calendarEventsReadAll()).toHaveLength(1);
});

test("a report whose Done was interrupted is not sent before the next Done, and never once it is cancelled", async () => {
  const id = await Flow_saveReport(logger, 5, round);
  const subTask = await startSubTask(id);
  await completeSubTask(subTask);
  // The sub-task has to be listed in the parent's answer to be handed over with it. That gives two
  // rows in the old database, hence the pairs of flags below.
  await giveAnswer(id, "repairs", "reports", [subTask]);
  await complete(id);
  const allowRows = refuseRows("doneReports");
  await expect(Flow_reportDone(id, offline)).rejects.toThrow("no room");
  allowRows();
  // Both helpers read the store afresh on every call, so the same check serves before and after
  // the second Done.
  const handedOver = async () => (await IDB_reportsReadAll()).map(({ clientId }) => clientId!);
  const heldBack = async () => Promise.all((await handedOver()).map(Flow_isHeldBack));
  expect(await heldBack()).toEqual([true, true]);
  await Flow_reportDone(id, offline);
  expect(await heldBack()).toEqual([false, false]);

  // Sets the report back to open by hand, so that the cancelling meets work in progress whose rows
  // are already in the old database.
  await flowReports().update(id, { status: "open" });
  // A row of some other report shows that cancelling removes the rows of this report and its
  // sub-task, and no others.
  const other = { clientId: "another report", uploaded: false };
  await IDB_reportsWrite(logger, [other]);
  await Flow_cancelReport(id);
  expect([await handedOver(), await IDB_calendarEventsReadAll()]).toEqual([[other.clientId], []]);
});

test("completed sub-tasks are finished with their report, others are left alone", async () => {
  const id = await Flow_saveReport(logger, 5, round);
  const [done, open, cancelled] = await Promise.all([startSubTask(id), startSubTask(id), startSubTask(id)]);
  await completeSubTask(done);
  await completeSubTask(cancelled);
  // This one was completed before it was cancelled, so its closing answer is still there. Its
  // status must keep it from being handed over.
  await Flow_cancelReport(cancelled);
  await giveAnswer(id, "repairs", "reports", [done, open, cancelled]);
  await complete(id);
  await Flow_reportDone(id, offline);
  const sent = (await IDB_reportsReadAll()).map(({ clientId }) => clientId);
  // Sorted on both sides, as the ids are new in each run and their order means nothing.
  expect(sent.sort()).toEqual([id, done].sort());
  expect((await doneReports().toCollection().primaryKeys()).sort()).toEqual([id, done].sort());
});

test("nothing is written when a sub-task was changed after its end: it is open again", async () => {
  const id = await Flow_saveReport(logger, 5, round);
  const subTask = await startSubTask(id);
  // The status says completed while the answers hold no closing one, which is the state that a
  // late change leaves.
  await flowReports().update(subTask, { status: "completed" }); // without its completion
  await giveAnswer(id, "repairs", "reports", [subTask]);
  await complete(id);
  await expect(Flow_reportDone(id, offline)).rejects.toThrow("changed after its end");
  // The reopening outlasts the failed Done, so the person can go on with the sub-task, while
  // neither database has gained a row for sending or for the list.
  expect((await flowReports().get(subTask))!.status).toBe("open");
  expect([await IDB_reportsReadAll(), await doneReports().toArray()]).toEqual([[], []]);
});

test("a shared report is finalised by the server, once it has the answers", async () => {
  shareReports(true);
  const id = await Flow_saveReport(logger, 5, round);
  await complete(id);
  await Flow_reportDone(id, offline);
  // A shared report skips the old database. Its completed status waits for upload with the report
  // itself.
  expect(await flowReports().get(id)).toMatchObject({ status: "completed", uploadState: "pendingUpload" });
  expect(await IDB_reportsReadAll()).toEqual([]);
});

test("a sub-task is completed, unless it was changed after its Done or is cancelled", async () => {
  shareReports(true);
  const id = await startSubTask(await Flow_saveReport(logger, 5, round));
  // The steps below build on each other: one sub-task passes through all four, and each begins
  // with the status that the one before has left.
  const statusAfter = async (step: () => Promise<unknown>) => {
    await step();
    return (await flowReports().get(id))!.status;
  };
  await complete(id);
  // An answer given after the closing one undoes the completion, so the summary has no date and
  // markReportAsCompleted returns without writing.
  await giveAnswer(id, "repairs", "reports", []);
  expect(await statusAfter(() => completeSubTask(id, "as it is"))).toBe("open");
  expect(await statusAfter(() => completeSubTask(id))).toBe("completed");
  expect(await statusAfter(() => Flow_cancelReport(id))).toBe("cancelled");
  // The closing answer is given once more, yet the cancelled status wins over the completion.
  expect(await statusAfter(() => completeSubTask(id))).toBe("cancelled");
});
