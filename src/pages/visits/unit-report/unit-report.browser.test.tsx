/*
 * Runs the report pages in a real browser, from the tap to the stored report. The tests share one
 * device and its database; before each of them the page is taken down, the report state reset and
 * a new visit started with steps 7 and 8. A test then puts a report and a flow into the state with
 * `openUnitReport`, opens an address and taps. What follows is checked in three places: the live
 * `ReportState`, the report saved for the step, and the readable answers for the office.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { cleanup } from "vitest-browser-react";
import { confirm } from "../../../../test/confirm.tsx";
import { acme, ann, setSignIn } from "../../../../test/signed-in-device.ts";
import { UI_closeDialog } from "../../../app-core/ui/dialog.tsx";
import { DS_setData } from "../../../base/store/data-store.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { testBus } from "../../../base/test-bus.ts";
import { holdRows } from "../../../domain/reports/test-reports.ts";
import { ReportState, Rpts_loadCaches, Rpts_resetState } from "../../../domain/visits/report-state.ts";
import { Acti_startTask } from "../../../domain/visits/start-task.ts";
import { openDeviceWithShop, startVisit } from "../../../domain/visits/test-visit.ts";
import { readyAddUnits } from "../../../domain/visits/unit-form/added-units.ts";
import { Rpts_scanBarcode } from "../../../domain/visits/unit-report/adding/code-lookup.ts";
import { Rpts_readyAddUnits } from "../../../domain/visits/unit-report/adding/ready-add-units.ts";
import {
  flowOf,
  newUnitReport,
  no,
  openUnitReport,
  question,
  sectionOf,
  sectionsByName,
  toEnd,
  toQuestion,
  toSection,
} from "../../../domain/visits/unit-report/test-report.ts";
import { Acti_cancelCurrentActivity } from "../../../domain/visits/visit.ts";
import { ActivityStore } from "../../../domain/visits/visit-store.ts";
import { hashHistory } from "../../../router/history.ts";
import { Shared_registerElements } from "../../../shared/register.ts";
import {
  IDB_taskReportRead,
  IDB_unitListsWrite,
  IDB_unitsWrite,
  IDB_unitTypesWrite,
} from "../../../storage/legacy-db/repositories.ts";
import { pointsAwardedEvents } from "../../../storage/main-db/main-db.ts";
import { Rpts_openReportRead } from "../../../storage/main-db/open-report.ts";
import type { UnitReport } from "../../../storage/rows/unit-report.ts";
import { button, openPage, tap } from "./test-pages.tsx";
import { reportModes } from "./units/report-modes.ts";

beforeAll(async () => {
  Shared_registerElements();
  await openDeviceWithShop();
});
// The old page goes first, so that it does not redraw while its state is reset. Cancelling the
// visit comes before starting one, so each test begins with both steps untouched.
beforeEach(async () => {
  await cleanup();
  Rpts_resetState();
  await Acti_cancelCurrentActivity();
  const options = { reportModes: ["issue", "photo", "note"] };
  await startVisit([
    { id: 7, type: "report", options },
    { id: 8, type: "simple-unit", options: { defaultAnswer: no } },
  ]);
});

/**
 * Yes at question 1 meets the condition and leads to question 4; No falls through to the end. A
 * number at question 4 puts the unit into the section "Check" and reports issue 9 with that
 * number.
 */
const checked = flowOf(
  question(1, "yes-no", [toQuestion(4, { type: "equals", value: true }), toEnd], { label: "Is it loud?" }),
  question(4, "numeric", [toSection("Check", 1)], { label: "How loud?", issue: 9 }),
);
/**
 * Looks the unit up afresh at each call, so it shows the report as it is after the latest tap. An
 * id that is not in the report makes the reading of its issues throw.
 */
