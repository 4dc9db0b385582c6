/*
 * Opens report and simple-unit steps in a real browser and checks what reaches ReportState, the
 * address and the saved results. The device, with its shop, units, list and flow, is set up once,
 * while the visit starts anew before each test. Most tests go through Acti_readyReportTask, save
 * or route something, and open the step again to see what is restored. The last one calls
 * Rpts_selectStore directly.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import {
  IDB_locationsWrite,
  IDB_processFlowsWrite,
  IDB_taskReportRead,
  IDB_unitListsWrite,
  IDB_unitsWrite,
} from "../../../storage/legacy-db/repositories.ts";
import type { ProcessFlowRoute } from "../../../storage/rows/process-flow.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";
import { ReportState } from "../report-state.ts";
import { Unit_routeUnits } from "../routed-units.ts";
import { saveTaskReportData } from "../task-reports.ts";
import { openDeviceWithShop, shop, startVisit } from "../test-visit.ts";
import { flowOf, no, question, toEnd, yes } from "../unit-report/test-report.ts";
import { Rpts_toggleSimpleUnit } from "../unit-report/units/toggle-simple-unit.ts";
import { ActivityStore } from "../visit-store.ts";
import { Acti_readyReportTask } from "./ready-report-task.ts";
import { Rpts_selectStore } from "./select-location.ts";

/**
 * No test opens the step `other`: it hands units over, or is ticked by a route.
 */
const [report, toggles, other] = [101, 102, 103];

beforeAll(async () => {
  await openDeviceWithShop();
  await IDB_locationsWrite([{ ...shop, address1: "1 Quay", city: "Penhallow", xCoord: 0, yCoord: 0 }]);
  // Unit 12 is on the device but in no list, so it can come into a report only when another step
  // hands it over.
  await IDB_unitsWrite([{ id: 11 }, { id: 12 }]);
  await IDB_unitListsWrite([{ id: 4, name: "Machines", locations: [shop.id], units: [{ id: 11 }] }]);
  await IDB_processFlowsWrite([flowOf(question(1, "yes-no", [toEnd]))]);
});
beforeEach(() =>
  startVisit([
    {
      id: report,
      type: "report",
      options: { issues: [5], completion: { type: "allFixed" }, processFlow: 1 },
    },
    { id: toggles, type: "simple-unit", options: { processFlow: 1, defaultAnswer: yes } },
    { id: other, type: "report" },
  ]),
);

const stepOf = (id: number): ActionType => ActivityStore.get().actionTypes.find((step) => step.id === id)!;
const units = () => ReportState.report.get()!.units.map(({ unit }) => unit.id);

test("a report step opens with the units of the location, and later as it was saved", async () => {
  await Acti_readyReportTask(stepOf(report), "ADVANCE");
  expect(location.hash).toBe("#/report/selectProduct");
  expect(units()).toEqual([11]);
  expect([...ReportState.allowedIssues.get()]).toEqual([5]);
  // Nothing was saved about the location, so its flow stands at the first question, without an
  // answer.
  expect(ReportState.location.get()).toMatchObject({
    id: shop.id,
    address: "1 Quay, Penhallow",
    mapAddress: "Harbour shop,1 Quay,Penhallow",
    processFlow: [{ question: 1, answer: null }],
  });

  // The report is saved without units on purpose. If the step were built from the lists again,
  // unit 11 would come back; as it is restored, the routed unit 12 is the only one.
  const saved = { ...ReportState.report.get()!, units: [] };
  await saveTaskReportData(report, saved);
  await Unit_routeUnits([12], other, report, "ready");
  await Acti_readyReportTask(stepOf(report), "ADVANCE");
  expect(units()).toEqual([12]);
});

test("units that are only switched have an answer from the start", async () => {
  await Acti_readyReportTask(stepOf(toggles), "SIMPLE");
  expect(location.hash).toBe("#/report/simple-unit");
  expect(ReportState.report.get()).toMatchObject({
    reportType: "SIMPLE",
    units: [{ unit: { id: 11 }, processFlow: [{ question: 1, answer: yes }] }],
  });
  // Completion is taken from the options of steps of type "report" only.
  expect(ReportState.completionType.get()).toBeUndefined();

  // The saved answer now differs from the default. Opened again, unit 11 must keep its "no", while
  // unit 12, handed over without an answer, gets the default "yes".
  const [turned] = ReportState.report.get()!.units;
  turned!.processFlow = [{ question: 1, answer: no }];
  await saveTaskReportData(toggles, ReportState.report.get());
  await Unit_routeUnits([12], other, toggles, "ready");
  await Acti_readyReportTask(stepOf(toggles), "SIMPLE");
  expect(ReportState.report.get()).toMatchObject({
    units: [
      { unit: { id: 11 }, processFlow: [{ question: 1, answer: no }] },
      { unit: { id: 12 }, processFlow: [{ question: 1, answer: yes }] },
    ],
  });
});

test("a look at units that have no first answer leaves nothing for the office", async () => {
  // Without a default answer the report is returned before the first save, so no result exists for
  // the step.
  await Acti_readyReportTask({ ...stepOf(toggles), options: { processFlow: 1 } }, "SIMPLE");
  expect(units()).toEqual([11]);
  expect(await IDB_taskReportRead(toggles)).toBeUndefined();
});

test("what the first answers of units bring about is taken back with them, however often the step was opened", async () => {
  // A "yes" takes this route and completes the step `other`; a different answer falls through to
  // `toEnd`.
  const ticks: ProcessFlowRoute = {
    ...toEnd,
    type: "equals",
    value: true,
    activity: { complete: [{ id: other, value: true }] },
  };
  // The flow is read from storage at each opening, so it has to be written before the step opens.
  await IDB_processFlowsWrite([flowOf(question(1, "yes-no", [ticks, toEnd]))]);
  const isTicked = () => ActivityStore.get().activity!.activities.find(({ id }) => id === other)!.completed;
  // The first opening saves the units with their ids, and the second restores them. Had they been
  // built anew, they would have other ids, and switching one would not take back the tick that the
  // first opening set.
  for (const _ of ["open", "open again"]) await Acti_readyReportTask(stepOf(toggles), "SIMPLE");
  expect(isTicked()).toBe(true);
  await Rpts_toggleSimpleUnit(ReportState.report.get()!.units[0]!.instanceId);
  expect(isTicked()).toBe(false);
});

test("what one step found at the location is not in the next one's report", async () => {
  const found = {
    type: "location-issue",
    processFlow: [{ question: 1, answer: yes }],
    reportedIssues: [{ issue: { id: 5, images: [], note: "" } }],
    forms: [[]],
  } as const;
  // The clone gives the state its own copy, so the expectation below still compares with the
  // untouched original.
  await Rpts_selectStore(shop.id, structuredClone(found) as any);
  expect(ReportState.location.get()).toMatchObject({ reportedIssues: found.reportedIssues, forms: [[]] });
  // The location is already held and is not read again, yet its answers, issues and forms have to
  // be replaced by empty ones.
  await Rpts_selectStore(shop.id);
  expect(ReportState.location.get()).toMatchObject({ reportedIssues: [], forms: [] });
});
