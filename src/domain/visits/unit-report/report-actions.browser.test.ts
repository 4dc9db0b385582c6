/*
 * Plays through visits in a browser and checks what answering questions about units, or about the
 * visited location itself, leaves behind. A test builds a small question flow, opens a report for
 * one of the visit's steps, selects units where there are any, and answers. It then compares three
 * places that have to agree: the report held in ReportState, the rows in IndexedDB, and the steps
 * in ActivityStore. These stores are shared by the tests, so a fresh visit is started before each
 * one. Within a test the order of calls counts, as many expectations build on the trail and the
 * selection that earlier calls left.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { Util_asyncNoop } from "../../../base/util/async.ts";
import { Rout_followVisit } from "../../../router/visit-location.ts";
import { IDB_connection } from "../../../storage/legacy-db/connection.ts";
import { IDB_put } from "../../../storage/legacy-db/raw.ts";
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
import type {
  ProcessFlowAnswer,
  ProcessFlowRoute,
  ProcessFlowStep,
} from "../../../storage/rows/process-flow.ts";
import type { UnitInstance, UnitReport } from "../../../storage/rows/unit-report.ts";
import type { ActivityOverwrite, LocationIssueReport } from "../../../storage/rows/visit-results.ts";
import { form, question as formQuestion } from "../forms/test-forms.ts";
import { PF_currentTrail, ReportState, Rpts_loadCaches } from "../report-state.ts";
import { Unit_routedSections } from "../routed-units.ts";
import { Acti_beginStep, Acti_changeActivities, Acti_finishTask } from "../steps.ts";
import { openDeviceWithShop, startVisit } from "../test-visit.ts";
import { Acti_cancelCurrentActivity } from "../visit.ts";
import { ActivityStore } from "../visit-store.ts";
import { Rpts_addUnitsToReport } from "./add-units.ts";
import { Rpts_findUnitByCode } from "./adding/find-unit.ts";
import { Rpts_buildExhaustiveAnswers, Rpts_mergeExhaustiveAnswers } from "./exhaustive-answers.ts";
import { Rpts_saveImages } from "./extras/save-images.ts";
import { setNote } from "./extras/set-note.ts";
import { Rpts_leavePhotos } from "./leave-photos.ts";
import { Rpts_lookBack } from "./look-back.ts";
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

/**
 * `yes` to question 1 leads to question 4 and every other answer ends the flow. A number given to
 * question 4 is kept as the value of issue 9 and puts the unit into the section "Check", where
 * question 1 is asked again.
 */
const checked = flowOf(
  question(1, "yes-no", [toQuestion(4, { type: "equals", value: true }), toEnd]),
  question(4, "numeric", [toSection("Check", 1)], { issue: 9 }),
);

beforeAll(openDeviceWithShop);
// Given as a function, so the selected store is looked up when the router asks and not now, before
// a visit has begun.
beforeAll(() => Rout_followVisit(() => ActivityStore.get().selectedStore?.id));
// Whatever visit the test before left running is cancelled first, as the device is opened just
// once for all tests. Steps 7 and 8 hold reports on units, step 9 the one on the location, and
// step 10 is there to be ticked by answers.
beforeEach(async () => {
  await Acti_cancelCurrentActivity();
  await startVisit([
    { id: 7, type: "report" },
    { id: 8, type: "report" },
    { id: 9, type: "process-flow" },
    { id: 10 },
  ]);
});

/**
 * Looks the unit up anew at each call, because an answer may replace the records in the report.
 * Where a unit has several copies, this gives the first one.
 */
const unitOf = (id: number) => ReportState.report.get()!.units.find(({ unit }) => unit.id === id)!;
/**
 * The default is worked out per call, so `questions()` gives the trail as it is at that moment.
 */
const questions = (trail = PF_currentTrail()) => trail.map((step) => step.question);

// Units 11 and 12 go 1, 4 and then 1 again, the last being the question that opens "Check". Unit
// 13 is not selected and stays at its first question, without an issue.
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
  // The row in the database has to match the state on screen after the answer; otherwise a reload
  // would bring back something else.
  expect((await IDB_taskReportRead(7))?.report).toEqual(report);
  // Once the units have moved to a section, the selection is empty and the person is back at the
  // page where units are chosen.
  expect(ReportState.actionUnits.get()).toEqual([]);
  expect(location.hash).toBe("#/report/selectProduct");
});