const unitOf = (id: number) => ReportState.report.get()!.units.find(({ unit }) => unit.id === id)!;
const issuesOf = (id: number) => unitOf(id).reportedIssues.map(({ issue }) => issue);
const sectionBox = (name: string) => page.getByRole("checkbox", { name, exact: true });
/**
 * Reads what is in the database, not what is in memory, and gives undefined when the step has no
 * saved report.
 */
const saved = async (stepId: number) => (await IDB_taskReportRead(stepId))?.report as UnitReport | undefined;
const entries = async () => Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!);
/**
 * Each readable answer as a pair of unit id and value, which makes the expectations below short.
 */
const told = async () =>
  (await entries()).map(({ value, activityIds }) => [activityIds.unit.id, value.value]);

test("units go through the questions together, are asked on where they stopped, and can go back", async () => {
  openUnitReport(7, checked, newUnitReport([11, 12]));
  await openPage("/report/selectProduct");
  // The section's box selects both units at once, so the answers that follow count for both.
  await sectionBox("sku_4").click();
  await tap("Start");
  await tap("Yes");
  await page.getByRole("spinbutton").fill("12");
  await tap("Submit");
  await expect.element(page.getByText("Check (2)")).toBeVisible();

  await sectionBox("Check").click();
  await tap("Start");
  // Step 3 and not step 1: the two answers given before stay on the trail, and the questions go on
  // after them.
  await expect.element(page.getByText("Step 3")).toBeVisible();
  // Being asked again does not yet move the units out of their section.
  expect(sectionsByName()).toEqual({ Check: ["unit 11", "unit 12"] });
  expect([11, 12].map(issuesOf)).toMatchObject([[{ id: 9, value: { content: 12 } }], [{ id: 9 }]]);
  // A tap on the step that is shown leads back to the one before it, from 3 to 2 and then from 2
  // to 1.
  await tap("Step 3");
  await tap("Step 2");
  await expect.element(page.getByText("Step 1")).toBeVisible();
  // Going back alone takes nothing away. Issue 9 stays until another answer is given.
  expect([11, 12].map(issuesOf)).toMatchObject([[{ id: 9 }], [{ id: 9 }]]);
  await expect.element(button("Yes")).toHaveAttribute("aria-pressed", "true");
  await tap("No");
  await expect.element(page.getByText("finish (2)")).toBeVisible();
  // No leads to the end and past question 4, so the issue that came from the number is gone from
  // both units.
  expect([11, 12].map(issuesOf)).toEqual([[], []]);
});

test("each unit keeps its own photos, and gets those that are taken for several", async () => {
  // Emptied because the test counts the events at its end and the database outlives a single test.
  await pointsAwardedEvents().clear();
  const user = { ...ann, privs: { app: ["gamification" as const] } };
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user });
  const report = newUnitReport([11, 12]);
  const issue = (images: number[]) => [{ issue: { id: 9, images, note: "" } }];
  // Unit 11 begins with two photos and unit 12 with one, so a list shared by mistake would show.
  report.units[0]!.reportedIssues = issue([901, 902]);
  report.units[1]!.reportedIssues = issue([903]);
  openUnitReport(7, checked, report);
  ReportState.allowedIssues.set(new Set([5]));
  await openPage("/report/selectProduct");
  await sectionBox("sku_4").click();
  await tap("Take Picture");
  // The first button belongs to photo 901, the first of unit 11; 902 must survive.
  await page.getByRole("button", { name: "Delete" }).first().click();
  await confirm("Yes, delete");
  // The first tap of this name opened the photos. This one, tapped among them, opens the camera.
  await tap("Take Picture");
  await tap("Take photo");
  await expect.element(page.getByRole("img", { name: "Image" })).toBeVisible();
  await tap("Confirm");
  await expect.element(page.getByText("finish (2)")).toBeVisible();

  // The id of the new photo is known only once it is taken. It is read from unit 12, behind 903,
  // and must be the same on unit 11.
  const taken = issuesOf(12)[0]!.images[1]!;
  expect([11, 12].map(issuesOf)).toMatchObject([
    [{ id: 9, images: [902, taken] }],
    [{ id: 9, images: [903, taken] }],
  ]);
  // The saved report must equal the one in memory, not merely contain the new photo.
  expect((await saved(7))?.units).toEqual(ReportState.report.get()!.units);
  // The office gets one answer per unit, with the unit's whole list and not just the new photo.
  expect(await told()).toEqual([
    [11, [902, taken]],
    [12, [903, taken]],
  ]);
  await expect
    .poll(() => DS_getData().snackbarMessages)
    .toEqual(["You have earned 8 points for using images"]);
  // One event, although the photo went to two units.
  expect(await pointsAwardedEvents().toArray()).toMatchObject([{ pointIncrease: 8 }]);
});

