/*
 * Loads reports from real browser databases and checks what comes back, what is left out and what
 * is logged. Workflows are in the legacy database; reports, answers, units and file records are in
 * the main one. A report is made impossible to load by pointing it at workflow 9, which has no
 * flow, or at version 2 of workflow 4, which the device lacks.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { fakeRequests } from "../../../test/fake-requests.ts";
import { acme, ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { answer, section, start, step } from "../../engine/test-flow.ts";
import { IDB_workflowsWrite } from "../../storage/legacy-db/repositories.ts";
import { filesMeta, flowAnswers, flowReports, units } from "../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../storage/rows/flow-report.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import type { SyncFlowWorkflow } from "../workflows/flow-workflow.ts";
import { Flow_getFullReport, Flow_getReportFilesMeta, Flow_getSubTaskReportMap } from "./load-report.ts";
import { Flow_getOpenReports } from "./open-reports.ts";

const logger = new QuietClientLogger();

/**
 * One step with a text and a sub-task. As titleAssigningElement names the text, the answer to it
 * becomes the title of the report.
 */
const workflow = {
  id: 4,
  name: "Morning round",
  numberOfVersions: 1,
  flow: section(
    "root",
    [
      step("only", [
        { id: "name", type: "text-capture", label: "Name" },
        { id: "repairs", type: "flow", label: "Repairs", procedure: 5, workflow: 4 },
      ]),
    ],
    { titleAssigningElement: "name" },
  ),
} as SyncFlowWorkflow;

/**
 * Refers to the stored version 1 of workflow 4, so it can be loaded unless a test overrides that.
 */
const report = (id: string, own: Partial<FlowReport> = {}) =>
  ({
    id,
    status: "open",
    startDate: start,
    workflow: { id: 4, version: 1 },
    procedure: { id: 5, name: "Harbour" },
    subjectUnitId: null,
    parentClientId: null,
    ...own,
  }) as FlowReport;

beforeAll(async () => {
  await openDatabases();
  const withoutFlow: Workflow = { id: 9, name: "Visit", type: "task", numberOfVersions: 1 };
  await IDB_workflowsWrite(logger, [workflow, withoutFlow]);
});
afterAll(() => vi.unstubAllGlobals());
// The tests reuse ids such as "report", so rows left by one would show up in the next. Units are
// not cleared: the test about units expects unit 3 to be absent when it begins, and no other test
// here may store it before.
beforeEach(async () => {
  await Promise.all([flowReports().clear(), flowAnswers().clear()]);
});

test("a report comes with its answers, its title and its sub-tasks", async () => {
  const subTask = { parentClientId: "report" };
  await flowReports().bulkPut([
    report("report"),
    report("done", { ...subTask, status: "completed" }),
    report("elsewhere", { ...subTask, workflow: { id: 9, version: 1 } }),
  ]);
  // Three kinds of sub-task: "done" can be loaded, "elsewhere" has a row but a workflow without a
  // flow, and "gone" has no row.
  const repairs = answer("repairs", "reports", ["done", "elsewhere", "gone"], 2);
  await flowAnswers().bulkPut([repairs, answer("name", "text-capture", "Pier 3", 1, { id: "z" })]);
  const error = vi.spyOn(logger, "error");

  const full = await Flow_getFullReport(logger, "report");
  expect(full).toMatchObject({ title: "Pier 3", workflow, subjectUnit: false });
  // The name comes first although it was written second, so the order must not be that of writing.
  expect(full!.flowAnswers.map(({ element }) => element)).toEqual(["name", "repairs"]);
  expect(full!.subtasksReports.map(({ id }) => id)).toEqual(["done"]);
  // The one that cannot be loaded is open all the same.
  expect(full!.flowSummary.validationFailures).toMatchObject([{ elementId: "repairs" }]);
  // A sub-task without a row passes silently; only the one that fails to load is logged. This is
  // checked before the next call, which goes through the same answers again and could add to the
  // count.
  expect(error).toHaveBeenCalledExactlyOnceWith(expect.anything(), { reportClientId: "elsewhere" });
  expect([...(await Flow_getSubTaskReportMap(logger, [repairs])).keys()]).toEqual(["done"]);
  expect(await Flow_getFullReport(logger, "gone")).toBeNull();
});

test("a report that was begun before its unit came keeps the first data of that, unless it is finished", async () => {
  const about = { subjectUnitId: 3 };
  // Data that was stored with the report at its start, older than both versions of the unit that
  // follow.
  const chosen = { subjectUnitData: { depth: 1 }, subjectUnitVersion: 1 };
  await flowReports().bulkPut([
    report("begun", about),
    report("finished", { ...about, status: "completed" }),
    report("chosen", { ...about, ...chosen }),
  ]);
  const dataOf = async (id: string) => {
    const { subjectUnitData, subjectUnitVersion } = (await Flow_getFullReport(logger, id))!;
    return [subjectUnitData, subjectUnitVersion];
  };
  expect(await dataOf("begun")).toEqual([undefined, undefined]);
  // In the first round the unit arrives as version 2, and loading "begun" must keep that data. In
  // the second the unit is at version 3, yet the report still has to show version 2, because
  // answers may already rest on it.
  for (const version of [2, 3]) {
    await units().put({ id: 3, name: "Dock", data: { depth: version }, version } as any);
    expect(await dataOf("begun")).toEqual([{ depth: 2 }, 2]);
    // A finished report is not given unit data that it lacked when it ended.
    expect(await dataOf("finished")).toEqual([undefined, undefined]);
    expect(await dataOf("chosen")).toEqual([{ depth: 1 }, 1]);
  }
});

test("the open reports are listed without those that cannot be loaded, and without asking the server", async () => {
  // Somebody is signed in, so the absence of requests below cannot be put down to a missing
  // sign-in.
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user: ann });
  const requests: unknown[] = [];
  fakeRequests((request) => requests.push(request));
  await flowReports().bulkPut([
    report("a"),
    report("b", { workflow: { id: 9, version: 1 } }),
    report("late", { workflow: { id: 4, version: 2 } }),
    report("c", { status: "completed" }),
    report("d", { parentClientId: "a" }),
    report("e"),
  ]);
  // Besides "b" and "late", which cannot be loaded, "c" is missing because it is completed and "d"
  // because it is a sub-task of "a".
  expect((await Flow_getOpenReports(logger)).map(({ id }) => id)).toEqual(["a", "e"]);
  expect(requests).toEqual([]);
});

test("of the files that a report names those are described that the device knows", async () => {
  // No report row is stored: the answers alone tell which files belong to the report. "unknown"
  // has no file record and "another" is named by no answer, so neither may appear.
  await flowAnswers().put(answer("plans", "files-select", ["known", "unknown"]));
  const known = { fileId: "known", fileName: "plan.pdf" } as any;
  await filesMeta().bulkPut([known, { fileId: "another" }]);
  expect([...(await Flow_getReportFilesMeta("report"))]).toEqual([["known", known]]);
});
