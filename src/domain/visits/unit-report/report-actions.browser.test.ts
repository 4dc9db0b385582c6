import { beforeAll, beforeEach, expect, test } from "vitest";
import { Rout_followVisit } from "../../../router/visit-location.ts";
import {
  IDB_activityOverwritesReadAll,
  IDB_reportStatusUpdatesReadAll,
  IDB_routedUnitsReadAll,
  IDB_taskReportRead,
  IDB_taskReportsWrite,
  IDB_unitListsWrite,
  IDB_unitsWrite,
} from "../../../storage/legacy-db/repositories.ts";
import { Rpts_openReportRead } from "../../../storage/main-db/open-report.ts";
import type { ProcessFlowRoute } from "../../../storage/rows/process-flow.ts";
import type { UnitInstance, UnitReport } from "../../../storage/rows/unit-report.ts";
import { PF_currentTrail, ReportState, Rpts_loadCaches } from "../report-state.ts";
import { Unit_routedSections } from "../routed-units.ts";
import { openDeviceWithShop, startVisit } from "../test-visit.ts";
import { Acti_cancelCurrentActivity } from "../visit.ts";
import { ActivityStore } from "../visit-store.ts";
import { Rpts_addUnitsToReport } from "./add-units.ts";
import { Rpts_buildExhaustiveAnswers, Rpts_mergeExhaustiveAnswers } from "./exhaustive-answers.ts";
import { Rpts_saveImages } from "./extras/save-images.ts";
import { setNote } from "./extras/set-note.ts";
import { Rpts_revertToQuestion } from "./revert-to-question.ts";
import { Rpts_saveWithoutContinue, Rpts_selectAnswer } from "./select-answer.ts";
import {
  flowOf,
  newUnitReport,
  no,
  number,
  openLocationReport,
  openUnitReport,
  question,
  sectionOf,
  sectionsByName,
  select,
  toEnd,
  toQuestion,
  toSection,
  yes,
} from "./test-report.ts";
import { Rpts_removeUnitFromReport } from "./units/remove-unit.ts";
import { Rpts_selectUnit } from "./units/select-units.ts";
import { Rpts_startProcessFlow } from "./units/start-process-flow.ts";

const checked = flowOf(
  question(1, "yes-no", [toQuestion(4, { type: "equals", value: true }), toEnd]),
  question(4, "numeric", [toSection("Check", 1)], { issue: 9 }),
);

beforeAll(openDeviceWithShop);
beforeAll(() => Rout_followVisit(() => ActivityStore.getSelectedStore()?.id));
beforeEach(async () => {
  await Acti_cancelCurrentActivity();
  await startVisit([
    { id: 7, type: "report" },
    { id: 8, type: "report" },
    { id: 9, type: "process-flow" },
    { id: 10 },
  ]);
});

const unitOf = (id: number) => ReportState.report.get()!.units.find(({ unit }) => unit.id === id)!;
const questions = (trail = PF_currentTrail()) => trail.map((step) => step.question);

test("units are led through the questions together, and saved after each answer", async () => {
  openUnitReport(7, checked, newUnitReport([11, 12, 13]));
  select(11, 12);
  await Rpts_selectAnswer(1, yes);
  await Rpts_selectAnswer(4, number(12));

  expect(sectionsByName()).toEqual({ sku_4: ["unit 13"], Check: ["unit 11", "unit 12"] });
  expect([11, 12, 13].map((id) => questions(unitOf(id).processFlow))).toEqual([[1, 4, 1], [1, 4, 1], [1]]);
  const issue = { id: 9, value: { type: "number", content: 12 }, images: [], note: "" };
  const report = ReportState.report.get()!;
  expect(report.units.map(({ reportedIssues }) => reportedIssues)).toEqual([[{ issue }], [{ issue }], []]);
  expect((await IDB_taskReportRead(7))?.report).toEqual(report);
  expect(ReportState.actionUnits.get()).toEqual([]);
  expect(location.hash).toBe("#/report/selectProduct");
});

test("a second tap does not answer the next question, and an answer that leads nowhere leaves no trace", async () => {
  const flow = flowOf(
    question(1, "yes-no", [toQuestion(1, { type: "equals", value: true, add: { issues: [5] } })]),
  );
  openUnitReport(7, flow, newUnitReport([11]));
  select(11);
  await Promise.all([Rpts_selectAnswer(1, yes), Rpts_selectAnswer(1, yes)]);
  expect(questions()).toEqual([1, 1]);

  const before = structuredClone(ReportState.report.get());
  await expect(Rpts_selectAnswer(1, no)).rejects.toThrow("No route of question 1 matches");
  expect(ReportState.report.get()).toEqual(before);
  await Rpts_selectAnswer(1, yes);
  expect(questions()).toEqual([1, 1, 1]);
});

