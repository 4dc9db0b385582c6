/*
 * Runs the whole to-do page on a device database, with a bus whose sync ends when a test says so.
 * Rows come from storage and DS_setData tells the page that a sync has brought news, so a test can
 * place a change before, during or after a read. Instances, done reports, flow reports and the
 * stored tab are reset before each test; the user, with teams 7 and 8, is set up once.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { settled } from "../../../test/settled.ts";
import { RootContext } from "../../app-core/base-component.tsx";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { DS_setData, dataSubscribe, dataUnsubscribe } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { testBus } from "../../base/test-bus.ts";
import { Flow_saveReport } from "../../domain/reports/create-report.ts";
import { Todo_saveDoneReport } from "../../domain/reports/done-reports.ts";
import { Flow_publishOpenStateChange } from "../../domain/reports/report-updates.ts";
import { holdRows, openDeviceWithRound, round } from "../../domain/reports/test-reports.ts";
import { Todo_fetchTodoBuckets } from "../../domain/todo/buckets.ts";
import { hashHistory } from "../../router/history.ts";
import { Shared_registerElements } from "../../shared/register.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import {
  doneReports,
  flowReports,
  scheduledInstances,
  units,
  userProfiles,
} from "../../storage/main-db/main-db.ts";
import { Rpts_openReportDelete, Rpts_openReportWrite } from "../../storage/main-db/open-report.ts";
import type { ScheduledInstance } from "../../storage/rows/scheduled-instance.ts";
import { Todo_ToDoPage } from "./todo-page.tsx";

const logger = new QuietClientLogger();
const day = 24 * 3_600_000;
const bus = testBus();
/**
 * Replaced by the resolve function of each sync that the page asks for. Until a test calls it the
 * sync stays pending, and most tests leave it so.
 */
let endSync = () => {};
bus.registerHandler(
  "todo_sync",
  () =>
    new Promise<void>((resolve) => {
      endSync = resolve;
    }),
);

beforeAll(async () => {
  Shared_registerElements();
  vi.spyOn(console, "error").mockImplementation(() => {});
  await openDeviceWithRound();
  // The signed-in user is spread into a new object, so the teams are added and the rest is kept.
  // Rows of work per team depend on these two.
  const { user } = DS_getData();
  const teams = [7, 8].map((id) => ({ id, name: `Team ${id}` }));
  DS_setData("UserFetched", () => ({ user: { ...user!, teams } }));
  await userProfiles().put({ userId: user!.id, name: user!.name } as any);
});

beforeEach(async () => {
  hashHistory.replace("/todo");
  await Promise.all([scheduledInstances().clear(), doneReports().clear(), flowReports().clear()]);
  // The page stores its tab, so a test that ends on "Done" would otherwise decide where the next
  // one begins.
  await DB_lookup("todoPageTab").set("todo");
});

/**
 * The id also sets the order: "1" is due in one day and "2" in two, so "Work 1" stands above "Work
 * 2". The description serves as the row's title.
 */
const due = (id: string, own: Partial<ScheduledInstance> = {}) =>
  scheduledInstances().put({
    ...{ id, schedule: Number(id), workflow: round.id, procedure: 5, subjectUnitId: -1 },
    ...{ startDate: Date.now() - day, dueDate: Date.now() + Number(id) * day, showOverdue: true },
    ...{ oncePer: "onlyOnce", description: `Work ${id}`, teams: [], users: [], isDeleted: false },
    ...{ origin: null, createdBy: 2, ...own },
  });

/**
 * The page gets the real data store but a bus of the test's own, so no sync reaches a server.
 */
const showPage = () =>
  render(
    <RootContext
      value={{
        ...{ data: DS_getData(), dataSubscribe, dataUnsubscribe },
        operations: { getBus: () => bus } as any,
      }}
    >
      <Todo_ToDoPage />
    </RootContext>,
  );

/**
 * Reads a row's title, or the text of the error card where the row could not be drawn, so one list
 * shows both and their order.
 */
const titles = () =>
  page
    .getByRole("listitem")
    .elements()
    .map((row) => row.querySelector(".Todo_ItemTitle, [role=alert] p")?.textContent);