// The route leads from question 1 to question 1, so the id of the question cannot tell a second
// tap from a true answer to the next question.
test("a second tap does not answer the next question, and an answer that leads nowhere leaves no trace", async () => {
  const flow = flowOf(
    question(1, "yes-no", [toQuestion(1, { type: "equals", value: true, add: { issues: [5] } })]),
  );
  openUnitReport(7, flow, newUnitReport([11]));
  select(11);
  // Both calls start before either has finished. One of them has to be dropped: the trail is [1,
  // 1] and not [1, 1, 1].
  await Promise.all([Rpts_selectAnswer(1, yes), Rpts_selectAnswer(1, yes)]);
  expect(questions()).toEqual([1, 1]);

  // A deep copy, since comparing with the same object would miss a change made in place. No route
  // takes `no`, so the call rejects, and the `yes` after it shows that the failure does not block
  // later answers.
  const before = structuredClone(ReportState.report.get());
  await expect(Rpts_selectAnswer(1, no)).rejects.toThrow("No route of question 1 matches");
  expect(ReportState.report.get()).toEqual(before);
  await Rpts_selectAnswer(1, yes);
  expect(questions()).toEqual([1, 1, 1]);
});

// Answers in step 7 hand units 11 and 12 to the section "Broken" of step 8, whose own report
// already lists unit 12. Taking back must remove what was handed over and spare what step 8 has by
// itself.
test("another answer takes units back from the step that they were handed to, but not what it lists itself", async () => {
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
  // Does for step 8 what opening its report needs: the units routed to it are placed among those
  // it already has. Unit 12 is in both and must not appear twice, which gives [12, 11].
  const open = async ({ sections, units: shown }: UnitReport): Promise<UnitReport> => {
    const placed = Unit_routedSections(8, sections, shown, units, await IDB_routedUnitsReadAll());
    return { ...own, sections: placed.sections, units: placed.displayUnits };
  };
  const report = await open(own);
  expect(report.units.map(({ unit }) => unit.id)).toEqual([12, 11]);
  await IDB_taskReportsWrite([{ id: 8, date: new Date(), report }]);

  // Looking back shortens the trail that is shown, and the old answer is still in it. Giving the
  // same answer again goes on to question 2 and leaves the saved report of step 8 as it was.
  await Rpts_lookBack(0);
  expect(PF_currentTrail()).toEqual([{ question: 1, answer: yes }]);
  await Rpts_selectAnswer(1, yes);
  expect(questions()).toEqual([1, 2]);
  expect((await IDB_taskReportRead(8))?.report).toEqual(report);

  // The one route of question 1 takes any answer, so `no` takes the units back and hands them over
  // again. The saved report is down to its own unit 12 with its answer, and opening it places unit
  // 11 once more.
  await Rpts_lookBack(0);
  await Rpts_selectAnswer(1, no);
  const left = (await IDB_taskReportRead(8))?.report as UnitReport;
  expect(left.units).toEqual(own.units);
  expect((await open(left)).units.map(({ unit }) => unit.id)).toEqual([12, 11]);
});

/**
 * Reads the tick from the running visit. It throws if the visit has no step with this id, so a
 * wrong id cannot pass as "not done".
 */
const isDone = (id: number) =>
  ActivityStore.get().activity!.activities.find((step) => step.id === id)!.completed;

test("a finished step is open again for units that are handed over to it, and stays done once it has them", async () => {
  const flow = flowOf(
    question(1, "yes-no", [toQuestion(2, { move: { activity: 8, section: "Broken" } })]),
    question(2, "numeric", [toEnd]),
  );
  // Saves a report for step 8 that lists just these units, then finishes the step as a person
  // would.
  const finishWith = async (...units: number[]) => {
    await IDB_taskReportsWrite([{ id: 8, date: new Date(), report: newUnitReport(units) }]);
    await Acti_finishTask(8);
  };
  const isDoneAfter = async (unit: number, id: number, answer: ProcessFlowAnswer) => {
    select(unit);
    await Rpts_selectAnswer(id, answer);
    return isDone(8);
  };
  openUnitReport(7, flow, newUnitReport([11, 12]));
  await finishWith(12);
  // Step 8 already lists unit 12, so handing it over brings nothing new and the tick stays. Unit
  // 11 is missing there, so the step has work again.
  expect(await isDoneAfter(12, 1, yes)).toBe(true);
  expect(await isDoneAfter(11, 1, yes)).toBe(false);
  // Now step 8 lists both units. Correcting question 2 from 1 to 2 replays the move that question
  // 1 caused, and this must not open the step again, because unit 11 is already there.
  await finishWith(11, 12);
  // What came before a corrected answer is said again.
  for (const depth of [1, 2]) expect(await isDoneAfter(11, 2, number(depth))).toBe(true);
});