test("going back takes units back from the step that they were handed to, but not what it lists itself", async () => {
  const flow = flowOf(
    question(1, "yes-no", [toQuestion(2, { move: { activity: 8, section: "Broken" } })]),
    question(2, "yes-no", [toEnd]),
  );
  openUnitReport(7, flow, newUnitReport([11, 12]));
  select(11, 12);
  await Rpts_selectAnswer(1, yes);

  const own = newUnitReport([12]);
  own.units[0]!.processFlow = [{ question: 1, answer: yes }];
  const units = [11, 12].map((id) => ({ id, type: 1 }));
  const open = async ({ sections, units: shown }: UnitReport): Promise<UnitReport> => {
    const placed = Unit_routedSections(8, sections, shown, units, await IDB_routedUnitsReadAll());
    return { ...own, sections: placed.sections, units: placed.displayUnits };
  };
  const report = await open(own);
  expect(report.units.map(({ unit }) => unit.id)).toEqual([12, 11]);
  await IDB_taskReportsWrite([{ id: 8, date: new Date(), report }]);

  await Rpts_revertToQuestion(2); // only looks at where they are
  expect((await IDB_taskReportRead(8))?.report).toEqual(report);
  await Rpts_revertToQuestion(1);
  const left = (await IDB_taskReportRead(8))?.report as UnitReport;
  expect(left.units).toEqual(own.units);
  expect(PF_currentTrail()).toEqual([{ question: 1, answer: yes }]);

  await Rpts_selectAnswer(1, no);
  expect((await open(left)).units.map(({ unit }) => unit.id)).toEqual([12, 11]);
});

test("a unit stays in the step that it was handed to as long as one of its copies is handed over", async () => {
  const move = { activity: 8, section: "Broken" };
  const flow = flowOf(question(1, "yes-no", [{ ...toEnd, move }]));
  const report = newUnitReport([11, 12, 13]);
  for (const copy of report.units) copy.unit = report.units[0]!.unit;
  const isHandedOver = async () => (await IDB_routedUnitsReadAll())[0]!.section[0]!.units.length > 0;
  openUnitReport(7, flow, report);
  select(11);
  await Rpts_selectAnswer(1, yes);
  select(11);
  await Rpts_revertToQuestion(1);
  expect(await isHandedOver()).toBe(false);

  await Rpts_selectAnswer(1, yes);
  const copyAt = (index: number) => ReportState.report.get()!.units[index]!;
  for (const [index, isLeft] of [true, true, false].entries()) {
    ReportState.actionUnits.set([copyAt(index)]);
    await Rpts_revertToQuestion(1);
    expect(await isHandedOver()).toBe(isLeft);
  }

  select(11);
  await Rpts_selectAnswer(1, yes);
  for (const isLeft of [true, true, false]) {
    await Rpts_removeUnitFromReport(copyAt(0));
    expect(await isHandedOver()).toBe(isLeft);
  }
});

test("units of one section can be selected together, also when one of them stands in an earlier one, too", () => {
  const report = newUnitReport([11, 12, 13]);
  const [first, second, third] = report.units as [UnitInstance, UnitInstance, UnitInstance];
  const holding = (name: string, ...units: UnitInstance[]) =>
    sectionOf({ name, sectionProducts: units.map(({ instanceId }) => instanceId) });
  report.sections = [holding("Loud", first, third), holding("Old", first, second)];
  openUnitReport(7, checked, report);
  const selectedAfter = (unit: UnitInstance) => {
    Rpts_selectUnit(unit);
    return ReportState.actionUnits.get();
  };
  expect(selectedAfter(first)).toEqual([first]);
  expect(selectedAfter(second)).toEqual([first, second]);
  expect(selectedAfter(third)).toEqual([third]);
});

test("going back removes the later answers from what the office reads, and keeps photos and notes", async () => {
  openUnitReport(7, checked, newUnitReport([11]));
  const report = ReportState.report.get()!;
  report.units[0]!.added = { issues: [3], images: [21], note: "Left door" };
  select(11);
  for (const [id, answer, cycleId] of [
    [1, yes, 0],
    [4, number(12), 0],
    [1, yes, 1],
  ] as const) {
    select(11);
    await Rpts_selectAnswer(id, answer);
    const subject = { type: "units", units: [{ id: 11, instance: "unit 11" }] } as const;
    const given = { label: "", value: answer, activityId: 7, pfNodeId: id, cycleId, subject };
    await Rpts_mergeExhaustiveAnswers(Rpts_buildExhaustiveAnswers(given));
  }
  const keys = async () => Object.keys((await Rpts_openReportRead())!.exhaustiveAnswers!);
  expect(await keys()).toEqual(["a7p1c0ffqu11uiunit 11", "a7p4c0ffqu11uiunit 11", "a7p1c1ffqu11uiunit 11"]);

  await Rpts_revertToQuestion(1, 2);
  expect(questions()).toEqual([1, 4, 1]);
  expect(await keys()).toHaveLength(3);
  await Rpts_revertToQuestion(1);
  expect(questions()).toEqual([1]);
  expect(await keys()).toEqual(["a7p1c0ffqu11uiunit 11"]);
  expect(unitOf(11).reportedIssues).toEqual([{ issue: { id: 3, images: [21], note: "Left door" } }]);
  expect((await IDB_taskReportRead(7))?.report).toEqual(ReportState.report.get());
});