const card = "Oh no! We're sorry but something went wrong.";

test("the device's rows show while the sync goes on, and new ones when it ends", async () => {
  await due("2");
  await showPage();
  await expect.poll(titles).toEqual(["Work 2"]);
  await due("1");
  // The row is already in storage; this tells the page to read again. It is sent before the sync
  // ends, as a sync reports its news first.
  DS_setData("TodoSynced", () => ({ todoSyncTime: 1 }));
  endSync();
  await expect.poll(titles).toEqual(["Work 1", "Work 2"]);
});

// Two occasions on which the page looks again by itself: its interval, driven by the fake clock,
// and the document's visibilitychange event.
test.each([
  ["a minute later", () => vi.advanceTimersByTime(60_000)],
  ["when the app wakes", () => document.dispatchEvent(new Event("visibilitychange"))],
])("work whose time has come can be opened without a sync: %s", async (_, pass) => {
  // Only setInterval is faked, so a minute can pass at once while the database and its promises go
  // on.
  vi.useFakeTimers({ toFake: ["setInterval"] });
  onTestFinished(() => void vi.useRealTimers());
  await due("1", { startDate: Date.now() + day });
  await showPage();
  await expect.poll(titles).toEqual(["Work 1"]);
  const row = page.getByRole("button", { name: "Work 1" });
  await expect.element(row).not.toBeInTheDocument();
  // Replaces the row with one that began yesterday. Date is not faked, so the passing of time is
  // played by moving the start.
  await due("1");
  pass();
  await expect.element(row).toBeVisible();
});

// New rows would push "Work 2" down under the finger. The page has to hold them back between
// pointerdown and click, and show them afterwards.
test("a tap that began before new rows came opens the row that it was aimed at", async () => {
  await due("2");
  await showPage();
  const row = page.getByRole("button", { name: "Work 2" });
  await expect.element(row).toBeVisible();
  const press = (type: string) => row.element().dispatchEvent(new PointerEvent(type, { bubbles: true }));
  press("pointerdown");
  await due("1");
  // The spy proves that the page has begun its read. Without it the unchanged list below could
  // merely mean that no news had arrived.
  const read = vi.spyOn(scheduledInstances(), "orderBy");
  DS_setData("TodoSynced", () => ({ todoSyncTime: 3 }));
  await expect.poll(() => read).toHaveBeenCalled();
  await Todo_fetchTodoBuckets(logger); // reads after the page has
  await settled();
  // "Work 1" has been read by now but is held back because the press goes on.
  expect(titles()).toEqual(["Work 2"]);
  press("pointerup");
  press("click");
  expect(hashHistory.current()).toBe("/todo/2");
  await expect.poll(titles).toEqual(["Work 1", "Work 2"]);
});

test("a team's own share opens for that team, until the team has done it", async () => {
  // The user is in teams 7 and 8, so the share of team 9 gives no row and two remain of three.
  const teams = [7, 8, 9].map((id) => ({ id, name: `Team ${id}` }));
  await due("5", { oncePer: "oncePerTeam", teams });
  await showPage();
  await expect.poll(titles).toEqual(["Work 5", "Work 5"]);
  await doneReports().put({ clientId: "done", scheduledInstance: "5", teamDoneFor: 7, author: 1 } as any);
  DS_setData("TodoSynced", () => ({ todoSyncTime: 2 }));
  // Team 7's share is done, so the row left is the one for team 8, as its address shows.
  await expect.poll(titles).toEqual(["Work 5"]);
  await page.getByRole("button", { name: "Work 5" }).click();
  expect(hashHistory.current()).toBe("/todo/5?teamId=8");
});

