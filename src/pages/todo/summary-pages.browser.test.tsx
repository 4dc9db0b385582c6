/*
 * Runs the summary pages for scheduled, ad-hoc, open and current work, and the action page,
 * against a real device database. The tests share one database: workflows, procedures and units
 * are written once, while scheduled instances and flow reports are cleared before each test. A
 * test that changes anything else has to put it back itself. Most tests follow one path: put rows,
 * show a page, tap, then check the address and the reports that were begun.
 */
import type { ComponentType } from "react";
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { settled } from "../../../test/settled.ts";
import { ann } from "../../../test/signed-in-device.ts";
import { takesTaps } from "../../../test/takes-taps.ts";
import { UI_DialogHost } from "../../app-core/ui/dialog.tsx";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { Flow_saveReport } from "../../domain/reports/create-report.ts";
import { holdRows, openDeviceWithRound, round, shareReports } from "../../domain/reports/test-reports.ts";
import { loadScheduledWork } from "../../domain/todo/scheduled-work.ts";
import type { SyncFlowWorkflow } from "../../domain/workflows/flow-workflow.ts";
import { section } from "../../engine/test-flow.ts";
import { Rout_consumeBackAction } from "../../router/back-action.ts";
import { hashHistory } from "../../router/history.ts";
import { todoReturn } from "../../router/tab-returns.ts";
import { Shared_registerElements } from "../../shared/register.ts";
import { IDB_workflowsWrite } from "../../storage/legacy-db/repositories.ts";
import {
  DB_handle,
  doneReports,
  flowReports,
  procedures,
  reportStatus,
  scheduledInstances,
  units,
  userProfiles,
} from "../../storage/main-db/main-db.ts";
import { Rpts_openReportRead, Rpts_openReportWrite } from "../../storage/main-db/open-report.ts";
import type { ScheduledInstance } from "../../storage/rows/scheduled-instance.ts";
import { Actn_ActionPage } from "../actions/action-page.tsx";
import { Todo_AdHocReportSummary } from "./ad-hoc-report-page.tsx";
import { Todo_CurrentReportSummary } from "./current-report-page.tsx";
import { Todo_OpenFlowReportSummary } from "./open-flow-report-page.tsx";
import { Todo_ScheduledReportSummary } from "./scheduled-report-page.tsx";

const logger = new QuietClientLogger();
const day = 24 * 3_600_000;
/**
 * A workflow that needs a subject: a unit of type 2. It borrows the rest from round, which the
 * tests use as work that starts without one.
 */
const service: SyncFlowWorkflow = {
  ...round,
  id: 6,
  name: "Pump service",
  flow: { ...section("service", []), subjectType: { type: "SubjectTypeUnit", unitType: 2 } },
};
/**
 * Its type 2 is the one service asks for, so units 30 and 31 can both be picked for it.
 */
const pump = { kind: "KnownUnit", type: 2, data: {}, parents: [], children: [], isDeleted: false } as const;

// Written once for all tests below. console.error is silenced because several tests provoke the
// error card on purpose.
beforeAll(async () => {
  Shared_registerElements();
  vi.spyOn(console, "error").mockImplementation(() => {});
  await openDeviceWithRound();
  await IDB_workflowsWrite(logger, [service]);
  await reportStatus().put({ id: 3, workflowId: 6, name: "New", isActive: true, isDefault: true });
  await procedures().bulkPut([
    { id: 5, name: "Harbour", isAssigned: true },
    { id: 6, name: "Shipyard", isAssigned: true },
  ] as any);
  await units().bulkPut([
    { ...pump, id: 30, name: "Bilge pump" },
    { ...pump, id: 31, name: "Fire pump" },
  ] as any);
});

// The start address is reset as well, since the history is shared and a test would otherwise begin
// where the last one ended. Done reports are not cleared here.
beforeEach(async () => {
  hashHistory.replace("/");
  await Promise.all([scheduledInstances().clear(), flowReports().clear()]);
});

