/*
 * Tests how the results, flags, statuses and routed units of steps are stored, against the real
 * browser databases. The device is prepared once and a visit with two steps begins before each
 * test, since saving depends on the visit that is open. Most checks read the rows back; where a
 * save is refused without an exception, a mock logger collects the messages.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import {
  IDB_actionTypesWrite,
  IDB_activityOverwritesReadAll,
  IDB_reportStatusUpdatesReadAll,
  IDB_reportStatusUpdatesWrite,
  IDB_routedUnitsReadAll,
  IDB_taskReportsReadAll,
} from "../../storage/legacy-db/repositories.ts";
import { Rpts_openReportRead, Rpts_openReportWrite } from "../../storage/main-db/open-report.ts";
import type { UnitInstanceId } from "../../storage/rows/unit-report.ts";
import type { TaskResult } from "../../storage/rows/visit-results.ts";
import {
  Rpts_reportStatusDeleteForStep,
  Rpts_reportStatusForLocation,
  Rpts_reportStatusLatest,
  Rpts_reportStatusRemoveUnits,
} from "./report-statuses.ts";
import { Unit_routeUnits } from "./routed-units.ts";
import { Acti_addActivitiesOverwrite } from "./step-overwrites.ts";
import { saveTaskReportData } from "./task-reports.ts";
import { openDeviceWithShop, startVisit } from "./test-visit.ts";
import { Acti_unitInstanceId } from "./unit-instance.ts";
import { endShownVisit } from "./visit-store.ts";

const [form, unitForm] = [201, 202];

beforeAll(openDeviceWithShop);
beforeEach(() =>
  startVisit([
    { id: form, type: "form" },
    { id: unitForm, type: "unit-form" },
  ]),
);

/**
 * The answer is of unknown type so that a test can also pass a value that storage cannot take.
 */
const answers = (answer: unknown): TaskResult => ({
  type: "location-form",
  forms: [{ form: 5, note: "", results: [{ question: 1, answer }] }],
});

const saved = async () => (await IDB_taskReportsReadAll()).map(({ id, report }) => [id, report]);

test("a step has one result, of one kind", async () => {
  await saveTaskReportData(form, answers("first"));
  await saveTaskReportData(form, answers("second"));
  const report = vi.fn();
  const issues: TaskResult = { type: "location-issue", processFlow: [], reportedIssues: [], forms: [] };
  // Four refused saves in a row: no data, a step the visit lacks, another kind than the stored
  // result, and a kind that does not fit the step. None of them throws, and the second answer is
  // still the only row.
  await saveTaskReportData(form, undefined, { report });
  await saveTaskReportData(999, answers(""), { report });
  await saveTaskReportData(form, issues, { report });
  await saveTaskReportData(unitForm, answers(""), { report });
  expect(report.mock.calls.map(([message]) => message)).toEqual([
    "Undefined report data while saving the task_report",
    "Trying to save to an action type that doesnt exist",
    "Trying to update a report to a different type",
    "ActionType does not match report",
  ]);
  expect(await saved()).toEqual([[form, answers("second")]]);
});

test("a step keeps its kind while the visit lasts, whatever the office makes of it", async () => {
  // This changes the stored type after the visit has begun. The save still goes by the type the
  // visit started with, so a location form is accepted.
  await IDB_actionTypesWrite([{ id: form, name: "Count", type: "unit-form", options: {} }]);
  await saveTaskReportData(form, answers("counted"));
  expect(await saved()).toEqual([[form, answers("counted")]]);
});

test("what belongs to a visit that another tab has ended is not saved in the one that it has begun", async () => {
  // Only the stored row gets another client id; the page still holds the visit it began. The four
  // writes below must then resolve without leaving a row.
  await Rpts_openReportWrite({ ...(await Rpts_openReportRead())!, clientId: "begun elsewhere" });
  await saveTaskReportData(form, answers("late"));
  const origin = { type: "location", data: 12 } as const;
  await Acti_addActivitiesOverwrite({ origin, activity: unitForm, field: "blocked", value: true });
  await Rpts_reportStatusForLocation(form, 2);
  await Unit_routeUnits([11], form, unitForm, "Found");
  const rows = await Promise.all([
    saved(),
    IDB_activityOverwritesReadAll(),
    IDB_reportStatusUpdatesReadAll(),
    IDB_routedUnitsReadAll(),
  ]);
  expect(rows).toEqual([[], [], [], []]);
});

test("a result that cannot be written is a failure; one that comes after the visit is nothing", async () => {
  // A function cannot be cloned into IndexedDB, so the write itself fails and the promise rejects.
  const unstorable = () => {};
  await expect(saveTaskReportData(form, answers(unstorable))).rejects.toThrow("could not be cloned");
  // The save is deliberately not awaited before the visit ends: it has to be under way at that
  // moment to show that it resolves quietly and stores nothing.
  const late = saveTaskReportData(form, answers("late"));
  endShownVisit();
  await late;
  expect(await saved()).toEqual([]);
});

test("the report takes its status from the last step that has one", async () => {
  expect(await Rpts_reportStatusLatest([form, unitForm])).toBeNull();
  await Rpts_reportStatusForLocation(unitForm, 3);
  // The status of the later step was written first, so the expected 3 shows that the order of the
  // steps passed in decides, not the time of writing. Within one step the newest counts: once 3 is
  // deleted, the result is 2, not 1. Step 999 has no status and is passed over.
  await Rpts_reportStatusForLocation(form, 1);
  await Rpts_reportStatusForLocation(form, 2);
  expect(await Rpts_reportStatusLatest([form, unitForm, 999])).toBe(3);
  await Rpts_reportStatusDeleteForStep(unitForm);
  expect(await Rpts_reportStatusLatest([form, unitForm])).toBe(2);
});

test("units leave the statuses that were set for them", async () => {
  const [one, two] = ["one", "two"].map(Acti_unitInstanceId) as [UnitInstanceId, UnitInstanceId];
  const timestamp = new Date();
  await IDB_reportStatusUpdatesWrite([
    { timestamp, statusId: 1, originActivity: form },
    { timestamp, statusId: 2, originActivity: form, originUnits: [one] },
    { timestamp, statusId: 3, originActivity: form, originUnits: [one, two] },
    { timestamp, statusId: 4, originActivity: unitForm, originUnits: [one] },
  ]);
  const report = vi.fn();
  await Rpts_reportStatusRemoveUnits(form, [one], { report });
  expect(report).toHaveBeenCalledExactlyOnceWith("reportStatus is invalid", expect.anything());
  const left = await IDB_reportStatusUpdatesReadAll();
  // Status 2 loses its only unit and is removed, while 3 keeps the other one. Status 1 names no
  // units and stays as it is, and 4 belongs to another step, so it keeps the same unit.
  expect(left.map(({ statusId, originUnits }) => [statusId, originUnits])).toEqual([
    [1, undefined],
    [3, [two]],
    [4, [one]],
  ]);
});