// The two rows differ in who ticked step 7: a person who finished it, or a change such as an
// answer makes. Under "allFixed" the first kind of tick is lost when a unit is added, and the
// second is kept.
test.each([
  ["a person has finished is open again", Acti_finishTask, false],
  [
    "only an answer has ticked stays done",
    (id: number) => Acti_changeActivities([], { complete: [{ id, value: true }] }),
    true,
  ],
])(
  "where all units are to be finished, a step that %s with a unit that is added",
  async (_, tick, isStillDone) => {
    await IDB_unitsWrite([{ id: 13 }]);
    await IDB_unitListsWrite([{ id: 4, name: "Fridges", units: [{ id: 13 }] }]);
    openUnitReport(7, checked, newUnitReport([]));
    // Has to come after the writes above, so that the cached lists know unit 13 and list 4 when
    // the unit is added.
    await Rpts_loadCaches();
    await tick(7);
    await Rpts_addUnitsToReport([13], 4);
    expect(isDone(7)).toBe(true);
    // The same call is made before and after this line, so a different outcome can come only from
    // the completion type.
    ReportState.completionType.set("allFixed");
    await Rpts_addUnitsToReport([13], 4);
    expect(isDone(7)).toBe(isStillDone);
  },
);

// A unit can stand in a report several times, while the step it is handed to knows it by its unit.
// The handover may therefore end only with the last copy that still asks for it.
test("a unit stays in the step that it was handed to as long as one of its copies is handed over", async () => {
  const move = { activity: 8, section: "Broken" };
  const broken = toQuestion(2, { type: "equals", value: true, move });
  const flow = flowOf(question(1, "yes-no", [broken, toEnd]), question(2, "note", [toEnd]));
  const report = newUnitReport([11, 12, 13]);
  // Gives the three records the same unit and leaves each its own instance id, which makes them
  // copies of unit 11.
  for (const copy of report.units) copy.unit = report.units[0]!.unit;
  // The routed row outlives the handover with an empty list of units, so its length is what counts
  // and not whether the row exists.
  const isHandedOver = async () => (await IDB_routedUnitsReadAll())[0]!.section[0]!.units.length > 0;
  openUnitReport(7, flow, report);
  select(11);
  await Rpts_selectAnswer(1, yes);

  const copyAt = (index: number) => ReportState.report.get()!.units[index]!;
  // `select(11)` goes by unit and takes all three copies, so here the selection is set to a single
  // one. After the first and second `no` other copies still hand the unit over; after the third
  // none does.
  for (const [index, isLeft] of [true, true, false].entries()) {
    ReportState.actionUnits.set([copyAt(index)]);
    await Rpts_lookBack(0);
    await Rpts_selectAnswer(1, no);
    expect(await isHandedOver()).toBe(isLeft);
  }

  select(11);
  await Rpts_selectAnswer(1, yes);
  // Removing copy 0 moves the next one to index 0, so the same index serves three times. Again the
  // handover ends with the third copy.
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
  // Unit 11 stands in both sections, unit 13 only in "Loud" and unit 12 only in "Old". A search
  // that stopped at the first section holding unit 11 would find "Loud" and wrongly keep 11 and 12
  // apart.
  report.sections = [holding("Loud", first, third), holding("Old", first, second)];
  openUnitReport(7, checked, report);
  // Each call builds on the selection left by the one before. 12 joins 11 because "Old" holds
  // both; 13 shares no section with 12, so the selection starts over with 13 alone.
  const selectedAfter = (unit: UnitInstance) => {
    Rpts_selectUnit(unit);
    return ReportState.actionUnits.get();
  };
  expect(selectedAfter(first)).toEqual([first]);
  expect(selectedAfter(second)).toEqual([first, second]);
  expect(selectedAfter(third)).toEqual([third]);
});