const team = (id: number) => ({ id, name: `Team ${id}` });

/**
 * Puts work that began yesterday and is due tomorrow, for teams 7 and 8. The fields in own come
 * last and win. A second call with the same id replaces the row, which is how the tests play a
 * change made by the office.
 */
const due = (own: Partial<ScheduledInstance> = {}) =>
  scheduledInstances().put({
    ...{ id: "5", schedule: 1, workflow: round.id, procedure: 5, subjectUnitId: -1, showOverdue: true },
    ...{ startDate: Date.now() - day, dueDate: Date.now() + day, oncePer: "onlyOnce", description: "" },
    ...{ teams: [team(7), team(8)], users: [], isDeleted: false, origin: null, createdBy: 2, ...own },
  });

/**
 * Hands a page its params and query directly, without the router, so hashHistory moves only when
 * the code under test or a test moves it. The dialog host is needed for the questions that pages
 * ask.
 */
const show = (Page: ComponentType<any>, params = {}, query = {}) =>
  render(
    <>
      <Page params={params} location={{ pathname: "", query }} />
      <UI_DialogHost />
    </>,
  );

const showScheduled = (query = {}) => show(Todo_ScheduledReportSummary, { scheduledInstanceId: "5" }, query);
const button = (name: string | RegExp) => page.getByRole("button", { name });
/**
 * Looks inside the dialog, because the page's own menu has a "Cancel" too.
 */
const answer = (name: string) => page.getByRole("dialog").getByRole("button", { name });
const card = page.getByText("Oh no! We're sorry but something went wrong.");
const started = () => flowReports().toArray();

const perTeam = { oncePer: "oncePerTeam" } as const;

// Work done once per team needs a team from its own list, here 7 or 8. No team, team 0 and team 9
// all fail that, and the page shows an error instead of guessing a team.
test.each<[string, Partial<ScheduledInstance>, query: object]>([
  ["work of each team, opened for none", perTeam, {}],
  ["work of each team, opened for team 0", perTeam, { teamId: "0" }],
  ["work of each team, opened for one that it is not for", perTeam, { teamId: "9" }],
  ["work without a workflow", { workflow: -1 }, {}],
])("%s shows the error card", async (_, own, query) => {
  await due(own);
  await showScheduled(query);
  await expect.element(card).toBeVisible();
});

// With id "6" the row lies under another key, so the page's "5" is not found; a deleted row is
// found but counts as gone. Neither is an error, so the person is led away without a card.
test.each<[string, Partial<ScheduledInstance>]>([
  ["not on the device", { id: "6" }],
  ["taken back", { isDeleted: true }],
])("work that is %s leads to the to-do", async (_, own) => {
  await due(own);
  hashHistory.replace("/todo/5");
  await showScheduled();
  await expect.poll(() => hashHistory.current()).toBe("/todo");
});

// Each change happens after the page has loaded, so only the fresh read on the tap can notice it.
// The second case is due 1 ms ago with showOverdue off, and the third points at workflow 99, which
// was never written.
test.each<[string, change: () => Promise<unknown>]>([
  [
    "a colleague has done",
    () => doneReports().put({ clientId: "colleague's", scheduledInstance: "5", author: 2 } as any),
  ],
  ["was to be done yesterday", () => due({ dueDate: Date.now() - 1, showOverdue: false })],
  ["has got a workflow that is not here yet", () => due({ workflow: 99 })],
])("work that %s, while it was on the screen, is not begun", async (_, change) => {
  await due();
  await showScheduled();
  await expect.element(button("Start task")).toBeVisible();
  await change();
  // Done reports outlive a test, and this one would make work "5" count as done in those that
  // follow.
  onTestFinished(() => doneReports().clear());
  await button("Start task").click();
  await expect.poll(() => hashHistory.current()).toBe("/todo");
  expect(await started()).toEqual([]);
});