test("whoever leaves a unit's photos unconfirmed reads that a deleted one comes back", async () => {
  const report = newUnitReport([11]);
  // Photo 901 lies in `added`, where it is not yet confirmed.
  report.units[0]!.added = { issues: [], images: [901] };
  openUnitReport(7, checked, report);
  await openPage("/report/selectProduct");
  await tap("Unit 11");
  // The dialog's label is the question it asks, so comparing it tells the two wordings apart.
  const asked = () => DS_getData().dialog.props["aria-label"];
  await tap("Take Picture");
  await tap("Delete");
  await confirm("Yes, delete");
  await tap("Take Picture");
  await expect.element(button("Take photo")).toBeVisible();
  history.back(); // from the camera to the photos, of which none is left
  await expect.element(button("Take photo")).not.toBeInTheDocument();
  // This second step back would leave the photos, so it is the one that asks.
  history.back();
  await expect.poll(asked).toBe("Discard your changes? Deleted photos will come back.");
  await confirm("Discard");
  await expect.poll(hashHistory.current).toBe("/report/selectProduct");

  await tap("Take Picture");
  await tap("Take Picture");
  // Holds back the writing of photos until `store` is called, which gives time to leave while one
  // is on its way.
  const store = holdRows("photos");
  await tap("Take photo");
  await expect.element(button("Take photo")).not.toBeInTheDocument();
  // Asks to leave, then closes the dialog without confirming, so the page stays and the same can
  // be tried again. Nothing was deleted this time, hence the shorter question.
  const goBack = async () => {
    await tap("Back");
    await expect.poll(asked).toBe("Discard your changes?");
    UI_closeDialog();
  };
  await goBack(); // the photo is still being stored
  await store();
  await expect.element(page.getByRole("img", { name: "Image" })).toBeVisible();
  // Asks once more now that the photo is stored: stored is not yet confirmed.
  await goBack();
});

test("a note is on the units and in the visit beside their photos", async () => {
  openUnitReport(7, checked, newUnitReport([11]));
  ReportState.allowedIssues.set(new Set([5]));
  ReportState.report.get()!.units[0]!.reportedIssues = [{ issue: { id: 9, images: [901], note: "" } }];
  await openPage("/report/selectProduct");
  await tap("Unit 11");
  await tap("Add notes");
  await page.getByRole("textbox").fill("Left door");
  await tap("Confirm");
  await expect.element(page.getByText("finish (1)")).toBeVisible();
  await expect.element(button("Unit 11")).toHaveAttribute("aria-pressed", "false"); // the next tap is about another
  await tap("Unit 11");
  await tap("Take Picture");
  // Confirms the photos without taking a new one, so 901 is what the unit has.
  await tap("Confirm");
  const note = "Left door";
  // The note must reach issue 9 without taking its photo away, and still be there after the photos
  // were confirmed.
  await expect
    .poll(async () => (await saved(7))?.units[0]?.reportedIssues)
    .toMatchObject([{ issue: { id: 9, images: [901], note } }, { issue: { id: 5, images: [], note } }]);
  // Note and photos are two answers about the same unit; the later one must not replace the
  // earlier.
  await expect.poll(told).toEqual([
    [11, note],
    [11, [901]],
  ]);
});

