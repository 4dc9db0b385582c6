import { beforeAll, beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { settled } from "../../../../test/settled.ts";
import { saveCollectedAnswers } from "../../../domain/visits/forms/collected-answers.ts";
import { Form_savePhotoAnswer } from "../../../domain/visits/forms/photo-questions.ts";
import { form, question as formQuestion, sum } from "../../../domain/visits/forms/test-forms.ts";
import {
  PF_currentTrail,
  ReportState,
  Rpts_loadCaches,
  Rpts_resetState,
} from "../../../domain/visits/report-state.ts";
import { openDeviceWithShop, startVisit } from "../../../domain/visits/test-visit.ts";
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
import { Rpts_startProcessFlow } from "../../../domain/visits/unit-report/units/start-process-flow.ts";
import { Acti_cancelCurrentActivity } from "../../../domain/visits/visit.ts";
import { ActivityStore } from "../../../domain/visits/visit-store.ts";
import { hashHistory } from "../../../router/history.ts";
import { Rout_followVisit } from "../../../router/visit-location.ts";
import { Shared_registerElements } from "../../../shared/register.ts";
import {
  IDB_formsWrite,
  IDB_smartDatasReadAll,
  IDB_taskReportRead,
} from "../../../storage/legacy-db/repositories.ts";
import { Rpts_openReportRead } from "../../../storage/main-db/open-report.ts";
import type { Form } from "../../../storage/rows/form.ts";
import type { ProcessFlowAnswer } from "../../../storage/rows/process-flow.ts";
import type { UnitReport } from "../../../storage/rows/unit-report.ts";
import { ReportApp } from "../report-app.tsx";

beforeAll(async () => {
  Shared_registerElements();
  Rout_followVisit(() => ActivityStore.get().selectedStore?.id);
  await openDeviceWithShop();
  const depth = formQuestion(1, "number", { mandatory: true });
  const twice = formQuestion(2, "calculation", { calcDefinition: sum("1*2c") });
  await IDB_formsWrite([form(5, depth, twice, formQuestion(3, "image"))]);
});
beforeEach(async () => {
  await cleanup();
  Rpts_resetState();
  await Acti_cancelCurrentActivity();
  await startVisit([
    { id: 7, type: "report" },
    { id: 9, type: "process-flow" },
  ]);
});

const asking = (formId: number) =>
  flowOf(
    question(1, "form", [toQuestion(2)], { label: "How deep is it?", options: { formId } }),
    question(2, "note", [toQuestion(2)], { label: "Anything else?" }),
  );

const pageAt = (pathname: string) => (
  <>
    <link rel="stylesheet" href="/shared/css/base.css" precedence="default" />
    <div style={{ position: "fixed", inset: 0 }}>
      <ReportApp route={{ pattern: pathname }} params={{}} location={{ pathname, query: {} }} />
    </div>
  </>
);

async function show() {
  await Rpts_loadCaches();
  return render(pageAt("/report/processFlow"));
}
const button = (name: string) => page.getByRole("button", { name, exact: true });
const isAsked = (label: string) => expect.element(page.getByRole("heading", { name: label })).toBeVisible();

test("a form answers its question for each unit, once nothing is missing", async () => {
  openUnitReport(7, asking(5), newUnitReport([11, 12]));
  select(11, 12);
  await show();
  await button("Submit").click();
  await isAsked("This field is mandatory");
  await page.getByLabelText("Q1").fill("2.5");
  await button("Submit").click();
  await isAsked("Anything else?");

  const [first] = PF_currentTrail();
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
  await button("Information").click();
  await expect.element(page.getByText("Select a unit for more information")).toBeVisible();
  await cleanup();
  await show();
  await expect.element(page.getByLabelText("Q1")).toHaveValue(2.5);
  await button("Submit").click();
  await isAsked("Anything else?");
  const saved = async () => (await IDB_taskReportRead(7))?.report as UnitReport;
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
  (button("Information").element() as HTMLElement).click();
  hashHistory.replace("/location");
  await expect.poll(() => IDB_taskReportRead(7)).toBeDefined();
  await settled();
  expect(hashHistory.current()).toBe("/location");
});

test("a number that is cleared leaves the answers of the visit", async () => {
  openLocationReport(9, asking(5));
  await show();
  const values = async () =>
    Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!).map(({ value }) => value.value);
  await page.getByLabelText("Q1").fill("12");
  await expect.poll(values).toEqual([24, 12]);
  await page.getByLabelText("Q1").clear();
  await expect.poll(values).toEqual([]);
});