// Each row changes one field of the work and gives the text that must appear, and what the begun
// report must then hold. A changed description leaves no trace to check in the report, hence the
// empty object.
test.each<[string, Partial<ScheduledInstance>, shown: string, begun: object]>([
  ["unit", { subjectUnitId: 30 }, "Bilge pump", { subjectUnitId: 30 }],
  ["workflow", { workflow: round.id }, "Morning round", { workflow: { id: round.id } }],
  ["procedure", { procedure: 6 }, "Shipyard", { procedure: { id: 6 } }],
  ["text", { description: "Change the oil" }, "Change the oil", {}],
])("work whose %s the office has changed is shown before it is begun", async (_, own, shown, begun) => {
  // The work as first shown: the service on unit 31 at procedure 5, without a description. Each
  // case departs from this in one point.
  const work = { ...perTeam, workflow: service.id, subjectUnitId: 31 };
  await due(work);
  await showScheduled({ teamId: "8" });
  await expect.element(button("Start task")).toBeVisible();
  await due({ ...work, ...own });
  await button("Start task").click();
  await expect.element(page.getByText(shown, { exact: true }).first()).toBeVisible();
  // The first tap has only shown the change; it takes the second tap to begin the work.
  expect(await started()).toEqual([]);
  await button("Start task").click();
  await expect.poll(started).toMatchObject([{ teamDoneFor: 8, ...begun }]);
});

test("work whose form the office has changed while it was on the screen is begun with the new one", async () => {
  await due();
  await showScheduled();
  await expect.element(button("Start task")).toBeVisible();
  // Only the number of versions differs, which does not count as other work, so a single tap is
  // enough and the report carries version 4.
  await IDB_workflowsWrite(logger, [{ ...round, numberOfVersions: 4 }]);
  // Workflows are written once for all tests, so the earlier row must be put back.
  onTestFinished(() => IDB_workflowsWrite(logger, [round]));
  await button("Start task").click();
  await expect.poll(started).toMatchObject([{ workflow: { version: 4 } }]);
});

test("the second of two taps does not begin what the first has shown anew", async () => {
  // Only the timeouts are faked. Promises, the database and the clock go on as usual, so the page
  // can load while its settling time stands still.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  onTestFinished(() => void vi.useRealTimers());
  const start = button("Start task");
  await due({ subjectUnitId: 31 });
  await showScheduled();
  await expect.element(start).toBeVisible();
  // Lets the settling time of the first showing pass, or the tap below might be refused for that
  // reason.
  vi.advanceTimersByTime(350);
  await due({ subjectUnitId: 30 });
  await start.click();
  await expect.element(page.getByText("Bilge pump")).toBeVisible();
  // The time stands still here, so the button refuses taps for as long as the test looks. After
  // another 350 ms it accepts them.
  expect(takesTaps(start)).toBe(false);
  vi.advanceTimersByTime(350);
  await expect.poll(() => takesTaps(start)).toBe(true);
});

