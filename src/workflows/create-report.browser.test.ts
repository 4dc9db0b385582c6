/*
 * Holds the creation of reports to its rules against real tables in a browser. The databases open
 * once; before each test the sign-in is set again, the tables of reports, posts and answers are
 * emptied and the statuses put back. The tests then save reports through the two functions under
 * test and read the rows directly, down to the case where one failing write must leave all three
 * tables empty.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { acme, ann, openDatabases, setSignIn } from "../../test/signed-in-device.ts";
import { QuietClientLogger } from "../base/log/logger.ts";
import { DS_setData } from "../base/store/data-store.ts";
import { section, step } from "../engine/test-flow.ts";
import {
  DB_handle,
  flowAnswers,
  flowReports,
  posts,
  procedures,
  reportStatus,
} from "../storage/main-db/main-db.ts";
import { Flow_createAndOpenReport, Flow_saveReport } from "./create-report.ts";
import type { SyncFlowWorkflow } from "./report-records.ts";

const logger = new QuietClientLogger();

/**
 * Both elements can be answered without a person: the day from the start date, the machine because
 * the tests expect no unit of type 2 to be found.
 */
const workflow: SyncFlowWorkflow = {
  id: 4,
  name: "Morning round",
  type: "task",
  numberOfVersions: 3,
  flow: section("root", [
    step("only", [
      { id: "day", type: "datetime", label: "Day", selectType: "date" },
      { id: "machine", type: "unit-select", label: "Machine", unitTypes: [2] },
    ]),
  ]),
};

beforeAll(async () => {
  await openDatabases();
  await procedures().put({ id: 5, name: "Harbour" });
});

// The office 9 set here is what the first test expects as the location of both report and post.
beforeEach(async () => {
  setSignIn({ status: "complete" }, { customer: acme, user: { ...ann, office: 9 } });
  await Promise.all([flowReports(), posts(), flowAnswers()].map((table) => table.clear()));
  // Put, not add: status 1 is still there from the test before, and an add would fail on its key.
  // It also brings back status 2, which one case deletes.
  await reportStatus().bulkPut([
    { id: 1, workflowId: 4, name: "Closed", isActive: true, isDefault: false },
    { id: 2, workflowId: 4, name: "New", isActive: true, isDefault: true },
  ]);
});

const share = (isOn: boolean) =>
  DS_setData("LoggedInAlready", () => ({ featureFlags: isOn ? ["multi-user-reports-v1"] : [] }));

test("a report starts with its post and what can be answered by itself, and opens", async () => {
  await Flow_createAndOpenReport(logger, 5, workflow);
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
  // Report and post must name each other, so the ids are taken from the one row and looked for in
  // the other.
  const { id: reportClientId, postId, startDate } = report!;
  expect(await posts().toArray()).toMatchObject([
    { id: postId, reportClientId, inProgress: true, location: 9 },
  ]);
  const automatic = { automaticallyGenerated: true, timestamp: startDate, uploadState: "pendingUpload" };
  // Rows come back in the order of their keys, which says nothing of the elements, hence the
  // sorting.
  expect((await flowAnswers().toArray()).sort((a, b) => (a.element < b.element ? -1 : 1))).toMatchObject([
    { element: "day", report: reportClientId, ...automatic },
    { element: "machine", value: "no-units-available", ...automatic },
  ]);
  expect(location.hash).toBe(`#/flow/execute/${reportClientId}?sectionId=root`);
});

test("of a scheduled instance a report keeps what it shows, and the report that raised it", async () => {
  const kept = { id: "due", dueDate: new Date(9), description: "", teams: [], showOverdue: true };
  const instance = { ...kept, schedule: 3, origin: { report: 77 } };
  const id = await Flow_saveReport(logger, 5, workflow, { scheduledInstance: instance });
  expect(await flowReports().get(id)).toMatchObject({ scheduledInstance: kept, origin: 77 });
  // A partial match lets extra fields pass; the count of five proves that the schedule and the
  // origin were left out.
  expect(Object.keys((await flowReports().get(id))!.scheduledInstance!)).toHaveLength(5);
});

test("a sub-task is shared when its report is", async () => {
  share(true);
  const shared = await Flow_saveReport(logger, 5, workflow);
  share(false);
  const alone = await Flow_saveReport(logger, 5, workflow);
  // The flag is on for both sub-tasks, so the null expected for the second can only come from its
  // parent.
  share(true);
  const ofShared = await Flow_saveReport(logger, 5, workflow, { parentClientId: shared });
  const ofAlone = await Flow_saveReport(logger, 5, workflow, { parentClientId: alone });
  const reports = await flowReports().bulkGet([shared, alone, ofShared, ofAlone]);
  const justAnn = { invited: [], accepted: [ann.id] };
  expect(reports.map((report) => report?.collaborators)).toEqual([justAnn, null, justAnn, null]);
});

// Preparing gives a function that ends the refusal, or nothing where a row was merely deleted.
test.each([
  ["its workflow has no default status", () => reportStatus().delete(2), "Couldn't find reportStatus"],
  ["its post cannot be stored", () => refuse("posts"), "no room"],
  ["its answers cannot be stored", () => refuse("flowAnswers"), "no room"],
])("nothing is written when %s", async (_, prepare, message) => {
  const allow = await prepare();
  await expect(Flow_saveReport(logger, 5, workflow)).rejects.toThrow(message);
  if (allow) allow();
  const counts = [flowReports(), posts(), flowAnswers()].map((table) => table.count());
  expect(await Promise.all(counts)).toEqual([0, 0, 0]);
});

/** Lets no row into a table until told otherwise. */
function refuse(table: string): () => void {
  // An error thrown in this hook makes the write of the row fail. The same function must be passed
  // to unsubscribe, or later tests could not write either.
  const hook = () => {
    throw new Error("no room");
  };
  DB_handle().table(table).hook("creating", hook);
  return () => DB_handle().table(table).hook("creating").unsubscribe(hook);
}
