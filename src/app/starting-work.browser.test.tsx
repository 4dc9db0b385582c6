/*
 * Runs the app's routes in a browser and begins work in each of the listed ways, checking where
 * the person ends up. One set-up fills the databases for all tests; before each test the dialog,
 * the current visit and the begun reports are removed. `start` holds a table read just before the
 * last tap, so that a test can act while the start is under way. One test then lets it go on and
 * expects the new address; the other moves elsewhere first and expects to stay there.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { receiveLists } from "../../test/received-lists.ts";
import { settled } from "../../test/settled.ts";
import { acme, ann, setSignIn } from "../../test/signed-in-device.ts";
import { RootContext } from "../app-core/base-component.tsx";
import { UI_closeDialog, UI_DialogHost, UI_openDialog } from "../app-core/ui/dialog.tsx";
import { QuietClientLogger } from "../base/log/logger.ts";
import { dataSubscribe, dataUnsubscribe } from "../base/store/data-store.ts";
import { DS_getData } from "../base/store/get-data.ts";
import { testBus } from "../base/test-bus.ts";
import { Flow_saveReport } from "../domain/reports/create-report.ts";
import { holdRows, openDeviceWithRound, round } from "../domain/reports/test-reports.ts";
import { Acti_cancelCurrentActivity, Acti_initialise } from "../domain/visits/visit.ts";
import { section, step } from "../engine/test-flow.ts";
import { hashHistory } from "../router/history.ts";
import { Rout_flowExecutionPath } from "../router/routes/flow.ts";
import { Shared_registerElements } from "../shared/register.ts";
import {
  IDB_calendarEventsWrite,
  IDB_campaignsWrite,
  IDB_locationsWrite,
  IDB_workflowsWrite,
} from "../storage/legacy-db/repositories.ts";
import { DB_lookup } from "../storage/main-db/lookup.ts";
import {
  flowActionReports,
  flowAnswers,
  flowReports,
  openReports,
  procedures,
  reportStatus,
  scheduledInstances,
  units,
} from "../storage/main-db/main-db.ts";
import { Rout_buildRoutes } from "./router.tsx";

const logger = new QuietClientLogger();
const bus = testBus();
// The bus rejects a task whose type has no handler, so these two types get one that does nothing.
for (const task of ["todo_sync", "sync"]) bus.registerHandler(task, async () => {});
const context: any = {
  ...{ data: DS_getData(), dataSubscribe, dataUnsubscribe },
  operations: { getBus: () => bus },
};

const check = { id: 30, name: "Check", type: "task" as const, activities: [], adHoc: true };
/**
 * The unit type matches unit 31 in the set-up, which is of type 2.
 */
const flow = {
  ...section("service", [step("only", [])]),
  subjectType: { type: "SubjectTypeUnit", unitType: 2 },
};
const service = { ...round, id: 6, name: "Pump service", flow } as typeof round;
const shop: any = { id: 12, locationId: 12, name: "Shop" };

beforeAll(async () => {
  Shared_registerElements();
  await openDeviceWithRound();
  const user: any = { ...ann, office: 9, privs: { app: ["planner"] } };
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user });
  await Acti_initialise(undefined);
  const workflows = [{ ...round, adHoc: true }, service, check];
  await IDB_workflowsWrite(logger, workflows);
  await reportStatus().put({ id: 3, workflowId: 6, name: "New", isActive: true, isDefault: true });
  // The wide dates keep the campaign running on whatever day the tests run; its focus list 1
  // contains location 12.
  const always = { startDate: "2000-01-01", endDate: "2100-01-01", focusLists: [1] };
  const harbour: any = { id: 5, name: "Harbour", activityTemplates: [4, 6, 30], ...always };
  await IDB_campaignsWrite([harbour]);
  await procedures().put({ id: 5, name: "Harbour", isAssigned: true } as any);
  await units().put({ id: 31, type: 2, name: "Pump", data: {}, parents: [], children: [] } as any);
  await IDB_locationsWrite([shop]);
  const now = new Date();
  const today = { id: "today", location: 12, template: 30, campaign: 5, startDate: now, endDate: now };
  await IDB_calendarEventsWrite([today]);
  receiveLists({
    calendarEvents: [{ ...today, complete: false }],
    activities: [check],
    campaigns: [harbour],
    focusLists: [{ id: 1, locations: [{ id: 12, reports: [] }] }] as any,
  });
  await DB_lookup("unitContentPageTab").set("tasks");
  const due = {
    oncePer: "onlyOnce",
    procedure: 5,
    subjectUnitId: -1,
    teams: [],
    users: [1],
    description: "",
  };
  const rows = { oil: -1, round: 4, check: 30 };
  for (const [id, workflow] of Object.entries(rows)) {
    await scheduledInstances().put({ ...due, id, workflow, startDate: 0, dueDate: Date.now() + 1e9 } as any);
  }
});

