/*
 * Drives the report page in a browser, with the domain code and the storage behind it, and follows
 * a form question from typing to what is saved, what the office reads and what is asked again. A
 * test opens a report about units or about the location, shows the page and works it through
 * labels and buttons. Unmounting the page with cleanup plays the part of leaving it. That starts
 * saving which cleanup does not wait for, so results are polled. Visit and report state begin anew
 * for each test, but form 5 is written once, so tests with other forms use other ids.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { settled } from "../../../../test/settled.ts";
import { SD_addLocalItem } from "../../../domain/smart-data/local-changes.ts";
import { saveCollectedAnswers } from "../../../domain/visits/forms/collected-answers.ts";
import { Form_isChanged } from "../../../domain/visits/forms/form-state.ts";
import { Form_savePhotoAnswer } from "../../../domain/visits/forms/photo-questions.ts";
import { form, question as formQuestion, sum } from "../../../domain/visits/forms/test-forms.ts";
import {
  PF_currentTrail,
  ReportState,
  Rpts_loadCaches,
  Rpts_resetState,
} from "../../../domain/visits/report-state.ts";
import { openDeviceWithShop, startVisit } from "../../../domain/visits/test-visit.ts";
import { Rpts_lookBack } from "../../../domain/visits/unit-report/look-back.ts";
import { Rpts_keepFormSoFar } from "../../../domain/visits/unit-report/save-form.ts";
import {
  flowOf,
  newUnitReport,
  openLocationReport,
  openUnitReport,
  question,
  select,
  toEnd,
  toQuestion,
} from "../../../domain/visits/unit-report/test-report.ts";
import { inTurn } from "../../../domain/visits/unit-report/turns.ts";
import { Rpts_startProcessFlow } from "../../../domain/visits/unit-report/units/start-process-flow.ts";
import { Acti_cancelCurrentActivity } from "../../../domain/visits/visit.ts";
import { ActivityStore } from "../../../domain/visits/visit-store.ts";
import { hashHistory } from "../../../router/history.ts";
import { Rout_followVisit } from "../../../router/visit-location.ts";
import {
  IDB_activityOverwritesReadAll,
  IDB_formsWrite,
  IDB_smartDatasReadAll,
  IDB_taskReportRead,
} from "../../../storage/legacy-db/repositories.ts";
import { Rpts_openReportRead } from "../../../storage/main-db/open-report.ts";
import type { Form } from "../../../storage/rows/form.ts";
import type { ProcessFlow, ProcessFlowAnswer } from "../../../storage/rows/process-flow.ts";
import type { UnitReport } from "../../../storage/rows/unit-report.ts";
import type { LocationIssueReport } from "../../../storage/rows/visit-results.ts";
import { ReportApp } from "../report-app.tsx";
import "../../../../test/styled-page.ts";

beforeAll(async () => {
  Rout_followVisit(() => ActivityStore.get().selectedStore?.id);
  await openDeviceWithShop();
  // Form 5, used by most tests: a required number, a calculation that doubles it, and a picture.
  // Typing 3 therefore makes the first two answers "3" and 6.
  const depth = formQuestion(1, "number", { mandatory: true });
  const twice = formQuestion(2, "calculation", { calcDefinition: sum("1*2c") });
  await IDB_formsWrite([form(5, depth, twice, formQuestion(3, "image"))]);
});
beforeEach(async () => {
  // The page goes first, because unmounting it can still save a form, and that must not happen in
  // the state of the next test.
  await cleanup();
  Rpts_resetState();
  await Acti_cancelCurrentActivity();
  await startVisit([
    { id: 7, type: "report" },
    { id: 9, type: "process-flow" },
  ]);
});

/**
 * The heading of the second question is how the tests see that the form was sent and the flow went
 * on.
 */
const asking = (formId: number) =>
  flowOf(
    question(1, "form", [toQuestion(2)], { label: "How deep is it?", options: { formId } }),
    question(2, "note", [toQuestion(2)], { label: "Anything else?" }),
  );

const pageAt = (pathname: string) => (
  <div style={{ position: "fixed", inset: 0 }}>
    <ReportApp route={{ pattern: pathname }} params={{}} location={{ pathname, query: {} }} />
  </div>
);