test("a code finds the unit that has it, or that the location's barcodes name", async () => {
  // Units 10 and 11 have no usable code, and the "(" of unit 12 would break a regular expression
  // if it were put in as it is.
  const codes = { 10: "", 11: undefined, 12: "(", 13: "45", 14: "MB-9" };
  await IDB_unitsWrite(
    Object.entries(codes).map(([id, code]) => ({
      id: Number(id),
      type: 1,
      name: `Unit ${id}`,
      data: { code },
    })),
  );
  const units = Object.keys(codes).map((id) => ({ id: Number(id) }));
  await IDB_unitListsWrite([{ id: 4, name: "Fridges", units }]);
  openUnitReport(7, checked, newUnitReport([]));
  await Rpts_loadCaches();
  // The unit's code takes the place of CODE. For unit 13 this gives ^012345, with which 01234599
  // begins.
  ReportState.location.set({ id: 12, name: "Shop", barcodeFormat: "^0123CODE" } as any);
  const [section] = ReportState.report.get()!.sections;
  const option = { target: "data", keyName: "code" };
  // Neither may find anything: "0123" would fit unit 10 if its empty code were filled into the
  // format, and an empty scan would equal that code.
  for (const code of ["0123", ""]) {
    await Rpts_scanBarcode(section!, option, { scan: async () => code });
    expect(DS_getData().dialog.props).toMatchObject({ open: true, title: "No match" });
    UI_closeDialog();
  }
  // The first code is found through the location's format. The second is unit 14's own code, in
  // other letter case and with a space behind it. The lists grow from one to two units, so the
  // failed scans before added nothing.
  for (const [code, ids] of [
    ["01234599", [13]],
    ["mb-9 ", [13, 14]],
  ] as const) {
    await Rpts_scanBarcode(section!, option, { scan: async () => code });
    await expect.poll(() => ReportState.report.get()!.units.map(({ unit }) => unit.id)).toEqual(ids);
  }
  expect(DS_getData().dialog.props.open).toBe(false);
});

test("each tap turns a unit's answer round, and the office reads how they stand at the end", async () => {
  const report = newUnitReport([11, 12]);
  // Both units start from No, so an odd number of taps ends at Yes.
  for (const unit of report.units) unit.processFlow = [{ question: 1, answer: no }];
  const pills = [{ content: [{ type: "text", value: "Lit" }] }];
  const lit = flowOf(
    question(1, "yes-no", [{ ...toEnd, type: "equals", value: true, display: pills }, toEnd]),
  );
  openUnitReport(8, lit, report);
  await openPage("/report/simple-unit");
  const tile = page.getByRole("button", { name: "Unit 11" });
  // Clicks the element directly, without waiting in between, so that the taps come faster than the
  // saving. From No they lead to Yes, No and Yes.
  for (const _ of [1, 2, 3]) (tile.element() as HTMLElement).click();
  await expect.element(tile).toHaveTextContent("LitUnit 11");
  // The pill hangs on the route for Yes, so unit 11 has one and unit 12, still at No, has none.
  await expect
    .poll(async () => (await saved(8))?.units.map(({ infoPills }) => infoPills.length))
    .toEqual([1, 0]);
  // Taken before Confirm, to open the same flow and report again further down.
  const { processFlow, report: turned } = ReportState;
  const [flow, held] = [processFlow.get()!, turned.get()!];
  await tap("Confirm");
  await expect.poll(hashHistory.current).toBe("/activity/12/selectAction");
  expect(await told()).toEqual([
    [11, true],
    [12, false],
  ]);

  // Opened a second time, now without Confirm. A single tap turns unit 12 from No to Yes, and its
  // earlier answer for the office is replaced, not joined by a second one.
  openUnitReport(8, flow, held);
  hashHistory.push("/report/simple-unit");
  await tap("Unit 12");
  await expect.poll(told).toEqual([
    [11, true],
    [12, true],
  ]);
});

