/*
 * Checks under which circumstances an entry begun in the open report is found again. The local
 * open function stands for a restart: it builds the report anew, selects one of two placements of
 * the same unit and returns the accessors for its note.
 */
import { beforeAll, expect, test } from "vitest";
import { begunInReport } from "./begun-entry.ts";
import { ReportState } from "./report-state.ts";
import { openDeviceWithShop, startVisit } from "./test-visit.ts";
import { Acti_unitInstanceId } from "./unit-instance.ts";
import { flowOf, newUnitReport, openUnitReport } from "./unit-report/test-report.ts";
import { Acti_cancelCurrentActivity } from "./visit.ts";

beforeAll(openDeviceWithShop);

test("what is begun about a unit is there after a restart, but not for its second placement, nor in another visit", async () => {
  const open = (placement: number, ids = ["first", "second"]) => {
    const report = newUnitReport([11, 11]);
    const units = report.units.map((unit, index) => ({
      ...unit,
      instanceId: Acti_unitInstanceId(ids[index]!),
    }));
    openUnitReport(7, flowOf(), { ...report, units });
    ReportState.actionUnits.set([units[placement]!]);
    return begunInReport("note");
  };
  await startVisit([{ id: 7, type: "report" }]);
  await open(0).keep("Left do", "");
  // The instance ids are new, yet the note is found, because its key holds the unit's id and, from
  // the second placement on, its index: "11" for the first and "11/1" for the second.
  expect(await open(0, ["new", "newer"]).read("")).toBe("Left do");
  expect(await open(1).read("")).toBeUndefined();
  await Acti_cancelCurrentActivity();
  await startVisit([{ id: 7, type: "report" }]);
  expect(await open(0).read("")).toBeUndefined();
});