/**
 * The caches are loaded again with each call, after a test has written its own forms and before
 * the page asks for them.
 */
async function show() {
  await Rpts_loadCaches();
  return render(pageAt("/report/processFlow"));
}
const button = (name: string) => page.getByRole("button", { name, exact: true });
const isAsked = (label: string) => expect.element(page.getByRole("heading", { name: label })).toBeVisible();

/** Opens the report of step 7 about unit 11, or that of step 9. */
function openReport(stepId: number, flow: ProcessFlow) {
  if (stepId === 9) return openLocationReport(stepId, flow);
  openUnitReport(stepId, flow, newUnitReport([11]));
  select(11);
}

/** The form that answers the first question, as it is sent. */
async function savedAnswers(stepId: number) {
  const report = (await IDB_taskReportRead(stepId))?.report as UnitReport | LocationIssueReport | undefined;
  const forms = report?.type === "report" ? report.units[0]?.forms : report?.forms;
  return forms?.[0]?.[0]?.questions.map(({ data }) => data);
}

/**
 * The order is that of the stored entries, where a calculated value comes before the number it is
 * made from: 12 is read as [24, 12].
 */
const officeReads = async () =>
  Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!).map(({ value }) => value.value);

test("a form answers its question for each unit, once nothing is missing", async () => {
  openUnitReport(7, asking(5), newUnitReport([11, 12]));
  select(11, 12);
  await show();
  // Submitted while still empty, so that the required number has to hold the form back.
  await button("Submit").click();
  await isAsked("This field is mandatory");
  await page.getByLabelText("Q1").fill("2.5");
  await button("Submit").click();
  await isAsked("Anything else?");

  const [first] = PF_currentTrail();
  // The number stays the text that was typed, while the calculation is a number. The picture has
  // no answer, and {} matches it whatever else it holds.
  expect(first?.answer).toMatchObject({
    type: "form",
    value: [{ id: 5, questions: [{ data: "2.5" }, { data: 5 }, {}] }],
  });
  const answers = async () =>
    Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!).map(({ value, activityIds }) => [
      activityIds.unit.id,
      activityIds.form.question,
      value.value,
    ]);
  // Two answers for two units make four entries. The typed "2.5" has become a number here, and the
  // picture without an answer is missing.
  await expect.poll(answers).toEqual([
    [11, 2, 5],
    [12, 2, 5],
    [11, 1, 2.5],
    [12, 1, 2.5],
  ]);
});

test("a form that is left to look something up, and then sent, is there once for each unit", async () => {
  openUnitReport(7, asking(5), newUnitReport([11, 12]));
  select(11, 12);
  await show();
  await page.getByLabelText("Q1").fill("2.5");
  // Looking up a unit leaves the form without sending it, so at this point it has been kept but
  // not submitted.
  await button("Information").click();
  await expect.element(page.getByText("Select a unit for more information")).toBeVisible();
  await cleanup();
  await show();
  await expect.element(page.getByLabelText("Q1")).toHaveValue(2.5);
  await button("Submit").click();
  await isAsked("Anything else?");
  const saved = async () => (await IDB_taskReportRead(7))?.report as UnitReport;
  // Two steps for each unit are the form and the question after it. A form added once when kept
  // and again when sent would make three.
  await expect
    .poll(async () => (await saved()).units.map(({ processFlow }) => processFlow.length))
    .toEqual([2, 2]);
  expect((await saved()).units.map(({ forms }) => forms)).toMatchObject([[[{ id: 5 }]], [[{ id: 5 }]]]);
});

test("whoever goes elsewhere while the form is kept for a look at the unit stays there", async () => {
  openUnitReport(7, asking(5), newUnitReport([11]));
  select(11);
  ReportState.location.set({ id: 12 } as any);
  await show();
  await page.getByLabelText("Q1").fill("2.5");
  // Clicked directly on the element, with no waiting, so that the address changes in the next line
  // while the form is still being kept.
  (button("Information").element() as HTMLElement).click();
  hashHistory.replace("/location");
  await expect.poll(() => IDB_taskReportRead(7)).toBeDefined();
  // The report is stored by now. This gives a late change of address the time to happen before the
  // check that there was none.
  await settled();
  expect(hashHistory.current()).toBe("/location");
});

