/*
 * Runs startReports and downloadReports against a fake server and a real browser database, then
 * looks at the rows, the requests and the updates for open pages. Reports and posts are emptied
 * before each test. The workflows are written once, and the procedures with their sync state stay
 * from one test to the next. The tests of downloads therefore set the procedure state that they
 * need themselves.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { acme, ann, openDatabases, setSignIn } from "../../../../test/signed-in-device.ts";
import type { OngoingReport, OngoingReportStart } from "../../../api/wire.ts";
import { QuietClientLogger } from "../../../base/log/logger.ts";
import { section, start, step } from "../../../engine/test-flow.ts";
import { IDB_workflowsWrite } from "../../../storage/legacy-db/repositories.ts";
import { DB_syncParams } from "../../../storage/main-db/lookup.ts";
import { flowReports, posts, procedures } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import type { SyncFlowWorkflow } from "../../workflows/flow-workflow.ts";
import { type ReportUpdate, ReportUpdateBus } from "../report-updates.ts";
import { downloadReports } from "./download-reports.ts";
import { runWithFakeServer } from "./fake-server.ts";
import { startReports } from "./start-reports.ts";

/**
 * By default a row is shared, open and still to be started. Whatever a test passes in own replaces
 * these fields, as the spread comes last.
 */
const report = (id: string, own: Partial<FlowReport> = {}) =>
  ({
    id,
    status: "open",
    uploadState: "pendingUpload",
    collaborators: { invited: [], accepted: [ann.id] },
    startDate: start,
    workflow: { id: 4, version: 1 },
    procedure: { id: 5, name: "Harbour" },
    coordinates: { lat: 1, lon: null },
    parentClientId: null,
    ...own,
  }) as FlowReport;

beforeAll(async () => {
  await openDatabases();
  const flow = section("root", [step("only", [])]);
  // The subject type is what holds back a report of workflow 6 until it has a subject. Workflow 4
  // has none, so its reports can start at once.
  const subjectType = { type: "SubjectTypeUnit", unitType: 3 } as const;
  const workflows = [
    { id: 4, name: "Round", numberOfVersions: 1, flow },
    { id: 6, name: "Repair", numberOfVersions: 1, flow: { ...flow, subjectType } },
  ];
  await IDB_workflowsWrite(new QuietClientLogger(), workflows as SyncFlowWorkflow[]);
});
beforeEach(async () => {
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user: ann });
  await Promise.all([flowReports().clear(), posts().clear()]);
});

test("shared reports start with their posts, sub-tasks after their parents, and each once", async () => {
  // The sub-task is one millisecond older than its parent: sending by start date alone would put
  // it first and fail the test.
  const before = new Date(start.getTime() - 1);
  await flowReports().bulkPut([
    report("root"),
    report("task", { parentClientId: "root", startDate: before }),
    report("done", { status: "completed", uploadState: "pendingUploadAndFinalisation" }),
    report("alone", { collaborators: null }),
    report("cancelled", { status: "cancelled" }),
  ]);
  const sent: OngoingReportStart[] = [];
  const startReport = (ongoingReport: OngoingReportStart) => {
    sent.push(ongoingReport);
    return { ongoingReportId: 70 };
  };
  // The second run finds the states that the first one stored. If they were wrong, reports would
  // be sent twice and the list below would grow.
  for (const _ of ["sends", "has nothing to send"]) await startReports(runWithFakeServer({ startReport }));
  // Sorted, because only the order of parent and sub-task matters. The report without
  // collaborators and the cancelled one are not sent.
  expect(sent.map(({ clientId }) => clientId).sort()).toEqual(["done", "root", "task"]);
  expect(sent.findIndex((one) => one.clientId === "root")).toBeLessThan(
    sent.findIndex((one) => one.clientId === "task"),
  );
  const post = { contentType: "report", reportClientId: "root", reportWorkflowName: "Round", procedure: 5 };
  expect(sent.find(({ clientId }) => clientId === "root")).toMatchObject({
    ...{ procedure: 5, workflow: { id: 4, version: 1 }, scheduledInstance: null, post },
  });
  // The post is stored on the device as well and carries 70, the id that the server gave in its
  // answer.
  expect(await posts().where({ reportClientId: "root" }).toArray()).toMatchObject([
    { inProgress: true, status: "synced", report: 70 },
  ]);
  expect(await flowReports().get("root")).toMatchObject({ uploadState: "uploaded", serverId: 70 });
  // Starting takes away only the first half of "pendingUploadAndFinalisation": the finalisation is
  // still to come.
  expect(await flowReports().get("done")).toMatchObject({ uploadState: "pendingFinalisation" });
});

