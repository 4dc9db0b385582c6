/*
 * Follows units from the step that hands them over into the report of the step that receives them,
 * and back out again. The helper that opens a report merges the stored handovers into given
 * sections and units, as a reopening does; saving the result gives the removal something to
 * change. Each test starts from a new visit with three steps and without earlier handovers.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { IDB_routedUnitsReadAll, IDB_taskReportRead } from "../../storage/legacy-db/repositories.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import type { ReportSection, UnitInstance, UnitReport } from "../../storage/rows/unit-report.ts";
import { Unit_removeRoutedUnits, Unit_routedSections, Unit_routeUnits } from "./routed-units.ts";
import { saveTaskReportData } from "./task-reports.ts";
import { openDeviceWithShop, shop, startVisit } from "./test-visit.ts";
import { Acti_unitInstanceId, Unit_createInstance } from "./unit-instance.ts";
import {
  Rpts_buildExhaustiveAnswers,
  Rpts_mergeExhaustiveAnswers,
} from "./unit-report/exhaustive-answers.ts";

const [origin, third, destination] = [6, 7, 8];
const units = [11, 12, 13].map((id) => ({ id }));

beforeAll(openDeviceWithShop);
beforeEach(() => startVisit([origin, third, destination].map((id) => ({ id, type: "report" }))));

const yes = { type: "boolean", value: true } as const;

/**
 * The last argument makes it a unit that the step lists itself. That is what keeps it, with its
 * answers, when a handover of the same unit is withdrawn.
 */
const listed = (id: number): UnitInstance => ({
  ...Unit_createInstance(Acti_unitInstanceId(`own ${id}`), { id }, { id }, 4),
  processFlow: [{ question: 1, answer: yes }],
});

const section = (name: string, ...units: UnitInstance[]): ReportSection => ({
  name,
  label: name,
  type: "ready",
  addUnits: false,
  collapse: false,
  sectionProducts: units.map(({ instanceId }) => instanceId),
});

/** Opens the report of the destination as it is, or was saved. */
async function open(sections: ReportSection[], shown: UnitInstance[]): Promise<UnitReport> {
  const placed = Unit_routedSections(destination, sections, shown, units, await IDB_routedUnitsReadAll());
  return {
    type: "report",
    storeId: shop.id,
    reportType: "ADVANCE",
    sections: placed.sections,
    units: placed.displayUnits,
  };
}

/**
 * One row per section: its name, then the unit ids in the order of the section, such as ["ready",
 * 12, 11].
 */
const idsIn = ({ sections, units }: UnitReport) =>
  sections.map(({ name, sectionProducts }) => [
    name,
    ...sectionProducts.map((id) => units.find(({ instanceId }) => instanceId === id)?.unit.id),
  ]);

const shown = async () => ((await IDB_taskReportRead(destination))!.report as UnitReport).units;

test("units taken back leave the step that they were handed to, but not what it lists itself", async () => {
  // Unit 12 is listed already, so only 11 gets a new instance from the handover.
  await Unit_routeUnits([11, 12], origin, destination, "Check");
  await saveTaskReportData(destination, await open([section("ready", listed(12))], [listed(12)]));
  for (const { unit, instanceId } of await shown()) {
    const subject = { type: "units", units: [{ id: unit.id, instance: instanceId }] } as const;
    const given = { activityId: destination, label: String(unit.id), value: yes, subject };
    await Rpts_mergeExhaustiveAnswers(Rpts_buildExhaustiveAnswers(given));
  }
  await Unit_removeRoutedUnits(origin, [11, 12]);
  const saved = (await IDB_taskReportRead(destination))!.report as UnitReport;
  expect(saved.units).toEqual([listed(12)]);
  expect(Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!)).toMatchObject([{ label: "12" }]);

  // A withdrawn unit can be handed over again: 11 is no longer among the saved units, so it is
  // added anew behind 12.
  await Unit_routeUnits([11, 12], origin, destination, "Check");
  const reopened = await open(saved.sections, saved.units);
  expect(reopened.units.map(({ unit }) => unit.id)).toEqual([12, 11]);
});

test("a unit that two steps have handed over stays until both take it back", async () => {
  await Unit_routeUnits([11], origin, destination, "Check");
  await Unit_routeUnits([11], third, destination, "Check");
  await saveTaskReportData(destination, await open([], []));
  // The row of the third step still names 11, so the saved report keeps the unit until that row
  // lets go of it, too.
  await Unit_removeRoutedUnits(origin, [11]);
  expect(await shown()).toMatchObject([{ unit: { id: 11 } }]);
  await Unit_removeRoutedUnits(third, [11]);
  expect(await shown()).toEqual([]);
});

test("handed units stand in the section of their name, once, as long as they exist", async () => {
  // Five handovers at once for three pairs of steps must give three rows, without one call
  // overwriting what another has just added. Unit 99 is not among the known units.
  await Promise.all([
    Unit_routeUnits([11, 12], origin, destination, "ready"),
    Unit_routeUnits([12, 13], origin, destination, "ready"),
    Unit_routeUnits([11, 99], origin, destination, "Check"),
    Unit_routeUnits([13, 99], third, destination, "Check"),
    Unit_routeUnits([11], origin, third, "Check"),
  ]);
  expect(await IDB_routedUnitsReadAll()).toHaveLength(3);
  const report = await open([section("ready", listed(12))], [listed(12)]);
  // Unit 12 stands there already, so "ready" gains 11 and 13. For "Check" nothing remains to be
  // added, as 11 and 13 are shown by then and 99 is unknown, so that section is not made.
  expect(idsIn(report)).toEqual([["ready", 12, 11, 13]]);
  expect(idsIn(await open(report.sections, report.units))).toEqual([["ready", 12, 11, 13]]);
  expect(idsIn(await open([], []))).toEqual([["ready", 11, 12, 13]]);
  await Unit_removeRoutedUnits(origin, [11, 12, 13]);
  // The origin's row is left with 99 only, which is skipped; 13 comes from the third step, and now
  // under "Check".
  expect(idsIn(await open([], []))).toEqual([["Check", 13]]);
});