test("another answer removes the later ones from what the office reads, and keeps photos and notes", async () => {
  openUnitReport(7, checked, newUnitReport([11]));
  const report = ReportState.report.get()!;
  // Stands for what a person added by hand and no answer brought about, which is why it has to
  // survive the correction below.
  report.units[0]!.added = { issues: [3], images: [21], note: "Left door" };
  select(11);
  // Rpts_selectAnswer alone does not enter these answers among those for the office, so the test
  // merges them itself. `cycleId` keeps a second round through the same question apart: the first
  // and third keys below differ just in c0 and c1.
  const tell = async (id: number, answer: ProcessFlowAnswer, cycleId: number) => {
    await Rpts_selectAnswer(id, answer);
    const subject = { type: "units", units: [{ id: 11, instance: "unit 11" }] } as const;
    const given = { label: "", value: answer, activityId: 7, pfNodeId: id, cycleId, subject };
    await Rpts_mergeExhaustiveAnswers(Rpts_buildExhaustiveAnswers(given));
  };
  await tell(1, yes, 0);
  await tell(4, number(12), 0);
  select(11);
  await tell(1, yes, 1);
  const keys = async () => Object.keys((await Rpts_openReportRead())!.exhaustiveAnswers!);
  const all = ["a7p1c0ffqu11uiunit 11", "a7p4c0ffqu11uiunit 11", "a7p1c1ffqu11uiunit 11"];
  expect(await keys()).toEqual(all);

  // Looking back alone removes nothing. The other answer to question 1 then drops the two later
  // entries and takes over the key of the first, and issue 9 from question 4 goes while the
  // hand-made issue 3 keeps its photo and note.
  await Rpts_lookBack(0);
  expect(await keys()).toEqual(all);
  await tell(1, no, 0);
  expect(await keys()).toEqual(all.slice(0, 1));
  expect(unitOf(11).reportedIssues).toEqual([{ issue: { id: 3, images: [21], note: "Left door" } }]);
  expect((await IDB_taskReportRead(7))?.report).toEqual(ReportState.report.get());
});

// Notes come from two sources here, one set by hand between answers and one given as the answer to
// question 2. When answers are replayed after a correction, the hand-made one must keep its place
// in time.
test("a note and photos outlast the correction of answers before them, and stay older than what came after", async () => {
  const flow = flowOf(
    question(1, "numeric", [toQuestion(2)], { issue: 5 }),
    question(2, "note", [toQuestion(3, { remove: { issues: [4] } })]),
    question(3, "yes-no", [toEnd]),
  );
  openUnitReport(7, flow, newUnitReport([11]));
  ReportState.allowedIssues.set(new Set([3, 4]));
  const issues = () =>
    unitOf(11).reportedIssues.map(({ issue }) => [issue.id, issue.value?.content, issue.images, issue.note]);
  const start = async () => {
    select(11);
    await Rpts_startProcessFlow();
  };
  await start();
  await Rpts_selectAnswer(1, number(1));
  await setNote("Old");
  select(11);
  await Rpts_saveImages([], [21]);
  await start();
  // The answer is newer than the note "Old", so "New" wins on both issues. Its route also removes
  // issue 4, which had come with what was added by hand.
  await Rpts_selectAnswer(2, { type: "text", value: "New" });
  expect(issues()).toEqual([
    [5, 1, [21], "New"],
    [3, undefined, [21], "New"],
  ]);

  // Correcting question 1 drops the answer to question 2 and with it both effects: the note falls
  // back to "Old" and issue 4 returns. Photo 21 stays, as it was not part of any answer.
  await Rpts_lookBack(0);
  await Rpts_selectAnswer(1, number(2));
  expect(issues()).toEqual([
    [5, 2, [21], "Old"],
    [3, undefined, [21], "Old"],
    [4, undefined, [21], "Old"],
  ]);
  // Answered again, question 2 still outranks the note made by hand, so "Old" does not come back
  // on top, and issue 4 is removed once more.
  await Rpts_selectAnswer(2, { type: "text", value: "Newer" });
  expect(issues().map(([id, , , note]) => [id, note])).toEqual([
    [5, "Newer"],
    [3, "Newer"],
  ]);
});