test("a number that is cleared leaves the answers of the visit", async () => {
  openLocationReport(9, asking(5));
  await show();
  await page.getByLabelText("Q1").fill("12");
  await expect.poll(officeReads).toEqual([24, 12]);
  // The calculated 24 has to go together with the 12, as it has nothing left to be calculated
  // from.
  await page.getByLabelText("Q1").clear();
  await expect.poll(officeReads).toEqual([]);
});

test("the way back from the camera leads to the same place in the form, with what was typed", async () => {
  // Twelve questions above the picture make the form long, so that a return to its top would not
  // show the picture's button.
  const before = Array.from({ length: 12 }, (_, index) => formQuestion(index + 1, "number"));
  await IDB_formsWrite([form(6, ...before, formQuestion(20, "image"))]);
  openLocationReport(9, asking(6));
  await show();
  // Exact, because the form also has Q10, Q11 and Q12, which a loose search for Q1 would find too.
  await page.getByLabelText("Q1", { exact: true }).fill("3");
  await button("Take a photo").click();
  // Without Submit on the page, the camera has taken the place of the form.
  await expect.element(button("Submit")).not.toBeInTheDocument();
  await button("Back").click();
  await expect.element(page.getByText("Take a photo")).toBeInViewport();
  await expect.element(page.getByLabelText("Q1", { exact: true })).toHaveValue(3);
  expect(Form_isChanged()).toBe(true); // nobody has left it
});

test("what was filled in outlives the phone's Back, also when the form was finished before", async () => {
  openUnitReport(7, flowOf(question(1, "form", [toEnd], { options: { formId: 5 } })), newUnitReport([11]));
  // Pairs the typed number with the units in the "finish" section, which tells a form that was
  // merely kept from one that was submitted.
  const saved = async () => {
    const report = (await IDB_taskReportRead(7))?.report as UnitReport | undefined;
    const [answered] = (report?.units[0]?.processFlow[0]?.answer?.value as Form[] | undefined) ?? [];
    return [
      answered?.questions[0]?.data,
      report?.sections.find(({ name }) => name === "finish")?.sectionProducts,
    ];
  };
  select(11);
  await show();
  await page.getByLabelText("Q1").fill("3");
  await cleanup();
  // Kept, but not finished: the number is there and the section is still empty.
  await expect.poll(saved).toEqual(["3", []]);
  await show();
  await button("Submit").click();
  await expect.poll(saved).toEqual(["3", ["unit 11"]]);

  await cleanup();
  // The flow ended with the form, so the unit is selected and its questions are begun again.
  select(11);
  await Rpts_startProcessFlow();
  await show();
  await page.getByLabelText("Q1").fill("4");
  await cleanup();
  // The new number is kept, and the unit remains in the finished section although nothing was
  // submitted this time.
  await expect.poll(saved).toEqual(["4", ["unit 11"]]);
});

test.each([
  ["the location", 9],
  ["units", 7],
])(
  "a form about %s is kept with its answers while somebody fills it in, and ticks steps only once",
  async (_, id) => {
    // Replaces the visit from beforeEach, since the flow needs a further step, 8, that it can
    // tick.
    await startVisit([{ id: 7, type: "report" }, { id: 8 }, { id: 9, type: "process-flow" }]);
    const ticking = toQuestion(2, { activity: { complete: [{ id: 8, value: true }] } });
    const flow = flowOf(question(1, "form", [ticking], { options: { formId: 5 } }), question(2, "note", []));
    openReport(id, flow);
    await show();
    // Waits until both the report and the office's answers hold the new number before it reads the
    // ticks. For 3 these are ["3", 6, undefined] and [6, 3].
    const keep = async (depth: number) => {
      await page.getByLabelText("Q1").fill(String(depth));
      await expect.poll(() => savedAnswers(id)).toEqual([String(depth), 2 * depth, undefined]);
      await expect.poll(officeReads).toEqual([2 * depth, depth]);
      return IDB_activityOverwritesReadAll();
    };
    const ticks = await keep(3);
    expect(ticks).toHaveLength(1);
    // Keeping the form a second time must give the very same single tick, not another one beside
    // it.
    expect(await keep(4)).toEqual(ticks);
  },
);