test("scheduled work starts for its team, about its unit, once", async () => {
  await due({ ...perTeam, workflow: service.id, subjectUnitId: 31 });
  await showScheduled({ teamId: "8" });
  await expect.element(button("Start task")).toBeVisible();
  await expect.element(page.getByText("Select an option")).not.toBeInTheDocument();
  expect(await loadScheduledWork(logger, "5", 8)).toMatchObject({ possibleUnitSubjects: null }); // there may be thousands
  // The plain DOM element is clicked twice without an await in between, so the second click comes
  // while the first is still reading. The locator's own click would wait and miss that case.
  const start = button("Start task").element() as HTMLElement;
  start.click();
  start.click();
  await expect.poll(() => hashHistory.current()).toMatch(/^\/flow\/execute\//);
  expect(await started()).toMatchObject([
    { teamDoneFor: 8, subjectUnitId: 31, scheduledInstance: { id: "5", teams: [team(8)] } },
  ]);
  // The function passed in does nothing, so the address can change only through the return that
  // the page has stored, with its team.
  todoReturn.consume(() => {});
  expect(hashHistory.current()).toBe("/todo/5?teamId=8");

  // Team 8 has begun its share, so the work leads away for that team, while team 7 can still start
  // its own.
  await showScheduled({ teamId: "8" });
  await expect.poll(() => hashHistory.current()).toBe("/todo");
  await showScheduled({ teamId: "7" });
  await expect.element(button("Start task")).toBeVisible();
});

// Unit 99 is in no table, as if the sync had not brought it yet. The id alone satisfies the
// workflow's need for a subject, and the picker must not appear, since a choice would replace the
// unit the office set.
test.each<[string, ComponentType<any>, string]>([
  ["scheduled work", Todo_ScheduledReportSummary, "Start task"],
  ["an action", Actn_ActionPage, "Complete Task"],
])(
  "%s on a unit that has not come yet starts about that one, and offers no other",
  async (_, Page, label) => {
    await due({ workflow: service.id, subjectUnitId: 99 });
    await show(Page, { scheduledInstanceId: "5" });
    await expect.element(button(label)).toHaveAttribute("aria-disabled", "false");
    await expect.element(page.getByText("Select an option")).not.toBeInTheDocument();
    await button(label).click();
    await expect.poll(started).toMatchObject([{ subjectUnitId: 99 }]);
  },
);

test("what needs a subject starts when one is chosen, and keeps the choice on the way back", async () => {
  // The earlier report comes in by the query and must survive both the detour below and the start.
  await show(Todo_AdHocReportSummary, { procedure: "5", workflow: "6" }, { previousReport: "earlier" });
  const start = button("Start");
  await expect.element(start).toHaveAttribute("aria-disabled", "true");
  await page.getByText("Select an option").click();
  await page.getByText("Fire pump").click();
  await expect.element(start).toHaveAttribute("aria-disabled", "false");

  await button("Harbour").click();
  expect(hashHistory.current()).toBe("/procedure/content/5");
  // Runs the way back that the page left behind when it opened the procedure. The choice returns
  // as unit=31 in the address, so it does not depend on the page staying mounted.
  Rout_consumeBackAction(() => {});
  expect(hashHistory.current()).toBe("/todo/adhoc/5/6?unit=31&previousReport=earlier");

  await start.click();
  await expect.poll(() => hashHistory.current()).toMatch(/^\/flow\/execute\//);
  expect(await started()).toMatchObject([{ subjectUnitId: 31, previousReport: "earlier" }]);
});

// Each case names one id that exists and one, 99, that does not, so the two lookups are checked
// apart.
test.each([
  ["procedure", { procedure: "99", workflow: "6" }],
  ["workflow", { procedure: "5", workflow: "99" }],
])("ad-hoc work whose %s is gone leads to the page for that", async (_, params) => {
  await show(Todo_AdHocReportSummary, params);
  await expect.poll(() => hashHistory.current()).toBe("/not-found");
});

// The last column is the table whose rows are held back. No visit is open and procedure 99 does
// not exist, so both pages would lead away if they were still shown.
test.each<[string, ComponentType<any>, object, string]>([
  ["the visit in progress", Todo_CurrentReportSummary, {}, "openReports"],
  ["ad-hoc work", Todo_AdHocReportSummary, { procedure: "99", workflow: "6" }, "procedures"],
])("whoever leaves before %s is found to be gone stays where they are", async (_, Page, params, table) => {
  // The hold must begin before the page is rendered, or its read could finish before the person
  // leaves.
  const release = holdRows(table);
  const shown = await show(Page, params);
  await shown.unmount();
  hashHistory.replace("/search");
  await release();
  await DB_handle().table(table).count(); // comes after what the page reads
  // Gives a late redirect the time to happen; without the wait the check below would pass too
  // early.
  await settled();
  expect(hashHistory.current()).toBe("/search");
});

test("begun work is gone on with, or shared", async () => {
  // Sharing is switched on for this test alone and off again at its end.
  shareReports(true);
  await userProfiles().bulkPut([
    { userId: ann.id, name: "Ann Lee", profileCircleColor: "blue", isDeleted: false },
    { userId: 2, name: "Ben Okafor", profileCircleColor: "red", isDeleted: false },
  ]);
  // The report is written straight to storage, as if begun earlier. It is about unit 30, which the
  // page shows further down.
  const reportId = await Flow_saveReport(logger, 5, service, { subjectUnitId: 30 });
  await show(Todo_OpenFlowReportSummary, { reportId });
  await button("Add People").click();
  await page.getByRole("textbox", { name: "Search and add" }).fill("Ben");
  await page.getByRole("checkbox", { name: "Ben Okafor" }).click();
  await page.getByText("Invite 1 person").click();
  // The invitation is stored in the report itself, by user id: Ben is 2.
  await expect.poll(started).toMatchObject([{ collaborators: { invited: [2] } }]);

  await button("Resume task").click();
  expect(hashHistory.current()).toBe(`/flow/execute/${reportId}?sectionId=service`);
  // The subject tile is named after the unit. Its address carries procedure and workflow, and the
  // way back leads to the report's own page.
  await button(/bilge pump/i).click();
  expect(hashHistory.current()).toBe("/unit/content/30?procedure=5&workflow=6");
  Rout_consumeBackAction(() => {});
  expect(hashHistory.current()).toBe(`/todo/open-flow/${reportId}`);
  shareReports(false);
});

/**
 * The visit is kept in the open-report store, not among the flow reports, which is why the table
 * below needs two ways to begin and two ways to look.
 */
const beginVisit = () =>
  Rpts_openReportWrite({
    clientId: "visit",
    workflow: { id: 9, name: "Service visit", type: "task", activities: [] },
    teams: [team(7)],
  } as any);

// isKept differs by kind: a thrown-away flow report stays in its table with another status than
// "open", whereas a visit is removed altogether.
test.each<[string, ComponentType<any>, begin: () => Promise<unknown>, isKept: () => Promise<unknown>]>([
  [
    "Morning round",
    Todo_OpenFlowReportSummary,
    () => Flow_saveReport(logger, 5, round),
    async () => (await started())[0]!.status === "open",
  ],
  ["Service visit", Todo_CurrentReportSummary, beginVisit, async () => !!(await Rpts_openReportRead())],
])("%s in progress is thrown away only when the person is sure", async (name, Page, begin, isKept) => {
  const reportId = await begin();
  await show(Page, { reportId });
  await expect.element(page.getByRole("heading", { name })).toBeVisible();
  await expect.element(button("Resume task")).toBeVisible();
  await button("Options").click();
  await button("Cancel").click();
  // Declining the question must leave the work as it was; the same steps are then repeated with
  // the other answer.
  await answer("Cancel").click();
  expect(await isKept()).toBe(true);

  await button("Options").click();
  await button("Cancel").click();
  await answer("Yes, delete").click();
  await expect.poll(() => hashHistory.current()).toBe("/todo");
  expect(await isKept()).toBe(false);

  hashHistory.replace("/"); // as the phone's Back does
  // Whoever goes back to work that has been thrown away must not see it again, but be led to the
  // to-do.
  await show(Page, { reportId });
  await expect.poll(() => hashHistory.current()).toBe("/todo");
});

test("whoever leaves while work is being cancelled stays where they are", async () => {
  const reportId = await Flow_saveReport(logger, 5, round);
  const shown = await show(Todo_OpenFlowReportSummary, { reportId });
  await expect.element(button("Resume task")).toBeVisible();
  await button("Options").click();
  await button("Cancel").click();
  // The hold starts after the dialog is open, so it catches the cancelling and not the page's
  // first read.
  const release = holdRows("flowReports");
  await answer("Yes, delete").click();
  await shown.unmount();
  hashHistory.replace("/search");
  await release();
  // The cancelling is carried through although the page is gone. What must not follow is the move
  // to the to-do, which the last line checks after a pause.
  await expect.poll(started).toMatchObject([{ status: "cancelled" }]);
  await settled();
  expect(hashHistory.current()).toBe("/search");
});