// Faults 3 to 6 all come with the photo. Answers then name fault 3 by choice and fault 4 by its
// number, which gives these two a reason of their own to stay.
test("with the last photo go the faults that only came with it", async () => {
  const chosen: ProcessFlowAnswer = { type: "choice", value: [3] };
  const flow = flowOf(
    question(1, "select-issue", [toQuestion(2)]),
    question(2, "numeric", [toEnd], { issue: 4 }),
  );
  openUnitReport(7, flow, newUnitReport([11]));
  ReportState.allowedIssues.set(new Set([3, 4, 5, 6]));
  select(11);
  // The first list is what the unit had before, the second what it has now. An empty second list,
  // as further down, therefore deletes the last photo.
  await Rpts_saveImages([], [21]);
  for (const [id, answer] of [[1, chosen] as const, [2, number(2)] as const]) {
    select(11);
    await Rpts_selectAnswer(id, answer);
  }
  const issues = () => unitOf(11).reportedIssues.map(({ issue }) => issue.id);
  expect(issues()).toEqual([3, 4, 5, 6]);
  select(11);
  await Rpts_saveImages([21], []);
  expect(issues()).toEqual([3, 4]);
  // Correcting an answer rebuilds the faults from the trail, and this must not bring 5 and 6 back
  // now that their photo is gone.
  select(11);
  await Rpts_selectAnswer(2, number(3));
  expect(issues()).toEqual([3, 4]);
});

test("who looks at a finished unit changes nothing, until another answer there takes the place of all since", async () => {
  const broken: ProcessFlowRoute = { ...toEnd, type: "equals", value: true, add: { issues: [5] } };
  openUnitReport(
    7,
    flowOf(question(1, "yes-no", [toQuestion(2)]), question(2, "yes-no", [broken, toEnd])),
    newUnitReport([11, 12]),
  );
  const start = async () => {
    select(11, 12);
    await Rpts_startProcessFlow();
  };
  await start();
  for (const id of [1, 2]) await Rpts_selectAnswer(id, yes);
  await Acti_finishTask(7);
  const step = () => ActivityStore.get().activity?.activities.find(({ id }) => id === 7);
  const finished = ReportState.report.get()!;

  // Starting on a finished unit shows its last question with the answer given. `toBe` checks that
  // looking back leaves the very same report object, so nothing was replaced.
  await start();
  expect(PF_currentTrail().at(-1)).toEqual({ question: 2, answer: yes });
  await Rpts_lookBack(0);
  expect(ReportState.report.get()).toBe(finished);
  // The same answers once more may build new objects, hence `toEqual`, but the content and the
  // tick of the step have to be the same.
  for (const id of [1, 2]) await Rpts_selectAnswer(id, yes);
  expect(ReportState.report.get()).toEqual(finished);
  expect(step()).toMatchObject({ completed: true });

  // The last question of unit 12 gets another answer that also leads to the end. It loses issue 5,
  // unit 11 keeps its own, and with both units still finished the step stays done.
  select(12);
  await Rpts_selectAnswer(2, no);
  expect([11, 12].map((id) => unitOf(id).reportedIssues.length)).toEqual([1, 0]);
  expect(sectionsByName().finish).toHaveLength(2);
  expect(step()).toMatchObject({ completed: true });

  // Another answer to question 1 makes question 2 open again. Unit 12 leaves "finish" for its
  // former section, and the step can no longer count as done.
  select(12);
  await Rpts_lookBack(0);
  await Rpts_selectAnswer(1, no);
  expect(sectionsByName()).toEqual({ sku_4: ["unit 12"], finish: ["unit 11"] });
  expect(step()).toMatchObject({ completed: false });
});

/** What photos that are the answer to question 1 leave behind, on an issue and on its repair. */
const photographed = (value: number[], since: ProcessFlowStep[]) => ({
  processFlow: [{ question: 1, answer: { type: "photo", value } }, ...since],
  reportedIssues: [{ issue: { id: 5, images: value, note: "" }, fix: { id: 8, images: value } }],
});

