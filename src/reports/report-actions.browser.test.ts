/*
 * Takes two of three units through a small question flow and checks the state in memory, the
 * stored report and the address afterwards. The visit is cancelled and started again before each
 * test, so that no report state is carried over by way of an open visit.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { openDeviceWithShop, startVisit } from "../activities/test-visit.ts";
import { Acti_cancelCurrentActivity } from "../activities/visit.ts";
import { IDB_taskReportRead } from "../storage/legacy-db/repositories.ts";
import { ReportState } from "./report-state.ts";
import { Rpts_selectAnswer } from "./select-answer.ts";
import {
  flowOf,
  newUnitReport,
  number,
  openUnitReport,
  question,
  sectionsByName,
  select,
  toEnd,
  toQuestion,
  toSection,
  yes,
} from "./test-report.ts";

/**
 * Yes to question 1 leads to question 4, and any other answer ends the flow. Any number given to 4
 * reports issue 9 and moves the unit to the section "Check".
 */
const checked = flowOf(
  question(1, "yes-no", [toQuestion(4, { type: "equals", value: true }), toEnd]),
  question(4, "numeric", [toSection("Check", 1)], { issue: 9 }),
);

beforeAll(openDeviceWithShop);
beforeEach(async () => {
  await Acti_cancelCurrentActivity();
  await startVisit([
    { id: 7, type: "report" },
    { id: 8, type: "report" },
    { id: 9, type: "process-flow" },
  ]);
});

/**
 * Lists the question numbers in a unit's trail, whose last entry is the question still to be
 * answered.
 */
const trailOf = (id: number) =>
  ReportState.report
    .get()!
    .units.find(({ unit }) => unit.id === id)!
    .processFlow.map((step) => step.question);

// Units 11 and 12 answer 1 and 4 and then stand at question 1 again in their new section, hence
// `[1, 4, 1]`. Unit 13 was not selected and keeps `[1]`.
test("units are led through the questions together, and saved after each answer", async () => {
  openUnitReport(7, checked, newUnitReport([11, 12, 13]));
  select(11, 12);
  await Rpts_selectAnswer(1, yes);
  await Rpts_selectAnswer(4, number(12));

  expect(sectionsByName()).toEqual({ sku_4: ["unit 13"], Check: ["unit 11", "unit 12"] });
  expect([11, 12, 13].map(trailOf)).toEqual([[1, 4, 1], [1, 4, 1], [1]]);
  const issue = { id: 9, value: { type: "number", content: 12 }, images: [], note: "" };
  const report = ReportState.report.get()!;
  expect(report.units.map(({ reportedIssues }) => reportedIssues)).toEqual([[{ issue }], [{ issue }], []]);
  expect((await IDB_taskReportRead(7))?.report).toEqual(report);
  expect(ReportState.actionUnits.get()).toEqual([]);
  expect(location.hash).toBe("#/report/selectProduct");
});
