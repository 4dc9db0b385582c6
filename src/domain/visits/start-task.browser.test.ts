/*
 * Runs steps of a visit in a real browser, against the device's database, the in-memory store and
 * the address bar. A visit is begun with the steps a test needs, and the first one is then started
 * as a tap would do it. The tests look at the page that opens, at what was stored, and at what
 * happens when the person, another step or another tab changes something in between. All of them
 * share the location, units, forms and flows written once at the beginning.
 */
import { beforeAll, expect, test } from "vitest";
import { testBus } from "../../base/test-bus.ts";
import { hashHistory } from "../../router/history.ts";
import {
  IDB_formsWrite,
  IDB_locationsWrite,
  IDB_processFlowsWrite,
  IDB_taskReportsReadAll,
  IDB_unitListsWrite,
  IDB_unitsWrite,
} from "../../storage/legacy-db/repositories.ts";
import {
  Rpts_openReportDelete,
  Rpts_openReportRead,
  Rpts_openReportWrite,
} from "../../storage/main-db/open-report.ts";
import type { ActionType } from "../../storage/rows/workflow.ts";
import { form, question as formQuestion } from "./forms/test-forms.ts";
import { PF_currentTrail, ReportState } from "./report-state.ts";
import { Rpts_reportStatusLatest } from "./report-statuses.ts";
import { Acti_startTask } from "./start-task.ts";
import { Acti_changeStep, Acti_finishTask, Acti_reopenStep } from "./steps.ts";
import { saveTaskReportData } from "./task-reports.ts";
import { openDeviceWithShop, shop, startVisit } from "./test-visit.ts";
import { flowOf, question, toEnd, toQuestion, yes } from "./unit-report/test-report.ts";
import { ActivityStore, hasOpenVisit } from "./visit-store.ts";

/**
 * The first of these flows has no questions. The second sets the report status to 4 when its
 * question is answered with yes, and its other way leads back to the same question without a
 * status.
 */
const [empty, escalating] = [2, 3];
const filledIn = form(5, formQuestion(1, "text", { data: "Leaks" }));

beforeAll(async () => {
  await openDeviceWithShop();
  await IDB_locationsWrite([shop]);
  await IDB_unitsWrite([{ id: 11 }]);
  await IDB_unitListsWrite([{ id: 4, name: "Machines", locations: [shop.id], units: [{ id: 11 }] }]);
  await IDB_formsWrite([{ id: 5, type: "count", locations: [shop.id], questions: [] }]);
  await IDB_processFlowsWrite([
    flowOf(question(1, "yes-no", [toQuestion(2)]), question(2, "yes-no", [toEnd])),
    { id: empty, questions: [] },
    {
      id: escalating,
      questions: [
        question(1, "yes-no", [
          { ...toQuestion(1, { setStatus: 4 }), type: "equals", value: true },
          toQuestion(1),
        ]),
      ],
    },
  ]);
});

const step = 101;

async function start(own: Partial<ActionType>): Promise<boolean> {
  // The id comes after the spread, so the step under test is 101 whatever a test passes in.
  await startVisit([{ ...own, id: step }, { id: 102 }]);
  return startAgain();
}

/**
 * Reads the step anew at each call. A second start therefore passes on the tick that the first one
 * set, which is how a tick is taken back.
 */
const startAgain = () => Acti_startTask(ActivityStore.get().activity!.activities[0]!, testBus());
/**
 * Reads the row in the database and not the store in memory, so it shows what would outlast the
 * page.
 */
const stored = async () => (await Rpts_openReportRead())!;

// The 12 in the addresses is the location. A flow is addressed by the visit and the step instead.
// A kind that is not known opens nothing: the person stays at the list of steps, and the start
// still counts as having gone well.
test.each([
  ["note", {}, /^\/activity\/12\/addNote$/],
  ["report", {}, /^\/report\/selectProduct$/],
  ["simple-unit", { processFlow: 1, defaultAnswer: yes }, /^\/report\/simple-unit$/],
  ["process-flow", { processFlow: 1 }, /^\/report\/processFlow$/],
  ["unit-form", { formType: "count" }, /^\/activity\/12\/unitFormActivity$/],
  ["form", { formType: "count" }, /^\/activity\/12\/formActivity$/],
  ["flow", {}, /^\/activity\/flow\/[-\da-f]+\/101$/],
  ["of a later version", {}, /^\/activity\/12\/selectAction$/],
])("a step of the kind %s opens where it is done", async (type, options, address) => {
  expect(await start({ type, options })).toBe(true);
  expect(location.hash.slice(1)).toMatch(address);
  expect(ActivityStore.get().currentAction?.id).toBe(step);
});

test.each(["note", "report", "process-flow", "unit-form", "form", "flow"])(
  "whoever leaves before a step of the kind %s opens stays away",
  async (type) => {
    await startVisit([{ id: step, type, options: { processFlow: 1 } }]);
    // Not awaited, so that the person leaves while the step is still opening. The start notes the
    // page it was called from before it first waits, and the change of address after that has to
    // win over the page it would open.
    const started = startAgain();
    hashHistory.replace("/location");
    await started;
    expect(hashHistory.current()).toBe("/location");
  },
);