beforeEach(async () => {
  UI_closeDialog();
  await Acti_cancelCurrentActivity();
  await Promise.all([flowReports(), flowActionReports(), flowAnswers()].map((table) => table.clear()));
});

/** The begun work that people find again: in the to-do list, or in the report within which they have begun it. */
async function countBegun(): Promise<number> {
  // A report inside another has a parentClientId and is left out of the first count, because the
  // answer of type "reports" stands for it. Counting both could make one start add two, and the
  // wait for exactly one more would fail.
  const counts = await Promise.all([
    flowReports()
      .filter(({ parentClientId }) => !parentClientId)
      .count(),
    flowActionReports().count(),
    openReports().count(),
    flowAnswers()
      .filter(({ type }) => type === "reports")
      .count(),
  ]);
  return counts.reduce((sum, count) => sum + count);
}

type Way = [
  name: string,
  from: string | (() => Promise<string>),
  taps: string[],
  /** The table at which the start is held. */
  read: string,
  leadsTo: RegExp,
];

const report = /^\/flow\/execute\//;
const actionReport = /^\/flow\/action\/execute\//;
const visit = /^\/activity\/12\/selectAction$/;
/**
 * A function, not a ready address, since the parent report must be saved after the tables are
 * cleared for each test.
 */
const parentReport = async () => Rout_flowExecutionPath(await Flow_saveReport(logger, 5, round));

const ways: Way[] = [
  ["with the plus button", "/search", ["Start a workflow", "Morning round"], "procedures", report],
  ["outside a schedule", "/todo/adhoc/5/4", ["Start"], "procedures", report],
  ["on a unit", "/unit/content/31", ["START"], "procedures", report],
  ["within a report", parentReport, ["Repairs"], "procedures", report],
  ["that is due", "/todo/round", ["Start task"], "scheduledInstances", report],
  ["for an action", "/action/round", ["Complete Task"], "scheduledInstances", report],
  ["for an action without a workflow", "/action/oil", ["Complete Task"], "scheduledInstances", actionReport],
  ["on a visit that is due", "/todo/check", ["Start task"], "scheduledInstances", visit],
  ["on a visit planned for today", "/location/12/timeline", ["Start", "Today - Check"], "openReports", visit],
];

/** Gives the address where the last tap was made, and the function that lets the start go on and waits for it. */
async function start([, from, taps, read]: Way) {
  const address = typeof from === "string" ? from : await from();
  hashHistory.push(address);
  await render(
    <RootContext value={context}>
      {Rout_buildRoutes()}
      <UI_DialogHost />
    </RootContext>,
  );
  // Reversing puts the last tap first: "Start a workflow", "Morning round" gives "Morning round"
  // as `last` and leaves the other in `first`. Exact names keep "Start" from also finding "Start
  // task".
  const [last, ...first] = taps.map((name) => page.getByRole("button", { name, exact: true })).reverse();
  for (const button of first) await button.click();
  await expect.element(last!).toBeVisible();
  // Counted after a parent report has been saved and before the last tap, so that the difference
  // is the newly begun work alone.
  const before = await countBegun();
  // Held only now, so that the earlier page and taps can still read the table.
  const release = holdRows(read);
  await last!.click();
  // The count rising by one shows that the work was stored; where the person is by then is left to
  // the tests.
  const goOn = async () => {
    await release();
    await expect.poll(countBegun).toBe(before + 1);
  };
  return { address, goOn };
}

test.each(ways)("whoever begins work %s is led to it", async (...way) => {
  const { address, goOn } = await start(way);
  await goOn();
  // A parent report's address already matches the report pattern, so the pattern alone would pass
  // before anything new had opened.
  await expect.poll(hashHistory.current).not.toBe(address);
  await expect.poll(hashHistory.current).toMatch(way[4]);
});

test.each(ways)(
  "whoever begins work %s, and writes elsewhere before it opens, stays there",
  async (...way) => {
    const { goOn } = await start(way);
    // The start is still held at its read here, so the person leaves before the work can open.
    hashHistory.push("/post/text/new");
    UI_openDialog({ key: "comment" }, <textarea />);
    await goOn();
    // The work is stored by now, but a change of address might still follow, and checking at once
    // could miss it.
    await settled();
    expect(hashHistory.current()).toBe("/post/text/new");
    expect(DS_getData().dialog.props.key).toBe("comment");
  },
);