// A row gives the step, the route taken when there are photos, and the photos per unit before and
// after. Photo 21 is deleted for every unit that shows it: [21, 22], [21, 23], [24] become [22],
// [23], [24]. In the last row the first unit is left with none.
test.each<[string, number, ProcessFlowRoute, number[][], number[][]]>([
  ["of some units", 7, toQuestion(2), [[21, 22], [21, 23], [24]], [[22], [23], [24]]],
  ["of the last question", 7, toEnd, [[21, 22], [23]], [[22], [23]]],
  ["of the location", 9, toQuestion(2), [[21, 22]], [[22]]],
  ["without which one unit goes another way", 7, toQuestion(2), [[21], [21, 23]], [[], [23]]],
])("who deletes a photo %s and leaves loses nothing else", async (_, stepId, next, before, after) => {
  // An answer without photos takes a route of its own, so deleting the last one changes where the
  // unit goes. With photos left, the route is the same as before and later answers can stay.
  const none: ProcessFlowRoute = { ...toQuestion(3), type: "equals", value: [] };
  const flow = flowOf(question(1, "photo", [none, next]));
  const since = next === toEnd ? [] : [{ question: 2, answer: yes }];
  if (stepId === 7) openUnitReport(stepId, flow, newUnitReport(before.map((_, index) => index)));
  else openLocationReport(stepId, flow);
  const units = ReportState.report.get()?.units ?? [];
  // The answered state is written straight into the opened records, along with the matching entry
  // for the office. For the location there are no units, so the location's record is filled and
  // the entry carries no unit.
  for (const [index, value] of before.entries()) {
    Object.assign(units[index] ?? ReportState.location.get()!, photographed(value, since));
    const unit = units[index] && { id: index, instance: units[index].instanceId };
    const told = { label: "", timestamp: "", value: { type: "pendingPhotos", value } };
    const activityIds = { activity: stepId, node: { id: 1 }, unit };
    await Rpts_mergeExhaustiveAnswers({ [index]: { ...told, activityIds } });
  }
  await Acti_finishTask(stepId);
  ReportState.actionUnits.set(units);
  await Rpts_lookBack(0);

  const [shown] = before as [number[]];
  // The callback gives the photos that remain, here those of the first unit without photo 21. The
  // other units are not named; they lose the photo because they share it.
  await Rpts_leavePhotos(1, shown, async () => shown.slice(1), Util_asyncNoop);
  const saved = (await IDB_taskReportRead(stepId))!.report as UnitReport | LocationIssueReport;
  // A unit with photos left keeps its later answers, its issue and its repair. One without is back
  // at question 1 with an empty photo answer and no issue, and that opens the step again.
  const goesOn = after.map(({ length }) => length > 0);
  expect("units" in saved ? saved.units : [saved]).toMatchObject(
    after.map((value, index) =>
      goesOn[index] ? photographed(value, since) : { ...photographed([], []), reportedIssues: [] },
    ),
  );
  const told = Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!);
  expect(told.map(({ value }) => value.value)).toEqual(after);
  expect(isDone(stepId)).toBe(!goesOn.includes(false));
});

test("a replaced photo no longer goes to the office, also when the unit's photos were confirmed before", async () => {
  const flow = flowOf(
    question(1, "numeric", [toQuestion(2)], { issue: 5 }),
    question(2, "photo", [toEnd], { options: { target: "issues" } }),
  );
  openUnitReport(7, flow, newUnitReport([11, 12]));
  select(11, 12);
  await Rpts_selectAnswer(1, number(1));
  await Rpts_selectAnswer(2, { type: "photo", value: [21, 22] });
  select(11);
  await Rpts_saveImages([21, 22], [21, 22, 23]);
  select(12);
  await Rpts_saveImages([21, 22], [21, 22]);
  const told = async () =>
    Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!).map(({ value }) => value.value);

  // Photo 21 is in the old answer and not in the new one, so it leaves the entry of unit 11. Photo
  // 23 came through Rpts_saveImages and stays. Unit 12 still holds 21, so its entry is untouched.
  select(11);
  await Rpts_startProcessFlow();
  await Rpts_selectAnswer(2, { type: "photo", value: [22, 24] });
  expect(await told()).toEqual([
    [22, 23],
    [21, 22],
  ]);
  // Another answer to question 1 drops the photo answer that followed it, so the whole entry of
  // unit 12 disappears and that of unit 11 remains.
  select(12);
  await Rpts_lookBack(0);
  await Rpts_selectAnswer(1, number(2));
  expect(await told()).toEqual([[22, 23]]);
});

test("a finished form that is left without a required answer opens its step again, and its unit", async () => {
  // The question is mandatory, so an empty `depth` makes the form incomplete while "3" and "4" are
  // valid.
  const filled = (depth: string): ProcessFlowAnswer => {
    return { type: "form", value: [form(5, formQuestion(1, "number", { mandatory: true, data: depth }))] };
  };
  const flow = flowOf(question(1, "form", [toEnd]));
  openUnitReport(7, flow, newUnitReport([11]));
  select(11);
  await Rpts_selectAnswer(1, filled("3"));
  await Acti_finishTask(7);
  // The order matters: refilling with "4" keeps unit and step finished, and the empty value after
  // it opens both again. A section without units is missing from the result, hence `undefined`.
  for (const [depth, finished] of [
    ["4", ["unit 11"]],
    ["", undefined],
  ] as const) {
    select(11);
    await Rpts_saveWithoutContinue(1, filled(depth));
    expect(sectionsByName().finish).toEqual(finished);
    expect(isDone(7)).toBe(!!finished);
  }

  openLocationReport(9, flow);
  await Rpts_selectAnswer(1, filled("3"));
  expect(isDone(9)).toBe(true);
  // The end of the flow clears the location from the state. To refill its form, the saved report
  // is read back and laid over the newly opened one.
  const saved = (await IDB_taskReportRead(9))!.report as LocationIssueReport;
  openLocationReport(9, flow);
  ReportState.location.set({ ...ReportState.location.get()!, ...saved });
  await Rpts_saveWithoutContinue(1, filled(""));
  expect(isDone(9)).toBe(false);
});