test("a visit is not sent when a step before its end opens again just after the tap", async () => {
  await startVisit([{ id: step }, { id: 102, type: "send", dependencies: [step] }]);
  await Acti_finishTask(step);
  // Taken while step 101 is done, so this copy is out of date once that step is opened again. The
  // start has to go by the lock in the store and not by the one in the copy it is given.
  const tapped = ActivityStore.get().activity!.activities[1]!;
  await Acti_reopenStep(step);
  expect(await Acti_startTask(tapped, testBus())).toBe(false);
  expect(hasOpenVisit()).toBe(true);
});

test("questions about the location go on at the last one, with what was answered", async () => {
  await start({ type: "process-flow", options: { processFlow: 1 } });
  // Question 1 was answered and leads to question 2, which is still open; the null stands for the
  // place where the person stopped.
  const processFlow = [
    { question: 1, answer: yes },
    { question: 2, answer: null },
  ];
  const result = { type: "location-issue", processFlow, reportedIssues: [], forms: [] } as const;
  // The constant above makes its lists readonly, so fresh ones are given for the type that is
  // saved.
  await saveTaskReportData(step, { ...result, reportedIssues: [], forms: [] });
  // With the state of the page emptied, the trail can come back from the saved result alone.
  ReportState.location.clear();
  await startAgain();
  expect(PF_currentTrail()).toEqual(processFlow);
});

test("the forms of units begin with the units of the location, and later as they were saved", async () => {
  await start({ type: "unit-form", options: { formType: "count" } });
  expect(ActivityStore.get().displayUnits).toMatchObject([{ unit: { id: 11 } }]);
  expect(ActivityStore.get().formTemplate).toMatchObject({ forms: [{ id: 5 }] });
  const displayForm = { forms: [], warning: false };
  await saveTaskReportData(step, { type: "unit-form", displayUnits: [], sections: [], displayForm });
  await startAgain();
  // An empty list that was saved counts as saved. It must not be filled again with unit 11 from
  // the location's list.
  expect(ActivityStore.get().displayUnits).toEqual([]);
  expect(ActivityStore.get().formTemplate).toEqual(displayForm);
});

// Without a question to answer, no task report is written. In flow 1 the tick answers question 1
// with yes and moves on to question 2, so the trail has two entries, the second one open.
test.each([
  ["without questions", {}, []],
  ["whose questions are none", { processFlow: empty }, []],
  [
    "that answers a question",
    { processFlow: 1 },
    [{ id: step, report: { processFlow: [{ answer: yes }, {}] } }],
  ],
])("a tick %s is kept, and the step is done a moment later", async (_, options, results) => {
  await start({ type: "simple", options });
  expect((await stored()).workflow.activities).toMatchObject([{ checked: true }, {}]);
  expect(ActivityStore.get().actionTypes[0]).toMatchObject({ checked: true });
  expect(Object.values((await stored()).exhaustiveAnswers!)).toMatchObject([{ value: yes }]);
  expect(await IDB_taskReportsReadAll()).toMatchObject(results);
  // The start returns before the step is marked as completed, so this has to be waited for.
  await expect.poll(async () => (await stored()).workflow.activities[0]!.completed).toBe(true);
});

test("a tick that is taken back takes its report status with it", async () => {
  await start({ type: "simple", options: { processFlow: escalating } });
  expect(await Rpts_reportStatusLatest([step])).toBe(4);
  // Waits for the late completion of the first tap, so that the second one meets a step that is
  // really done.
  await expect.poll(async () => (await stored()).workflow.activities[0]!.completed).toBe(true);
  await startAgain();
  expect((await stored()).workflow.activities[0]!.checked).toBe(false);
  expect(await Rpts_reportStatusLatest([step])).toBeNull();
});

test("a tab whose visit has ended in another one goes on with what is open, and does not finish that", async () => {
  await startVisit([{ id: step, type: "send" }]);
  // Changes the stored visit behind the back of this tab, whose store still holds the one begun
  // above.
  await Rpts_openReportWrite({ ...(await stored()), clientId: "begun elsewhere" });
  expect(await startAgain()).toBe(false);
  // The tap was meant for the old visit, so nothing is sent; the tab takes over the visit it finds
  // in storage. Once that is deleted too, the tab has no visit open.
  expect(await stored()).toMatchObject({ clientId: ActivityStore.get().visitId });
  await Rpts_openReportDelete();
  expect(await startAgain()).toBe(false);
  expect(hasOpenVisit()).toBe(false);
});

test("a step opens as another tab has left it", async () => {
  await startVisit([{ id: step, type: "form", options: { formType: "count" } }]);
  const steps = ActivityStore.get();
  await Acti_changeStep(step, { form: [filledIn] });
  // Puts back the state from before the change, so that the filled-in form is in storage alone and
  // the start has to fetch it.
  ActivityStore.change(steps); // this tab has not heard of it
  await startAgain();
  expect(ActivityStore.get().form!.forms).toEqual([filledIn]);
});
