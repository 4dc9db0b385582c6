/*
 * Starts visits in a real browser and checks what is stored, what other stores hear and where the
 * person ends up. Most of it concerns starts that do not go through: a shared helper tries one
 * from the location's page and checks that no report, open visit or answers remain. Rows of a
 * table can be refused or held back to make a start fail, or pause, at a chosen point. The
 * database is opened once, so visits and answers are cleared before each test.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { settled } from "../../../test/settled.ts";
import { UI_closeDialog } from "../../app-core/ui/dialog.tsx";
import { AppDispatcher } from "../../base/dispatcher.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { hashHistory } from "../../router/history.ts";
import { Rout_back, Rout_push } from "../../router/navigate.ts";
import {
  IDB_activityOverwritesReadAll,
  IDB_activityOverwriteWrite,
  IDB_calendarEventRead,
  IDB_workflowsWrite,
} from "../../storage/legacy-db/repositories.ts";
import { selectReportEventId, store } from "../../storage/legacy-state/state-store.ts";
import { flowAnswers } from "../../storage/main-db/main-db.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import { ReportUpdateBus } from "../reports/report-updates.ts";
import { holdRows, refuseRows, round } from "../reports/test-reports.ts";
import { Acti_startActivity } from "./start-visit.ts";
import { offerCampaigns, openDeviceWithShop, planVisit, shop, startVisit } from "./test-visit.ts";
import { Acti_cancelCurrentActivity } from "./visit.ts";
import { ActivityStore, hasOpenVisit } from "./visit-store.ts";

beforeAll(openDeviceWithShop);
beforeEach(async () => {
  // One campaign is the normal case, in which a visit starts without asking. Tests that need none
  // or several offer them anew.
  offerCampaigns(7);
  await Acti_cancelCurrentActivity();
  await flowAnswers().clear();
});

/** Actions that other stores will hear, and one that can be made to fail. */
const heard: [string, unknown][] = [];
/**
 * Set by a test to the kind of action at which the listener below throws.
 */
let failing = "";
AppDispatcher.register(({ actionType, data }) => {
  // Recorded before the throw, so the action that fails is in the list too.
  heard.push([actionType, data]);
  if (actionType === failing) throw new Error("no memory left");
});

/**
 * Given in the wrong order on purpose: the visit has to sort them by position. Step 101 depends on
 * 999, which the workflow does not have, and that must not lock it; 102 has to wait for 101.
 */
const steps = [
  { id: 102, position: 2, dependencies: [101] },
  { id: 101, position: 1, dependencies: [999] },
];

test("a visit starts with its first step, for the one campaign there is", async () => {
  // Would lock step 101, but belongs to location 3 and not to the visit that starts. The test
  // expects the step to be open and this row to be gone.
  await IDB_activityOverwriteWrite({
    origin: { type: "location", data: 3 },
    activity: 101,
    field: "blocked",
    value: true,
  });
  await startVisit(steps);

  expect(location.hash).toBe("#/activity/12/selectAction");
  const open = { checked: false, completed: false };
  const expected = [
    { id: 101, blocked: false, selected: true, ...open },
    { id: 102, blocked: true, selected: false, ...open },
  ];
  const visit = await Rpts_openReportRead();
  expect(visit).toMatchObject({
    location: shop,
    calendarEvent: { id: "e1", campaign: 7 },
    workflow: { id: 30, activities: expected },
    exhaustiveAnswers: {},
    teams: null,
    showOverdue: false,
  });
  expect(ActivityStore.get().activity?.activities).toMatchObject(expected);
  expect(ActivityStore.get().actionTypes.map(({ id }) => id)).toEqual([101, 102]);
  expect(selectReportEventId(store.getState())).toBe("e1");
  // It is still to be added on the server.
  expect(await IDB_calendarEventRead("e1")).toMatchObject({ campaign: 7, meta: { new: true } });
  expect(await IDB_activityOverwritesReadAll()).toEqual([]); // what an ended app has left of another visit
});

test("the flows of a visit start with their answers, for the units that there are", async () => {
  await startVisit([{ id: 101, type: "flow", flow: round.flow }]);
  const visit = await Rpts_openReportRead();
  expect(visit?.flowUnitIds).toEqual({ machine: [] });
  const answers = await flowAnswers().where({ report: visit!.clientId }).toArray();
  expect(answers.map(({ element }) => element).sort()).toEqual(["day", "machine"]);
});

