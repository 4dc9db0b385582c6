/*
 * Saves new reports into the main database and checks the rows that come out: the report, its post
 * and its default answers, which are stored together or not at all. Further tests cover the choice
 * between opening the report and telling the to-do list, the copy of a replaced workflow, and the
 * sharing of sub-tasks. The device with its procedure, workflow and default status is set up once,
 * and the tests share it.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { ann } from "../../../test/signed-in-device.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { hashHistory } from "../../router/history.ts";
import { flowAnswers, flowReports, posts, reportStatus } from "../../storage/main-db/main-db.ts";
import { WF_resolveWorkflow } from "../workflows/workflow-store.ts";
import { Flow_createAndOpenReport, Flow_saveReport } from "./create-report.ts";
import { ReportUpdateBus } from "./report-updates.ts";
import { openDeviceWithRound, refuseRows, round, shareReports } from "./test-reports.ts";

const logger = new QuietClientLogger();

beforeAll(openDeviceWithRound);
// Empties the tables that the tests count or read whole. The rows of the set-up have to stay:
// without a procedure and a default status, Flow_saveReport throws.
beforeEach(async () => {
  await Promise.all([flowReports(), posts(), flowAnswers()].map((table) => table.clear()));
});

test("a report starts with its post and what can be answered by itself, and opens", async () => {
  await Flow_createAndOpenReport(logger, 5, round);
  // Taking the rest of the rows as `others` shows that exactly one report was written.
  const [report, ...others] = await flowReports().toArray();
  expect(others).toEqual([]);
  expect(report).toMatchObject({
    status: "open",
    uploadState: "pendingUpload",
    collaborators: null,
    workflow: { id: 4, version: 3 },
    reportStatusId: 2,
    location: 9,
  });
  // The report's own start date is what the default answers must carry as their timestamp, so it
  // is read back rather than computed here.
  const { id: reportClientId, postId, startDate } = report!;
  expect(await posts().toArray()).toMatchObject([
    { id: postId, reportClientId, inProgress: true, location: 9 },
  ]);
  const automatic = { automaticallyGenerated: true, timestamp: startDate, uploadState: "pendingUpload" };
  // The rows are sorted by element because the order in which the table gives them does not matter
  // here.
  expect((await flowAnswers().toArray()).sort((a, b) => (a.element < b.element ? -1 : 1))).toMatchObject([
    { element: "day", report: reportClientId, ...automatic },
    { element: "machine", value: "no-units-available", ...automatic },
  ]);
  // The section in the address is the id of the workflow's outermost flow, here "root".
  expect(location.hash).toBe(`#/flow/execute/${reportClientId}?sectionId=root`);
});

test("the to-do list hears of a report whose person has gone there before it could open", async () => {
  // The listening has to begin before the report starts, or the message could pass unheard.
  const heard = ReportUpdateBus.waitForNext();
  // Not awaited on purpose. The default `goOn = fromHere()` is evaluated during the call, while
  // the starting page is still on show. The push to the to-do list then comes while the save is
  // under way, so `goOn` refuses to lead on and the change is published instead.
  const started = Flow_createAndOpenReport(logger, 5, round);
  hashHistory.push("/todo");
  await started;
  expect(location.hash).toBe("#/todo");
  expect(await heard).toMatchObject({ type: "OpenStateChangeUpdate", openState: "open" });
});

test("a report that starts from an older page opens without a connection, though its workflow has been replaced", async () => {
  // This copy says 2 versions where the device's workflow has another number, so Flow_saveReport
  // stores it among the old workflows in the same transaction as the report.
  const older = { ...round, numberOfVersions: 2 };
  const id = await Flow_saveReport(logger, 5, older);
  // Being offline rules out a download, so the workflow must come from what the device has stored.
  const offline = { online: async () => false };
  const { workflow } = (await flowReports().get(id))!;
  expect(await WF_resolveWorkflow(logger, workflow, offline)).toEqual(older);
});

test("of a scheduled instance a report keeps what it shows, and the report that raised it", async () => {
  const kept = { id: "due", dueDate: new Date(9), description: "", teams: [], showOverdue: true };
  // `schedule` and `origin` are the surplus. The number 77 moves to the report's own `origin`, and
  // `toEqual` below would fail if either key stayed on the instance.
  const instance = { ...kept, schedule: 3, origin: { report: 77 } };
  const id = await Flow_saveReport(logger, 5, round, { scheduledInstance: instance });
  const report = await flowReports().get(id);
  expect(report!.origin).toBe(77);
  expect(report!.scheduledInstance).toEqual(kept);
});

test("a sub-task is shared when its report is", async () => {
  // The switch is turned before the saves so that it contradicts both parents: the sub-task of the
  // shared report starts with sharing off, that of the lone one with sharing on. Both follow the
  // parent, not the switch.
  shareReports(true);
  const shared = await Flow_saveReport(logger, 5, round);
  shareReports(false);
  const alone = await Flow_saveReport(logger, 5, round);
  const ofShared = await Flow_saveReport(logger, 5, round, { parentClientId: shared });
  shareReports(true);
  const ofAlone = await Flow_saveReport(logger, 5, round, { parentClientId: alone });
  // Sharing goes off again because `beforeEach` clears tables but does not reset this switch.
  shareReports(false);
  const reports = await flowReports().bulkGet([shared, alone, ofShared, ofAlone]);
  const justAnn = { invited: [], accepted: [ann.id] };
  expect(reports.map((report) => report?.collaborators)).toEqual([justAnn, null, justAnn, null]);
});

// In the transaction the report is added first, then the post, then the answers. A refusal at
// either later step must therefore take back rows that were already added.
test.each([
  ["its post cannot be stored", "posts"],
  ["its answers cannot be stored", "flowAnswers"],
])("nothing is written when %s", async (_, table) => {
  const allowRows = refuseRows(table);
  await expect(Flow_saveReport(logger, 5, round)).rejects.toThrow("no room");
  allowRows();
  await expectNothingWritten();
});

test("nothing is written when the workflow has no default status", async () => {
  // The status is kept so that it can be put back for later tests. This failure comes before the
  // transaction starts, so there is nothing to roll back.
  const status = await reportStatus().get(2);
  await reportStatus().delete(2);
  await expect(Flow_saveReport(logger, 5, round)).rejects.toThrow("saveReport: Couldn't find reportStatus");
  await reportStatus().put(status!);
  await expectNothingWritten();
});

async function expectNothingWritten(): Promise<void> {
  const counts = [flowReports(), posts(), flowAnswers()].map((table) => table.count());
  expect(await Promise.all(counts)).toEqual([0, 0, 0]);
}