// Unit 11 is in the report already, so only 13 is new. It comes first in the selection and carries
// the ordering of its list; 11 keeps the record it had, which has none.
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

  // With a default answer, a new unit starts with question 1 already answered. As the list now
  // allows duplicates, 11 is added as a second copy, and the first copy keeps its open question.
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

test("a code finds its unit, also after units could not be read for the one before", async () => {
  await IDB_unitsWrite([{ id: 11, name: "Unit 11", type: 1, data: { code: "A7" } }]);
  await IDB_unitListsWrite([{ id: 4, name: "Fridges", units: [{ id: 11 }] }]);
  await Rpts_loadCaches();
  const find = () => Rpts_findUnitByCode({ unitListId: 4 }, { target: "data", keyName: "code" }, "a7");
  // Just the first read fails, and the next one reaches the database. The second search finding
  // the unit shows that the failed one is not remembered. The code is "A7" and the search "a7", so
  // case does not count.
  vi.spyOn(IDBObjectStore.prototype, "get").mockImplementationOnce(() => {
    throw new Error("The disk does not answer");
  });
  await expect(find()).rejects.toThrow("disk");
  expect(await find()).toMatchObject({ id: 11 });
});

test("what an answer said about steps of the visit holds until it is corrected, for each unit", async () => {
  // Builds the part of a route that ticks step 10 or takes its tick away.
  const complete = (value: boolean) => ({ activity: { complete: [{ id: 10, value }] } });
  const flow = flowOf(
    question(1, "yes-no", [
      toQuestion(2, { type: "equals", value: false, ...complete(true) }),
      toQuestion(3),
    ]),
    question(2, "yes-no", [{ ...toEnd, ...complete(false), type: "equals", value: true }, toEnd]),
    question(3, "yes-no", [toEnd]),
  );
  openUnitReport(7, flow, newUnitReport([11, 12]));
  const step = () => ActivityStore.get().activity!.activities.find(({ id }) => id === 10)!;
  const isDone = () => step().completed;
  // Goes back to a position of one unit's trail and answers the question that is then last, so a
  // position stands for whichever question the unit had there.
  const correct = async (unit: number, position: number, answer: ProcessFlowAnswer) => {
    select(unit);
    await Rpts_lookBack(position);
    await Rpts_selectAnswer(PF_currentTrail().at(-1)!.question, answer);
    return isDone();
  };
  select(11, 12);
  await Rpts_selectAnswer(1, no);
  expect(isDone()).toBe(true);
  await Acti_beginStep(step()); // somebody only looks at it
  // Unit 12 still says "done", but the newer word of unit 11 counts. With `no` at the same place
  // that word is withdrawn, and what question 1 said holds again.
  expect(await correct(11, 1, yes)).toBe(false);
  expect(await correct(11, 1, no)).toBe(true);
  expect(await correct(11, 0, yes)).toBe(true); // the other unit says so still
  expect(await correct(12, 0, yes)).toBe(false);
  // Neither unit says anything about step 10 by now, so no row may be left that could tick it
  // later.
  expect(await IDB_activityOverwritesReadAll()).toEqual([]);

  // Here a person finishes the step after the answer ticked it. Taking the answer back must then
  // leave the tick, as it no longer rests on the answer alone.
  await correct(11, 0, no);
  await Acti_finishTask(10);
  expect(await correct(11, 0, yes)).toBe(true);
});