/** Starts from the page of the location, to which a start that fails leads back. */
async function tryToStart(eventId = "e1") {
  Rout_push("/location/12");
  // Empties the list in place, so that a test sees the actions of this start alone.
  heard.length = 0;
  const ended = Acti_startActivity(new QuietClientLogger(), shop, eventId);
  // Turns a failure into its message, so that the checks below run for starts that throw as well
  // as for those that end quietly, which give undefined.
  const failure = await ended.then(
    () => undefined,
    (error: Error) => error.message,
  );
  await expect.poll(() => location.hash).toBe("#/location/12");
  expect(await Rpts_openReportRead()).toBeUndefined();
  expect(hasOpenVisit()).toBe(false);
  expect(await flowAnswers().count()).toBe(0);
  return failure;
}

test("a visit for which several campaigns run waits for the person's choice", async () => {
  offerCampaigns(7, 8);
  await planVisit(steps);
  expect(await tryToStart()).toBeUndefined();
  // The list is compared whole and in order: the dialog gets its events, campaigns and type before
  // it is opened, and nothing else may be sent.
  expect(heard).toMatchObject([
    ["SET_DIALOG_EVENTS", [{ id: "e1" }]],
    ["SET_DIALOG_CAMPAIGNS", [{ id: 7 }, { id: 8 }]],
    ["SET_DIALOG_TYPE", "campaign"],
    ["SET_REPORT_EVENT", "e1"],
    ["SET_DIALOG_OPEN", true],
  ]);
});

// Each case takes one thing away from a visit that could start. A title of undefined means that no
// dialog with a title is shown.
test.each<[string, () => unknown, eventId: string, title: string | undefined]>([
  ["event", () => {}, "gone", undefined],
  ["campaign", () => offerCampaigns(), "e1", "Warning"],
  ["workflow", () => planVisit(steps, { campaign: 8, template: 31 }), "e1", "Something Went Wrong"],
  ["step to visit for", () => planVisit(steps, { campaign: 8, template: 4 }), "e1", undefined],
])("nothing starts without a %s", async (_, prepare, eventId, title) => {
  await planVisit(steps);
  await IDB_workflowsWrite(new QuietClientLogger(), [round]);
  await prepare();
  // Otherwise the title of the dialog from the case before could still be there and be taken for
  // this one.
  UI_closeDialog();
  expect(await tryToStart(eventId)).toBeUndefined();
  expect(DS_getData().dialog.props.title).toBe(title);
});

test("a start that fails leaves nothing behind, however late", async () => {
  await planVisit([{ id: 101, type: "flow", flow: round.flow }]);
  // The first failure comes while the answers of the flows are written. The second, further down,
  // comes from a listener once they can be written again, so there is more to clear away.
  const acceptAnswers = refuseRows("flowAnswers");
  expect(await tryToStart()).toMatch("no room");
  acceptAnswers();
  failing = "SET_STORE";
  expect(await tryToStart()).toBe("no memory left");
  // The listener stays registered for the whole file and would go on failing in later tests.
  failing = "";
});

test.each([
  ["starts", true],
  ["fails", false],
])("whoever goes back before a visit %s stays there", async (_, isStarted) => {
  await planVisit([{ id: 101, type: "flow", flow: round.flow }]);
  onTestFinished(hashHistory.listen(() => {}));
  // A page below the location's, so that a start which wrongly goes back once more would show up
  // as the planner.
  Rout_push("/planner");
  Rout_push("/location/12");
  if (!isStarted) onTestFinished(refuseRows("flowAnswers"));
  const heard = vi.fn();
  ReportUpdateBus.subscribe(heard);
  onTestFinished(() => ReportUpdateBus.unsubscribe(heard, simpleError));
  // Keeps the start waiting at its answers, so that the person goes back while it is under way.
  const release = holdRows("flowAnswers");
  // The failing case rejects, which is expected here and must not count as an unhandled error.
  const ended = Acti_startActivity(new QuietClientLogger(), shop, "e1").catch(() => {});
  expect(location.hash).toBe("#/loading");
  Rout_back();
  await expect.poll(() => location.hash).toBe("#/location/12");
  await release();
  await ended;
  // Gives a late change of page the time to happen; without this, the next check could pass too
  // early.
  await settled();
  expect(location.hash).toBe("#/location/12");
  // Going back does not call off the start: the visit is open although its page was not shown.
  expect(hasOpenVisit()).toBe(isStarted);
  expect(heard).toHaveBeenCalledTimes(isStarted ? 1 : 0); // the to-do list, which may be on show
});