test("a letter in a submitted form takes nothing back until the form is left", async () => {
  openReport(9, asking(5));
  await show();
  await page.getByLabelText("Q1").fill("3");
  await button("Submit").click();
  await isAsked("Anything else?");
  // Back to the form, which is the first step of the trail, while the question after it stays in
  // the trail.
  await Rpts_lookBack(0);
  await page.getByLabelText("Q1").fill("4");
  // The changed form is saved here, yet both questions remain. Leaving the page is what cuts the
  // trail back to the form.
  await Rpts_keepFormSoFar(1);
  const asked = () => ReportState.location.get()!.processFlow.map((step) => step.question);
  expect(asked()).toEqual([1, 2]);
  await cleanup();
  await expect.poll(asked).toEqual([1]);
});

test.each([
  ["the location", 9],
  ["units", 7],
])(
  "what is filled in about %s while Submit still waits is in the form, which is asked again",
  async (_, id) => {
    openReport(id, asking(5));
    await show();
    await page.getByLabelText("Q1").fill("3");
    let goOn = () => {};
    // Takes a turn that lasts until goOn is called, so that the saving behind Submit has to queue
    // up after it.
    void inTurn(() => new Promise<void>((resolve) => (goOn = resolve)));
    await button("Submit").click();
    // Once the form no longer counts as changed, Submit has taken its 3. What is typed from here
    // on comes after it.
    await expect.poll(Form_isChanged).toBe(false);
    await page.getByLabelText("Q1").fill("34");
    // Asked for before the turn is released, so this saving lines up behind the one of Submit.
    const kept = Rpts_keepFormSoFar(1);
    goOn();
    await kept;
    expect(await savedAnswers(id)).toEqual(["34", 68, undefined]);
    // The trail ends at the form again, because what was submitted is not what the form says now.
    expect(PF_currentTrail()).toMatchObject([{ question: 1, answer: { type: "form" } }]);
  },
);

test("the phone's Back keeps a form and its picture where one tap on a unit begins the questions", async () => {
  const options = { reportModes: ["issue"], selectUnitSingleClick: true };
  await startVisit([{ id: 7, type: "report", options }]);
  openUnitReport(7, asking(5), newUnitReport([11, 12]));
  select(11);
  const screen = await show();
  await page.getByLabelText("Q1").fill("3");
  const photo = ActivityStore.get().form!.forms[0]!.questions[2]!;
  // Not awaited on purpose: the picture is still being saved when the page changes.
  const saving = Form_savePhotoAnswer(photo, "data:image/png;base64,AAAA");
  // Shows another page in the same place, as the phone's Back would. The tap on unit 12 then
  // begins its questions at once, while the form of unit 11 may still be on its way.
  await screen.rerender(pageAt("/report/selectProduct"));
  await button("Unit 12").click();
  await expect.poll(() => ReportState.isStarted.get()).toBe(true);
  const { units } = (await IDB_taskReportRead(7))!.report as UnitReport;
  // Unit 11 has its number, the doubled 6 and the id of the picture. Unit 12 has begun but
  // answered nothing, so none of it may have ended up there.
  expect(units.map(({ processFlow }) => processFlow[0]!.answer)).toMatchObject([
    { value: [{ questions: [{ data: "3" }, { data: 6 }, { data: await saving }] }] },
    null,
  ]);
  expect(await officeReads()).toContainEqual([await saving]);
});

test("the phone's Back also keeps what the answers say about the units for the next visit", async () => {
  await IDB_formsWrite([form(8, formQuestion(1, "text", { smartData: { key: "Depth", target: "unit" } }))]);
  openUnitReport(7, asking(8), newUnitReport([11]));
  select(11);
  await show();
  await page.getByLabelText("Q1").fill("4 m");
  await cleanup();
  // Nothing was submitted, so this value can come from nowhere but the form that was left.
  await expect.poll(IDB_smartDatasReadAll, { timeout: 20_000 }).toMatchObject([{ value: "4 m" }]);
});