test("the way back from the camera leads to the form, with what was typed", async () => {
  openLocationReport(9, asking(5));
  await show();
  await page.getByLabelText("Q1").fill("3");
  await button("Take a photo").click();
  await expect.element(button("Submit")).not.toBeInTheDocument();
  await button("Back").click();
  await expect.element(page.getByLabelText("Q1")).toHaveValue(3);
  expect(PF_currentTrail()[0]?.answer).toBeNull();
});

test("what was filled in outlives the phone's Back, also when the form was finished before", async () => {
  openUnitReport(7, flowOf(question(1, "form", [toEnd], { options: { formId: 5 } })), newUnitReport([11]));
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
  await expect.poll(saved).toEqual(["3", []]);
  await show();
  await button("Submit").click();
  await expect.poll(saved).toEqual(["3", ["unit 11"]]);

  await cleanup();
  select(11);
  await Rpts_startProcessFlow();
  await show();
  await page.getByLabelText("Q1").fill("4");
  await cleanup();
  await expect.poll(saved).toEqual(["4", ["unit 11"]]);
});

test("the phone's Back keeps a form and its picture where one tap on a unit begins the questions", async () => {
  const options = { reportModes: ["issue"], selectUnitSingleClick: true };
  await startVisit([{ id: 7, type: "report", options }]);
  openUnitReport(7, asking(5), newUnitReport([11, 12]));
  select(11);
  const screen = await show();
  await page.getByLabelText("Q1").fill("3");
  const photo = ActivityStore.get().form!.forms[0]!.questions[2]!;
  const saving = Form_savePhotoAnswer(photo, "data:image/png;base64,AAAA");
  await screen.rerender(pageAt("/report/selectProduct"));
  await button("Unit 12").click();
  await expect.poll(() => ReportState.isStarted.get()).toBe(true);
  const { units } = (await IDB_taskReportRead(7))!.report as UnitReport;
  expect(units.map(({ processFlow }) => processFlow[0]!.answer)).toMatchObject([
    { value: [{ questions: [{ data: "3" }, { data: 6 }, { data: await saving }] }] },
    null,
  ]);
});

test("the phone's Back also keeps what the answers say about the units for the next visit", async () => {
  await IDB_formsWrite([form(8, formQuestion(1, "text", { smartData: { key: "Depth", target: "unit" } }))]);
  openUnitReport(7, asking(8), newUnitReport([11]));
  select(11);
  await show();
  await page.getByLabelText("Q1").fill("4 m");
  await cleanup();
  await expect.poll(IDB_smartDatasReadAll, { timeout: 20_000 }).toMatchObject([{ value: "4 m" }]);
});

test("who only looks at the form of several units leaves each its own answers, and tells the office nothing", async () => {
  const report = newUnitReport([11, 12]);
  const filled = (depth: string): ProcessFlowAnswer => {
    const today = formQuestion(2, "date", { prefill: "now" });
    return { type: "form", value: [form(5, formQuestion(1, "number", { data: depth }), today)] };
  };
  const answers = [filled("3"), filled("4")];
  report.units.forEach((unit, index) => {
    unit.processFlow = [{ question: 1, answer: answers[index]! }];
  });
  openUnitReport(7, asking(5), report);
  select(11, 12);
  await show();
  await expect.element(page.getByLabelText("Q1")).toHaveValue(3);
  await saveCollectedAnswers();
  await cleanup();
  await show();
  await button("Back").click();
  await expect.poll(() => location.hash).toBe("#/report/selectProduct");
  const { units } = ReportState.report.get()!;
  expect(units.map(({ processFlow }) => processFlow[0]!.answer)).toEqual(answers);
  expect((await Rpts_openReportRead())!.exhaustiveAnswers).toEqual({});
});

test("what was filled in just before somebody corrects an earlier answer does not stay in the visit", async () => {
  await IDB_formsWrite([form(6, formQuestion(1, "text"), formQuestion(2, "text"))]);
  const asks = question(2, "form", [toEnd], { label: "Details", options: { formId: 6 } });
  openLocationReport(9, flowOf(question(1, "yes-no", [toQuestion(2)], { label: "Is it open?" }), asks));
  await show();
  await button("Yes").click();
  await page.getByLabelText("Q1").fill("wrong");
  await button("Step 2").click();
  await button("No").click();
  await page.getByLabelText("Q2").fill("right");
  const values = async () =>
    Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!).map(({ value }) => value.value);
  await expect.poll(values).toContain("right");
  expect(await values()).toEqual([false, "right"]);
});

test("a form that the device lacks holds nobody up", async () => {
  openLocationReport(9, asking(99));
  await show();
  await expect.element(page.getByText("There's nothing to do here!")).toBeVisible();
  await button("Submit").click();
  await isAsked("Anything else?");
});