test("what was answered after a note and photos stays newer when somebody goes back", async () => {
  const flow = flowOf(
    question(1, "yes-no", [toQuestion(2)]),
    question(2, "note", [toQuestion(3, { remove: { issues: [4] } })]),
    question(3, "yes-no", [toEnd]),
  );
  openUnitReport(7, flow, newUnitReport([11]));
  ReportState.allowedIssues.set(new Set([3, 4]));
  select(11);
  await setNote("Old");
  await Rpts_saveImages([], [21]);
  select(11);
  for (const [id, answer] of [[1, yes] as const, [2, { type: "text", value: "New" }] as const]) {
    await Rpts_selectAnswer(id, answer);
  }
  const issue = { id: 3, images: [21], note: "New" };
  expect(unitOf(11).reportedIssues).toEqual([{ issue }]);
  await Rpts_revertToQuestion(3, 2);
  expect(unitOf(11).reportedIssues).toEqual([{ issue }]);
  await Rpts_revertToQuestion(2);
  expect(unitOf(11).reportedIssues).toMatchObject([3, 4].map((id) => ({ issue: { id, note: "Old" } })));
});

test("a finished unit stays so while somebody looks at it, until another answer replaces the last", async () => {
  const broken: ProcessFlowRoute = { ...toEnd, type: "equals", value: true, add: { issues: [5] } };
  openUnitReport(
    7,
    flowOf(question(1, "yes-no", [toQuestion(2)]), question(2, "yes-no", [broken, toEnd])),
    newUnitReport([11]),
  );
  select(11);
  for (const id of [1, 2]) await Rpts_selectAnswer(id, yes);
  const finished = ReportState.report.get();
  select(11);
  await Rpts_startProcessFlow();
  expect(PF_currentTrail().at(-1)).toEqual({ question: 2, answer: yes });
  expect(ReportState.report.get()).toBe(finished);
  await Rpts_saveWithoutContinue(2, yes);
  expect(unitOf(11).reportedIssues).toMatchObject([{ issue: { id: 5 } }]);
  expect(sectionsByName()).toEqual({ finish: ["unit 11"] });
  await Rpts_selectAnswer(2, no);
  expect(unitOf(11).reportedIssues).toEqual([]);
  expect(sectionsByName()).toEqual({ finish: ["unit 11"] });
});

test("units are added to the section of their list; one that is there is only selected", async () => {
  await IDB_unitsWrite([11, 12, 13].map((id) => ({ id, name: `Unit ${id}`, type: 1 })));
  const units = [11, 12, 13].map((id) => ({ id, ordering: id }));
  await IDB_unitListsWrite([{ id: 4, name: "Fridges", units }]);
  openUnitReport(7, checked, newUnitReport([11]));
  await Rpts_loadCaches();
  await Rpts_addUnitsToReport([11, 13], 4);
  const selected = ReportState.actionUnits.get();
  expect(selected.map(({ unit, unitListItem }) => [unit.id, unitListItem.ordering])).toEqual([
    [13, 13],
    [11, undefined],
  ]);
  expect(sectionsByName()).toEqual({ sku_4: ["unit 11", selected[0]!.instanceId] });
  expect((await IDB_taskReportRead(7))?.report).toEqual(ReportState.report.get());

  const step = { ...ReportState.actionType.get()!, type: "simple-unit", options: { defaultAnswer: no } };
  ReportState.actionType.set(step);
  await IDB_unitListsWrite([{ id: 4, name: "Fridges", units, data: { addUnitDuplicates: true } }]);
  await Rpts_loadCaches();
  await Rpts_addUnitsToReport([11], 4);
  const [added] = ReportState.actionUnits.get();
  expect(added).toMatchObject({ unit: { id: 11 }, processFlow: [{ question: 1, answer: no }] });
  expect(ReportState.report.get()!.units).toHaveLength(3);
  expect(unitOf(11).processFlow).toEqual([{ question: 1, answer: null }]);
});