test.each([
  ["was only kept", false],
  ["was submitted, and then left without a required answer", true],
])("Submit sends what a form that %s has filled in by itself", async (name, wasSubmitted) => {
  // The name of the case serves as the key, so that the value stored by one case cannot fill in
  // the form of the other.
  const smartData = { key: name, target: "unit" } as const;
  const depth = formQuestion(2, "text", { mandatory: wasSubmitted, smartData });
  await IDB_formsWrite([form(8, formQuestion(1, "text"), depth)]);
  openReport(7, flowOf(question(1, "form", [toEnd], { options: { formId: 8 } })));
  const reopen = async () => {
    await cleanup();
    // Selecting waits its turn, behind the saving that cleanup has just set off.
    await inTurn(() => select(11));
    await Rpts_startProcessFlow();
    await show();
  };
  await show();
  await page.getByLabelText("Q1").fill("x");
  if (wasSubmitted) {
    await page.getByLabelText("Q2").fill("4 m");
    await button("Submit").click();
    // An empty selection is the sign that the submission is through. Reopening sooner would mix
    // with it.
    await expect.poll(() => ReportState.actionUnits.get()).toEqual([]);
    await reopen();
    // Takes the required answer away again, so the form is left incomplete after it had been
    // submitted.
    await page.getByLabelText("Q2").clear();
  }
  await cleanup();
  // Gives unit 11 the value from outside the form. The form should fill it into Q2 when it opens
  // next.
  await SD_addLocalItem([{ target: "units", id: 11 }], {
    key: name,
    value: "4 m",
    type: "text",
    source: "user",
  });
  await reopen();
  await expect.element(page.getByLabelText("Q2")).toHaveValue("4 m");
  // Nobody has touched the form since it was reopened, so what it filled in by itself has to count
  // as an answer too.
  await button("Submit").click();
  await expect.poll(() => savedAnswers(7)).toEqual(["x", "4 m"]);
});

test("who looks at the form of several units, or submits it again, leaves each its own answers", async () => {
  const report = newUnitReport([11, 12]);
  const filled = (depth: string): ProcessFlowAnswer => {
    // The date has no data yet. A form filled in by the mere look at it would show up as a
    // difference in the answers.
    const today = formQuestion(2, "date", { prefill: "now" });
    return { type: "form", value: [form(5, formQuestion(1, "number", { data: depth }), today)] };
  };
  const answers = [filled("3"), filled("4")];
  report.units.forEach((unit, index) => {
    unit.processFlow = [
      { question: 1, answer: answers[index]! },
      { question: 2, answer: null },
    ];
  });
  openUnitReport(7, asking(5), report);
  const look = async () => {
    await cleanup();
    select(11, 12);
    await Rpts_lookBack(0);
    await show();
  };
  const given = () => ReportState.report.get()!.units.map(({ processFlow }) => processFlow[0]!.answer);
  await look();
  // With several units selected, the form shows the answers of the first, 3, and not the 4 of unit
  // 12.
  await expect.element(page.getByLabelText("Q1")).toHaveValue(3);
  await saveCollectedAnswers();
  await look();
  await button("Back").click();
  await expect.poll(() => location.hash).toBe("#/report/selectProduct");
  expect(given()).toEqual(answers);
  await look();
  await button("Submit").click();
  await isAsked("Anything else?");
  expect(given()).toEqual(answers);
  // Neither looking nor submitting unchanged answers may report anything, or the 3 on the screen
  // would be read for unit 12 as well.
  expect(await officeReads()).toEqual([]);
});