// Two rows must fail: the visit without a workflow and work "1", which has neither workflow nor
// description. Work "3" waits for workflow 99, which is not on the device, and gets no row at all.
test("begun work comes first, and a row that cannot be drawn hides no other", async () => {
  await due("1", { description: "", workflow: -1 });
  await due("2");
  await due("3", { workflow: 99 });
  await due("4", { startDate: Date.now() + day });
  const open = await Flow_saveReport(logger, 5, round);
  await Rpts_openReportWrite({ clientId: "visit without a workflow" } as any);
  await showPage();
  // The begun visit and report stand first, then what can be started, then "Work 4", which starts
  // tomorrow. The tab's count ends in 4 for these five rows, which fits leaving out the one that
  // cannot be started yet.
  await expect.poll(titles).toEqual([card, "Morning round", card, "Work 2", "Work 4"]);
  await expect.element(page.getByRole("tab", { name: "To Do" })).toHaveTextContent(/4$/);

  await flowReports().clear();
  // Clearing the table tells the page nothing; the published change does.
  Flow_publishOpenStateChange(open, "completed");
  await expect.poll(titles).toEqual([card, card, "Work 2", "Work 4"]);
  // The open visit is not among what is reset before each test, so it is removed here.
  await Rpts_openReportDelete();
});

test("finished work has a tab of its own, which the next visit begins with", async () => {
  const finished = { startDate: new Date(), endDate: new Date(), procedure: null };
  // This workflow is not on the device, so the row must get its title from what was saved with the
  // report.
  const unknown = { id: 99, name: "Gone" } as any;
  const scheduledInstance = {
    id: "9",
    dueDate: new Date(),
    showOverdue: false,
    description: "Sweep the jetty",
  };
  // Saved before the page is shown, yet the to-do tab comes first and is empty, because finished
  // work belongs to the other tab.
  await Todo_saveDoneReport(logger, {
    ...{ ...finished, reportClientId: "a", workflow: unknown, scheduledInstance },
  } as any);
  await showPage();
  await expect.element(page.getByText("Nothing to do yet!")).toBeVisible();
  await page.getByRole("tab", { name: "Done" }).click();
  await expect.poll(titles).toEqual(["Sweep the jetty"]);
  await expect.element(page.getByText(/^Today at /)).toBeVisible();
  // The tab is stored for the next visit, while the home page remains the to-do as a whole.
  expect(await DB_lookup("todoPageTab").get()).toBe("done");
  expect(await DB_lookup("homePage").get()).toBe("todo");
});

test("who comes back sees the last lists while they are read again, unless something has changed", async () => {
  const rows = () => page.getByText(/^Work \d/).elements().length;
  await due("1");
  const first = await showPage();
  await expect.poll(rows).toBe(1);
  await first.unmount();

  // With the rows held back the second visit cannot finish its own read, so what it shows can only
  // be the lists of the first.
  const release = holdRows("scheduledInstances");
  const second = await showPage();
  await expect.poll(rows).toBe(1);
  await second.unmount();
  await release();

  // The table is emptied while no page is mounted. The remembered lists must not outlast the next
  // read, so no row is left once things have settled.
  await scheduledInstances().clear();
  await showPage();
  await settled();
  expect(rows()).toBe(0);
});

test("whoever changes the tab while the last one is still being read stays there", async () => {
  const first = await showPage();
  await expect.element(page.getByText("Nothing to do yet!")).toBeVisible();
  await first.unmount();
  const release = holdRows("lookup");
  await showPage();
  const done = page.getByRole("tab", { name: "Done" });
  await done.click();
  await release();
  await DB_lookup("todoPageTab").get(); // comes after what the page reads
  // The page may react a little after its read is over; the check waits for that too.
  await settled();
  await expect.element(done).toHaveAttribute("aria-selected", "true");
});

test("rows name the unit that their work is about", async () => {
  const unit = { kind: "KnownUnit" as const, type: 7, data: {}, parents: [], children: [], isDeleted: false };
  await units().bulkPut([1, 2].map((id) => ({ ...unit, id, name: `Crane ${id}` })));
  // Work 1 is about unit 1 and work 2 about unit 2, so a mixed-up or shared lookup would show in
  // the names.
  await Promise.all(["1", "2"].map((id) => due(id, { subjectUnitId: Number(id) })));
  await showPage();
  const lines = () =>
    [...document.querySelectorAll(".Todo_ItemSubtitle")].map(({ textContent }) => textContent);
  // The order and other subtitles do not matter here. Polling allows for names that come after the
  // rows.
  await expect.poll(lines).toEqual(expect.arrayContaining(["Subject: Crane 1", "Subject: Crane 2"]));
});