test("what is tapped just before another step opens counts", async () => {
  const report = newUnitReport([11]);
  report.units[0]!.processFlow = [{ question: 1, answer: no }];
  openUnitReport(8, flowOf(question(1, "yes-no", [toEnd])), report);
  await openPage("/report/simple-unit");
  const click = (name: string) => (button(name).element() as HTMLElement).click();
  // Three taps and Confirm without a pause, so the step is left while their saving may still be
  // going on.
  for (const name of ["Unit 11", "Unit 11", "Unit 11", "Confirm"]) click(name);
  hashHistory.replace("/activity/12/selectAction");
  const steps = () => ActivityStore.get().activity!.activities;
  // Opens step 7 while step 8 may not be finished, which puts another report into the shared
  // state.
  await Acti_startTask(steps()[0]!, testBus());
  expect(ReportState.actionType.get()?.id).toBe(7);
  expect(hashHistory.current()).toBe("/report/selectProduct");
  // Step 8 is completed in the background, after the person has moved on.
  await expect.poll(() => steps().find(({ id }) => id === 8)?.completed).toBe(true);
  // The answer must be saved under step 8, where it was given, with the third tap counted: No
  // became Yes, No and Yes.
  expect((await saved(8))?.units).toMatchObject([{ processFlow: [{ answer: { value: true } }] }]);
  expect(await told()).toEqual([[11, true]]);
});

test("a step is left and finished only when its report is written", async () => {
  const report = newUnitReport([11]);
  // IndexedDB cannot clone a function, so writing this report fails.
  openUnitReport(7, checked, { ...report, storeId: (() => 12) as any }); // no database takes it
  await openPage("/report/selectProduct");
  for (const way of ["Back", "Confirm"]) {
    await tap(way);
    await expect
      .poll(() => DS_getData().snackbarMessages)
      .toContain("This could not be saved. Please try again.");
    expect(hashHistory.current()).toBe("/report/selectProduct");
    // Emptied after each way, so that Confirm has to bring up its own message and cannot pass on
    // the one from Back.
    DS_setData("CleanseDataCleared", () => ({ snackbarMessages: [] }));
  }
  const isDone = () => ActivityStore.get().activity?.activities.find(({ id }) => id === 7)?.completed;
  expect(isDone()).toBeFalsy();
  // The same report without the function, which can be written.
  ReportState.report.set(report);
  // Notes at each change of address whether the step is done. The single `true` at the end means
  // one change, and a step completed before it.
  const onArrival: unknown[] = [];
  onTestFinished(hashHistory.listen(() => onArrival.push(isDone())));
  await tap("Confirm");
  await expect.poll(hashHistory.current).toBe("/activity/12/selectAction");
  expect(onArrival).toEqual([true]);
});

test("the phone's Back leads from a finished report to the steps of the visit, past nothing empty", async () => {
  // Lays the visit's page under the report, so there is a place for Back to lead to.
  hashHistory.replace("/activity/12/selectAction");
  openUnitReport(7, checked, newUnitReport([11]));
  hashHistory.push("/report/selectProduct");
  await openPage("/report/selectProduct");
  await tap("Unit 11");
  await tap("Start");
  await tap("No");
  await expect.element(page.getByText("finish (1)")).toBeVisible();
  await tap("Unit 11");
  await tap("Start");
  // The first round left the questions by finishing them, this one leaves by Back. Neither may
  // leave an entry in the history.
  await tap("Back");
  await expect.element(page.getByText("finish (1)")).toBeVisible();
  // Once for the page itself, however often the questions were opened from it.
  history.back();
  await expect.poll(hashHistory.current).toBe("/activity/12/selectAction");

  hashHistory.push("/report/selectProduct");
  await tap("Confirm");
  await expect.poll(hashHistory.current).toBe("/activity/12/selectAction");
  history.back();
  // Going back takes effect later, and the address was already the expected one before it. Without
  // waiting for the event, the next line would pass before anything had happened.
  await new Promise((resolve) => addEventListener("popstate", resolve, { once: true }));
  await expect.poll(hashHistory.current).toBe("/activity/12/selectAction");
});