test("a form that was filled in about one unit counts for all that it is submitted for, but for their own", async () => {
  openUnitReport(7, asking(5), newUnitReport([11, 12, 13, 14]));
  const fill = async (unit: number, depth: string) => {
    await inTurn(() => select(unit));
    await show();
    await page.getByLabelText("Q1").fill(depth);
  };
  // Units 14 and 11 submit their own number. Unit 12 then gets a 7 that is kept but not submitted,
  // and unit 13 gets nothing.
  for (const unit of [14, 11]) {
    await fill(unit, String(unit));
    await button("Submit").click();
    await isAsked("Anything else?");
    await cleanup();
  }
  await fill(12, "7");
  await cleanup();
  await inTurn(() => select(11, 12, 13, 14));
  await Rpts_startProcessFlow();
  await show();
  await button("Submit").click();
  await isAsked("Anything else?");
  const depths = [11, 12, 13, 14].map(
    (id) =>
      ReportState.report.get()!.units.find(({ unit }) => unit.id === id)!.forms[0]![0]!.questions[0]!.data,
  );
  // The form of unit 11 goes to 12, where it replaces the 7, and to 13. Unit 14 had submitted its
  // own and keeps it.
  expect(depths).toEqual(["11", "11", "11", "14"]);
  const read = Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!).map(
    ({ value, activityIds }) => [activityIds.unit.id, activityIds.form.question, value.value],
  );
  // Sorted, so that the order of storing does not matter. The second answers are the doubled
  // numbers, 22 and 28.
  expect(read.sort()).toEqual([
    [11, 1, 11],
    [11, 2, 22],
    [12, 1, 11],
    [12, 2, 22],
    [13, 1, 11],
    [13, 2, 22],
    [14, 1, 14],
    [14, 2, 28],
  ]);
});

test("the office reads of each unit that gets a form what it reads of the first, and only what was asked", async () => {
  // A billion milliseconds is more than eleven days, so the "now" to be filled in lies before the
  // earliest date allowed.
  const [startDate, prefill] = [new Date(Date.now() + 1e9), "now"] as const;
  await IDB_formsWrite([form(6, formQuestion(1, "text"), formQuestion(2, "date", { startDate, prefill }))]);
  openUnitReport(7, asking(6), newUnitReport([11, 12]));
  // Leaves the unit's id out of the answers, so that those of two units can be compared as equal.
  const read = async (unit: number) =>
    Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!).flatMap((answer) =>
      answer.activityIds.unit.id === unit ? [{ ...answer, activityIds: answer.activityIds.form }] : [],
    );
  select(11);
  await show();
  await page.getByLabelText("Q1").fill("Deep");
  await button("Submit").click();
  await isAsked("Anything else?");
  // One entry means that the text is read and the date is not.
  await expect.poll(() => read(11)).toMatchObject([{ value: { value: "Deep" } }]);
  const first = await read(11);
  await cleanup();
  await inTurn(() => select(11, 12));
  await Rpts_startProcessFlow();
  await show();
  await button("Submit").click();
  await isAsked("Anything else?");
  // Sending the form again for both units must leave the answers of unit 11 as they were and give
  // unit 12 the same.
  expect([await read(11), await read(12)]).toEqual([first, first]);
});

test("what was filled in just before somebody corrects an earlier answer does not stay in the visit", async () => {
  await IDB_formsWrite([form(6, formQuestion(1, "text"), formQuestion(2, "text"))]);
  const asks = question(2, "form", [toEnd], { label: "Details", options: { formId: 6 } });
  openLocationReport(9, flowOf(question(1, "yes-no", [toQuestion(2)], { label: "Is it open?" }), asks));
  await show();
  await button("Yes").click();
  await page.getByLabelText("Q1").fill("wrong");
  // Follows the typing at once, without waiting for "wrong" to be saved, so that a late saving
  // would be caught.
  await button("Step 2").click();
  await button("No").click();
  await page.getByLabelText("Q2").fill("right");
  await expect.poll(officeReads).toContain("right");
  // The corrected false has replaced the earlier yes, and "wrong" is gone with the form it was
  // typed in.
  expect(await officeReads()).toEqual([false, "right"]);
});

test("a form that the device lacks holds nobody up", async () => {
  // No form 99 is ever written, so the page has no questions to show. Submit must still lead on.
  openLocationReport(9, asking(99));
  await show();
  await expect.element(page.getByText("There's nothing to do here!")).toBeVisible();
  await button("Submit").click();
  await isAsked("Anything else?");
});