test("a report waits with its start for its subject, and a sub-task for its parent", async () => {
  const repair = { workflow: { id: 6, version: 1 } };
  // The sub-task runs workflow 4 and needs no subject itself. Only its parent, which lacks one,
  // holds it back.
  await flowReports().bulkPut([report("root", repair), report("task", { parentClientId: "root" })]);
  const run = runWithFakeServer();
  await startReports(run);
  expect(run.requests).toEqual([]);
  await flowReports().update("root", { subjectUnitId: 8 });
  await startReports(run);
  // One run is enough for both: the sub-task follows as soon as its parent has started.
  expect(run.requests).toEqual(["startReport", "startReport"]);
});

test("a report that is cancelled while it starts is still to be cancelled on the server", async () => {
  await flowReports().put(report("root"));
  const startReport = async () => {
    // Changes the row in the middle of the request, as a person would who cancels before the
    // server has answered.
    await flowReports().update("root", { status: "cancelled", uploadState: "pendingCancel" });
    return { ongoingReportId: 70 };
  };
  await startReports(runWithFakeServer({ startReport }));
  // The server id is kept, but "pendingCancel" must not be overwritten with "uploaded", or the
  // server would never hear of the cancel.
  expect(await flowReports().get("root")).toMatchObject({ uploadState: "pendingCancel", serverId: 70 });
});

const fromServer = (clientId: string, procedure: number) =>
  ({
    id: 70,
    clientId,
    procedure,
    workflow: { id: 4, version: 1, name: "Round" },
    startDate: start,
    createdBy: 2,
    post: `post of ${clientId}`,
    subjectUnitId: null,
  }) as OngoingReport;

test("a colleague's report waits until the device knows the procedures", async () => {
  // Without this sync state the device cannot tell a procedure that is gone from one that it has
  // not fetched yet, so the report is put off.
  await DB_syncParams("syncParamsProcedures").reset();
  const run = runWithFakeServer({
    getCollaborativeReports: () => ({ ongoingReports: ["new"] }),
    getOngoingReport: () => ({ report: fromServer("new", 5), scheduledInstance: null }),
  });
  await downloadReports(run);
  expect(await flowReports().count()).toBe(0);
  await procedures().put({ id: 5, name: "Harbour" });
  await downloadReports(run);
  expect(await flowReports().toArray()).toMatchObject([{ id: "new", procedure: { name: "Harbour" } }]);
});

test("colleagues' reports come with their posts, also of a procedure that nobody knows any more", async () => {
  await procedures().put({ id: 5, name: "Harbour" });
  // Now the procedures count as fetched. One that is missing, such as 9, gets a placeholder
  // instead of holding up its report.
  await DB_syncParams("syncParamsProcedures").set({ lastSyncTime: start, teams: [] });
  await flowReports().put(report("known", { title: "Mine" }));
  const updates: ReportUpdate[] = [];
  ReportUpdateBus.subscribe((update) => void updates.push(update));
  const run = runWithFakeServer({
    getCollaborativeReports: () => ({ ongoingReports: ["known", "gone", "new", "odd"] }),
    getOngoingReport: (id) => {
      // One report that cannot be fetched ends up in run.errors and must not keep the later ones
      // from coming.
      if (id === "gone") throw new Error("Out of order");
      return { report: fromServer(id, id === "new" ? 5 : 9), scheduledInstance: null };
    },
  });
  await downloadReports(run);
  expect(run.errors).toEqual(["Out of order"]);
  // The row that was there keeps its title. A new one has its creator, 2, and the signed-in person
  // as accepted collaborators.
  expect(await flowReports().toArray()).toMatchObject([
    { id: "known", title: "Mine" },
    {
      ...{ id: "new", status: "open", uploadState: "uploaded", serverId: 70, procedure: { name: "Harbour" } },
      collaborators: { invited: [], accepted: [2, ann.id] },
    },
    { id: "odd", procedure: { id: 9, name: "Unknown procedure", isDeleted: true, isAssigned: true } },
  ]);
  expect(await posts().get("post of new")).toMatchObject({ inProgress: true, status: "synced", report: 70 });
  // The report that the device had already is not announced again.
  expect(updates).toMatchObject([
    { reportId: "new", openState: "open" },
    { reportId: "odd", openState: "open" },
  ]);
});