test("what an answer did to the steps of the visit is done again only when a later one changed steps", async () => {
  const complete = (value: boolean) => ({ activity: { complete: [{ id: 10, value }] } });
  const flow = flowOf(
    question(1, "yes-no", [toQuestion(2, complete(false))]),
    question(2, "yes-no", [toQuestion(3)]),
    question(3, "yes-no", [toQuestion(4, complete(true))]),
    question(4, "yes-no", [toEnd]),
  );
  openUnitReport(7, flow, newUnitReport([11]));
  select(11);
  const values = async () => (await IDB_activityOverwritesReadAll()).map(({ value }) => value);
  for (const id of [1, 2]) await Rpts_selectAnswer(id, yes);
  await Rpts_revertToQuestion(2); // question 3 had no answer yet
  expect(await values()).toEqual([false]);
  for (const id of [2, 3]) await Rpts_selectAnswer(id, yes);
  expect(await values()).toEqual([false, true]);
  await Rpts_revertToQuestion(3);
  expect(await values()).toEqual([false, true, false]);
  expect(ActivityStore.getActivity()?.activities.find(({ id }) => id === 10)?.completed).toBe(false);
  await Rpts_revertToQuestion(2);
  await Rpts_revertToQuestion(2);
  expect(await values()).toHaveLength(4); // question 3 had its earlier answer still
});

const visited = flowOf(
  question(7, "yes-no", [toQuestion(8, { setStatus: 1, add: { issues: [5] } })]),
  question(8, "numeric", [toEnd], { issue: 9 }),
);

test("a location's report is saved after each answer, and its end finishes the step", async () => {
  openLocationReport(9, visited);
  await Rpts_selectAnswer(7, yes);
  const saved = async () => (await IDB_taskReportRead(9))?.report;
  expect(await saved()).toMatchObject({
    type: "location-issue",
    processFlow: [
      { question: 7, answer: yes },
      { question: 8, answer: null },
    ],
    reportedIssues: [{ issue: { id: 5 } }],
  });
  await Rpts_selectAnswer(8, number(3));
  expect(await saved()).toMatchObject({ reportedIssues: [{ issue: { id: 5 } }, { issue: { id: 9 } }] });
  expect(location.hash).toBe("#/activity/12/selectAction");
  expect(ReportState.location.get()).toBeUndefined();
  const step = () => ActivityStore.getActivity()?.activities.find(({ id }) => id === 9);
  await expect.poll(() => step()?.completed).toBe(true);
});

test("looking at the end of a location's report changes nothing; another answer takes the place of the last", async () => {
  openLocationReport(9, visited);
  const answered = {
    ...ReportState.location.get()!,
    processFlow: [
      { question: 7, answer: yes },
      { question: 8, answer: number(3) },
    ],
    reportedIssues: [5, 9].map((id) => ({ issue: { id, images: [], note: "" } })),
  };
  ReportState.location.set(answered);
  await Rpts_revertToQuestion(8, 1);
  expect(ReportState.location.get()).toBe(answered);

  await Rpts_selectAnswer(8, number(4));
  const report = (await IDB_taskReportRead(9))?.report;
  const value = { type: "number", content: 4 };
  expect(report).toMatchObject({ reportedIssues: [{ issue: { id: 5 } }, { issue: { id: 9, value } }] });
  expect(await IDB_reportStatusUpdatesReadAll()).toMatchObject([{ originActivity: 9, statusId: 1 }]);
});

test("going back in a location's report begins with its own first question", async () => {
  openLocationReport(9, visited);
  await Rpts_selectAnswer(7, yes);
  await Rpts_revertToQuestion(7);
  expect(PF_currentTrail()).toEqual([{ question: 7, answer: yes }]);
  expect(await IDB_reportStatusUpdatesReadAll()).toEqual([]);
  expect((await IDB_taskReportRead(9))?.report).toMatchObject({ reportedIssues: [] });
});

test("a question about a location that stays takes another answer in place of the first", async () => {
  const form = (id: number) => ({ type: "form" as const, value: [{ id, questions: [], locations: [] }] });
  openLocationReport(9, flowOf(question(7, "form", [toSection("Nowhere", 7)])));
  await Rpts_selectAnswer(7, form(1));
  await Rpts_selectAnswer(7, form(2));
  expect(ReportState.location.get()?.forms).toMatchObject([[{ id: 2 }]]);
});

test("a location's answer that cannot be written does not count, but is still to be seen", async () => {
  const unwritable: any = { type: "text", value: () => "" };
  for (const route of [toQuestion(8), toEnd]) {
    openLocationReport(9, flowOf(question(7, "yes-no", [route])));
    const before = ReportState.location.get();
    await expect(Rpts_selectAnswer(7, unwritable)).rejects.toThrow();
    const processFlow = [{ question: 7, answer: unwritable }];
    expect(ReportState.location.get()).toEqual({ ...before, processFlow });
  }
  expect(ActivityStore.getActivity()?.activities.some(({ completed }) => completed)).toBe(false);
});
