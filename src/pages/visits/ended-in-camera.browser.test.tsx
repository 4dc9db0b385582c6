/*
 * Checks that a picture still reaches its place when the system ends the app while the camera is
 * open. Each test goes as far as the request for a picture, calls endInCamera to lose the pages
 * and the state in memory, renders again, and then hands over the result as a resumed app would
 * get it. The order matters: the result must come after the restart, as it does on a device.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { fakeShell } from "../../base/device/fake-shell.ts";
import { Plat_acceptResumeResult, Plat_recoverPath } from "../../base/device/recovery.ts";
import { testBus } from "../../base/test-bus.ts";
import { holdRows } from "../../domain/reports/test-reports.ts";
import { form, question } from "../../domain/visits/forms/test-forms.ts";
import { reopenCapture } from "../../domain/visits/open-capture.ts";
import { Rpts_resetState } from "../../domain/visits/report-state.ts";
import { Acti_startTask } from "../../domain/visits/start-task.ts";
import { openDeviceWithShop, shop, startVisit } from "../../domain/visits/test-visit.ts";
import { markedUnits } from "../../domain/visits/unit-form/unfinished-units.ts";
import {
  question as ask,
  flowOf,
  newUnitReport,
  openUnitReport,
  select,
  toEnd,
} from "../../domain/visits/unit-report/test-report.ts";
import { Acti_cancelCurrentActivity, Acti_initialise } from "../../domain/visits/visit.ts";
import { ActivityStore } from "../../domain/visits/visit-store.ts";
import { hashHistory } from "../../router/history.ts";
import { Shared_registerElements } from "../../shared/register.ts";
import { IDB_formsWrite, IDB_unitListsWrite, IDB_unitsWrite } from "../../storage/legacy-db/repositories.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import { VisitPages } from "./test-visit-pages.tsx";
import { openPage, Routed, tap } from "./unit-report/test-pages.tsx";

/**
 * atob gives one character for each byte, so the character codes are the bytes of the image.
 */
const bytes = Uint8Array.from(
  atob("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=="),
  (character) => character.charCodeAt(0),
);
/**
 * Never settles, so the camera stays open until a test ends the app. A test that wants a picture
 * at once overrides a single call.
 */
const takePicture = vi.fn(() => new Promise<string>(() => {}));

beforeAll(async () => {
  Shared_registerElements();
  await openDeviceWithShop();
  const file = async () => new File([bytes], "a.png", { type: "image/png" });
  // Any path leads to the same image, so the tests can count pictures but not tell them apart by
  // content.
  const resolveFile = async () => ({ file, remove: async () => {} });
  globalThis.deviceShell = fakeShell("Android", { takePicture, resolveFile }).shell;
});
beforeEach(async () => {
  // Pages of the test before are unmounted first, so they do not react while their visit is
  // cancelled.
  await cleanup();
  takePicture.mockClear();
  await Acti_cancelCurrentActivity();
  // Later tests pick these by position: index 1 is the form and index 2 the unit form.
  await startVisit([
    { id: 7, type: "report", options: { reportModes: ["photo"] } },
    { id: 8, type: "form", options: { formType: "any" } },
    { id: 9, type: "unit-form", options: { formType: "photo" } },
  ]);
});

/** The camera is open, the system ends the app, and the next start goes on where it was. */
async function endInCamera(): Promise<void> {
  // The path is read once the camera has been asked for, and before the state is dropped.
  await expect.poll(() => takePicture).toHaveBeenCalled();
  const path = (await Plat_recoverPath())!;
  await cleanup();
  Rpts_resetState();
  ActivityStore.reset();
  markedUnits.reset();
  // Forgets the call made before the restart, so that a later check for no calls covers the new
  // start alone.
  takePicture.mockClear();
  // The visit has to be back before the capture is reopened, and both come before any page is
  // rendered.
  await Acti_initialise(undefined);
  await reopenCapture(path);
  hashHistory.push(path);
}