test("whoever goes elsewhere while something is saved or prepared stays there", async () => {
  await IDB_unitsWrite([{ id: 11, type: 1, name: "Unit 11" }]);
  await IDB_unitListsWrite([{ id: 4, name: "Fridges", units: [{ id: 11 }] }]);
  // Watches for a late step back, which would take the person away from the page they had chosen.
  const back = vi.spyOn(history, "back");
  onTestFinished(() => back.mockRestore());
  // Opens a page with unit 11 already selected, as if it had been tapped.
  const open = (address: string) => {
    openUnitReport(7, checked, newUnitReport([11]));
    ReportState.actionUnits.set(ReportState.report.get()!.units);
    return openPage(address);
  };
  // Each start is left waiting while the address changes. When it is through, it must not navigate
  // any more.
  for (const start of [() => Rpts_readyAddUnits(4), () => readyAddUnits(4), reportModes.issue.start]) {
    await open("/report/selectProduct");
    const started = start();
    hashHistory.replace("/location");
    await started;
    expect(hashHistory.current()).toBe("/location");
  }
  // The count is that of all answers so far: the note leaves one, and the photos add a second to
  // it.
  for (const [address, count] of [
    ["/report/addNote", 1],
    ["/report/addPhoto/issues?screen=gallery", 2],
  ] as const) {
    await cleanup();
    await open(address);
    ReportState.actionUnits.get()[0]!.added = { issues: [], images: [901] };
    const confirm = page.getByRole("button", { name: "Confirm" });
    // The direct click below does not wait for the button as `tap` would, so it must be enabled
    // first.
    await expect.element(confirm).not.toHaveAttribute("aria-disabled", "true");
    (confirm.element() as HTMLElement).click(); // at once: the save may be over before a slower tap returns
    hashHistory.replace("/location");
    // The new answer shows that the save got through. Checked earlier, a missing step back would
    // prove nothing.
    await expect.poll(entries).toHaveLength(count);
    expect(back).not.toHaveBeenCalled();
  }
});

test("what a list offers can be added, whatever of it the device knew when the step was opened", async () => {
  await IDB_unitTypesWrite([{ id: 1, name: "Fridge", parents: [] }]);
  // Unit 98 is never written to the device. List 4 also names unit 14, while list 5 has nothing
  // else.
  await IDB_unitListsWrite([
    { id: 4, name: "Fridges", units: [{ id: 98 }, { id: 14 }] },
    { id: 5, name: "Lost", units: [{ id: 98 }] },
  ]);
  const report = newUnitReport([]);
  report.sections = [4, 5].map((id) => sectionOf({ name: `sku_${id}`, unitListId: id, addUnits: true }));
  openUnitReport(7, checked, report);
  await Rpts_loadCaches();
  // Written after the caches were loaded, so unit 14 can be offered only if the device is asked
  // again.
  await IDB_unitsWrite([{ id: 14, type: 1, name: "Unit 14" }]);
  hashHistory.replace("/activity/12/selectAction");
  hashHistory.push("/report/selectProduct");
  await openPage("/report/selectProduct");
  // The last section uses list 5, whose one unit is unknown, so the page says that there is
  // nothing to add.
  await page.getByRole("button", { name: "Add", exact: true }).last().click();
  await expect.element(page.getByText("There is nothing to add.")).toBeVisible();
  await tap("Back");
  await page.getByRole("button", { name: "Add", exact: true }).first().click();
  await page.getByText("Unit 14").click();
  await tap("Add 1 Fridge");
  await expect.element(page.getByText("sku_4 (1)")).toBeVisible();
  // One step back reaches the visit, although the page for adding was opened twice.
  history.back();
  await expect.poll(hashHistory.current).toBe("/activity/12/selectAction");
});