test("a visit from an older version gets what its answers bring about, and loses what is taken back", async () => {
  const complete = { activity: { complete: [{ id: 10, value: true }] } };
  const broken: ProcessFlowRoute = {
    ...toEnd,
    ...complete,
    type: "equals",
    value: true,
    add: { issues: [5] },
  };
  const report = newUnitReport([11]);
  report.units[0]!.processFlow = [{ question: 1, answer: yes }]; // somebody had gone back to it
  openUnitReport(7, flowOf(question(1, "yes-no", [broken, toEnd])), report);
  select(11);
  // The trail already holds this very answer, but its issue is missing from the report. Giving it
  // again has to bring about the issue, though nothing in the trail changes.
  await Rpts_selectAnswer(1, yes);
  expect(unitOf(11).reportedIssues).toMatchObject([{ issue: { id: 5 } }]);

  // Writes the row back without its `answer`, so the correction that follows has to take back the
  // tick without help from that field.
  const [{ answer: _, ...row }] = (await IDB_activityOverwritesReadAll()) as [ActivityOverwrite];
  await IDB_put(IDB_connection(), "activity_overwrite", row);
  select(11);
  await Rpts_selectAnswer(1, no);
  expect(ActivityStore.get().activity?.activities.find(({ id }) => id === 10)?.completed).toBe(false);
});

/**
 * Any answer to question 7 sets status 1, adds issue 5 and goes on to question 8, whose number is
 * kept on issue 9 and ends the flow.
 */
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
  const step = () => ActivityStore.get().activity?.activities.find(({ id }) => id === 9);
  // Polled, because the step may be ticked a little after the answer's promise has resolved.
  await expect.poll(() => step()?.completed).toBe(true);
});

test("a location's answers stay while somebody looks back, and another one takes their place", async () => {
  openLocationReport(9, visited);
  await Rpts_selectAnswer(7, yes);
  const answered = ReportState.location.get();
  await Rpts_lookBack(0);
  expect(PF_currentTrail()).toEqual([{ question: 7, answer: yes }]);
  await Rpts_selectAnswer(7, yes);
  // `toBe` asks for the same object: an answer that repeats the old one must not replace the
  // location's record.
  expect(ReportState.location.get()).toBe(answered);

  // The second answer is put in by hand, as giving it through Rpts_selectAnswer would end the flow
  // and clear the location.
  const location = {
    ...answered!,
    processFlow: [answered!.processFlow[0]!, { question: 8, answer: number(3) }],
  };
  ReportState.location.set(location);
  await Acti_finishTask(9);
  await Rpts_lookBack(0);
  // The route takes `no` as well, so question 8 is asked anew and its old answer is gone. The
  // status was set by both answers, yet a single update may remain.
  await Rpts_selectAnswer(7, no);
  const step = ActivityStore.get().activity?.activities.find(({ id }) => id === 9);
  expect(step).toMatchObject({ completed: false, finished: false });
  expect(await IDB_reportStatusUpdatesReadAll()).toMatchObject([{ originActivity: 9, statusId: 1 }]);
  expect((await IDB_taskReportRead(9))?.report).toMatchObject({
    processFlow: [
      { question: 7, answer: no },
      { question: 8, answer: null },
    ],
    reportedIssues: [{ issue: { id: 5 } }],
  });
});

// A location has no sections to move to, so it stays at question 7 with its answer. The second
// form must replace the first, or `forms` would hold two entries for one question.
test("a question about a location that stays takes another answer in place of the first", async () => {
  const form = (id: number) => ({ type: "form" as const, value: [{ id, questions: [], locations: [] }] });
  openLocationReport(9, flowOf(question(7, "form", [toSection("Nowhere", 7)])));
  await Rpts_selectAnswer(7, form(1));
  await Rpts_selectAnswer(7, form(2));
  expect(ReportState.location.get()?.forms).toMatchObject([[{ id: 2 }]]);
});

test("a location's answer that cannot be written does not lead on, but is still to be seen", async () => {
  // IndexedDB cannot store a function, so saving this answer fails. `any` gets it past the type
  // check.
  const unwritable: any = { type: "text", value: () => "" };
  // Tried with a route that goes on and one that ends, since both save before they lead anywhere.
  // The trail must still show the answer at question 7, and no step may be ticked.
  for (const route of [toQuestion(8), toEnd]) {
    openLocationReport(9, flowOf(question(7, "yes-no", [route])));
    await expect(Rpts_selectAnswer(7, unwritable)).rejects.toThrow();
    expect(PF_currentTrail()).toEqual([{ question: 7, answer: unwritable }]);
  }
  expect(ActivityStore.get().activity?.activities.some(({ completed }) => completed)).toBe(false);
});