const handOver = (result: string) => Plat_acceptResumeResult({ status: "OK", result });
const images = page.getByRole("img", { name: "Image" });

test("photos for a unit that nobody has confirmed are there again, and the last one joins them", async () => {
  openUnitReport(7, flowOf(), newUnitReport([11]));
  await openPage("/report/selectProduct");
  takePicture.mockResolvedValueOnce("/a.png");
  await page.getByRole("button", { name: "unit 11" }).click();
  await tap("Take Picture");
  await expect.poll(() => images.elements().length).toBe(1);
  // endInCamera waits for a call. The one for the first picture would satisfy it before the second
  // had been asked for.
  takePicture.mockClear();
  await tap("Take Picture");
  await endInCamera();
  await render(<Routed />);
  await expect.poll(() => images.elements().length).toBe(1);
  handOver("/b.png");
  await expect.poll(() => images.elements().length).toBe(2);
  await tap("Confirm");
  await expect.poll(hashHistory.current).toBe("/report/selectProduct");
  expect(takePicture).not.toHaveBeenCalled();
});

test("a question cannot be submitted before the photo is back", async () => {
  openUnitReport(7, flowOf(ask(1, "photo", [toEnd])), newUnitReport([11]));
  select(11);
  await openPage("/report/processFlow");
  // Nothing is tapped before this: opening the page has to start the camera itself, or the wait
  // inside would fail.
  await endInCamera();
  handOver("/e.png");
  // Holds back work on the photos until store is called, so the moment between the result and its
  // saving can be looked at.
  const store = holdRows("photos");
  await render(<Routed />);
  await Rpts_openReportRead();
  const submit = page.getByRole("button", { name: "Submit Photos" });
  expect(submit.elements()).toEqual([]);
  await store();
  await expect.element(submit).toBeVisible();
  expect(images.elements().length).toBe(1);
});

test("a form's photo comes to its question, beside what was just typed", async () => {
  const asked = form(5, question(1, "question"), question(6, "image"));
  await IDB_formsWrite([{ ...asked, type: "any", locations: [shop.id] }] as any);
  await Acti_startTask(ActivityStore.get().activity!.activities[1]!, testBus());
  await render(<VisitPages />);
  await page.getByLabelText("Q1", { exact: true }).fill("Two boats");
  await tap("Take a photo");
  await endInCamera();
  await render(<VisitPages />);
  // Checked before the photo is handed over, so the text must have come back through the restart
  // alone.
  await expect.element(page.getByLabelText("Q1", { exact: true })).toHaveValue("Two boats");
  handOver("/c.png");
  await expect.element(page.getByRole("img", { name: "Q6" })).toBeVisible();
  expect(takePicture).not.toHaveBeenCalled();
});

test("once the photo of a unit has come, the others that lack one are still marked", async () => {
  await IDB_formsWrite([{ ...form(6, question(6, "image", { mandatory: true })), type: "photo" }]);
  const unit = { type: 3, parents: [], children: [], data: {} };
  await IDB_unitsWrite([
    { ...unit, id: 11, name: "Pontoon A" },
    { ...unit, id: 12, name: "Pontoon B" },
  ]);
  const units = [{ id: 11 }, { id: 12 }];
  await IDB_unitListsWrite([{ id: 4, name: "Pontoons", locations: [shop.id], units }]);
  await Acti_startTask(ActivityStore.get().activity!.activities[2]!, testBus());
  await render(<VisitPages />);
  // Confirming with no photos taken begins the marking; endInCamera then resets markedUnits.
  await tap("Confirm");
  await tap("Pontoon A");
  await tap("Take a photo");
  await endInCamera();
  await render(<VisitPages />);
  handOver("/d.png");
  await expect.element(page.getByRole("img", { name: "Q6" })).toBeVisible();
  await tap("Confirm");
  // Pontoon A has its photo by now, and Pontoon B must still be marked as lacking one.
  await expect.element(page.getByRole("row", { name: "Pontoon B" })).toHaveClass("error");
});
