/*
 * Drives the report pages in a browser through taps and typed text, and checks what is shown, what
 * the state holds and what is stored. A test builds a flow of questions, opens it with `ask`, acts
 * on the page and then polls, since answers are saved asynchronously. State and database are
 * shared by the tests, so each one begins with the old page gone and a new visit. In that visit
 * activity 7 asks about units, 8 is the simple unit page and 9 is about the location.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { confirm } from "../../../test/confirm.tsx";
import { putAway } from "../../../test/put-away.ts";
import { settled } from "../../../test/settled.ts";
import { httpClient } from "../../api/service.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { holdRows, refuseRows } from "../../domain/reports/test-reports.ts";
import {
  PF_currentTrail,
  ReportState,
  Rpts_emitChange,
  Rpts_loadCaches,
  Rpts_resetState,
} from "../../domain/visits/report-state.ts";
import { openDeviceWithShop, startVisit } from "../../domain/visits/test-visit.ts";
import { Rpts_saveReport } from "../../domain/visits/unit-report/save-report.ts";
import {
  flowOf,
  newUnitReport,
  openLocationReport,
  openUnitReport,
  question,
  select,
  toEnd,
  toQuestion,
  toSection,
} from "../../domain/visits/unit-report/test-report.ts";
import { inTurn } from "../../domain/visits/unit-report/turns.ts";
import { Rpts_selectUnit } from "../../domain/visits/unit-report/units/select-units.ts";
import { Acti_cancelCurrentActivity } from "../../domain/visits/visit.ts";
import { ActivityStore } from "../../domain/visits/visit-store.ts";
import { hashHistory } from "../../router/history.ts";
import { Rout_followVisit } from "../../router/visit-location.ts";
import { Shared_registerElements } from "../../shared/register.ts";
import {
  IDB_filesReadAll,
  IDB_issuesWrite,
  IDB_taskReportRead,
} from "../../storage/legacy-db/repositories.ts";
import { photos } from "../../storage/main-db/main-db.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import type { ProcessFlow, ProcessFlowStep } from "../../storage/rows/process-flow.ts";
import { openPage, Routed, tap } from "./unit-report/test-pages.tsx";

beforeAll(async () => {
  Shared_registerElements();
  // A function is passed, so the shop is looked up when it is needed and not once at the start.
  Rout_followVisit(() => ActivityStore.get().selectedStore?.id);
  await openDeviceWithShop();
});
beforeEach(async () => {
  // The old page has to go first: leaving it can still write to the report, which is reset only
  // after that.
  await cleanup();
  Rpts_resetState();
  await Acti_cancelCurrentActivity();
  await startVisit([
    { id: 7, type: "report" },
    { id: 8, type: "simple-unit" },
    { id: 9, type: "process-flow" },
  ]);
});

/**
 * Opens the questions for the given units, all of them selected, or for the location when there
 * are none. The report must be there before the page opens, or the router leads elsewhere.
 */
async function ask(flow: ProcessFlow, ...unitIds: number[]): Promise<void> {
  if (unitIds.length > 0) {
    openUnitReport(7, flow, newUnitReport(unitIds));
    select(...unitIds);
  } else openLocationReport(9, flow);
  await openPage("/report/processFlow");
}

/**
 * The answers along the current trail. The question that is open now counts as undefined.
 */
const given = () => PF_currentTrail().map(({ answer }) => answer?.value);
/**
 * The answers as they are stored for the office, one row for each unit. The last column is
 * undefined for a location.
 */
const copies = async () =>
  Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!).map(({ label, value, activityIds }) => [
    label,
    value.value,
    activityIds.node,
    activityIds.unit?.id,
  ]);
/**
 * A question that leads back to itself, so each answer begins another round of it.
 */
const counts = (id: number) => question(id, "numeric", [toQuestion(id)], { label: "How many?", issue: 9 });

test("two quick taps give one answer, and the office reads what was asked when it was given", async () => {
  const flow = flowOf(question(1, "yes-no", [toQuestion(1)], { label: "Is it clean?" }));
  await ask(flow, 11, 12);
  const yes = page.getByRole("button", { name: "Yes" }).element() as HTMLElement;
  // Plain DOM clicks, both in the same tick: the second one lands before the page can have moved
  // on.
  yes.click();
  (page.getByRole("button", { name: "No" }).element() as HTMLElement).click();
  await expect.element(page.getByText("Step 2")).toBeVisible();
  // One answer for two units makes two rows. Both say true and cycle 0, so the tap on "No" left
  // nothing behind.
  await expect.poll(copies).toEqual([
    ["Is it clean?", true, { id: 1, cycle: 0 }, 11],
    ["Is it clean?", true, { id: 1, cycle: 0 }, 12],
  ]);
  // The same question in its second round is stored with cycle 1, beside the rows of the first.
  await tap("Yes");
  await expect.element(page.getByText("Step 3")).toBeVisible();
  await expect
    .poll(async () => (await copies()).at(-1))
    .toEqual(["Is it clean?", true, { id: 1, cycle: 1 }, 12]);
});

test("in a loop the way back leads round by round, to what was answered in each", async () => {
  await ask(flowOf(counts(1)));
  const field = page.getByRole("spinbutton", { name: "How many?" });
  for (const count of ["5", "6"]) {
    // Waits until the field of the new round is empty. Otherwise "6" could be typed into the round
    // that still shows 5.
    await expect.element(field).toHaveValue(null);
    await field.fill(count);
    await tap("Submit");
  }
  await expect.element(page.getByText("Step 3")).toBeVisible();
  // The step label is the way back: from the open third round to the 6 of the second, and then to
  // the 5 of the first.
  await tap("Step 3");
  await expect.element(field).toHaveValue(6);
  await tap("Step 2");
  await expect.element(field).toHaveValue(5);
  // Submitting the same 5 again leads on to the second round, whose 6 is still there.
  await tap("Submit");
  await expect.element(field).toHaveValue(6);
  expect(ReportState.location.get()!.processFlow.map(({ answer }) => answer?.value)).toEqual([
    5,
    6,
    undefined,
  ]);
});

test("the next question comes up from its top, and the second of two taps does not answer it", async () => {
  // Only the timeouts are faked, so the test decides when a new question begins to take taps,
  // while promises run as usual.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  onTestFinished(() => void vi.useRealTimers());
  await ask(flowOf(question(1, "yes-no", [toQuestion(1)])));
  // Lets the first question become ready for taps.
  vi.advanceTimersByTime(350);
  const main = document.querySelector("main")!;
  // A low page has something to scroll; without this the position of 50 would not hold.
  main.style.height = "100px";
  main.scrollTop = 50;
  await tap("Yes");
  await expect.element(page.getByText("Step 2")).toBeVisible();
  expect(main.scrollTop).toBe(0);
  const { x, y } = page.getByRole("button", { name: "Yes" }).element().getBoundingClientRect();
  // The label of the button that a tap at this point would reach, or undefined while no button can
  // be hit there.
  const hit = () => document.elementFromPoint(x + 50, y + 50)?.closest("button")?.ariaLabel;
  main.style.height = "";
  expect(hit()).toBeUndefined();
  // Once this time has passed, the same point reaches "Yes" again.
  vi.advanceTimersByTime(350);
  await expect.poll(hit).toBe("Yes");
});

test("only a whole number is an answer", async () => {
  await ask(flowOf(counts(1)));
  const field = page.getByRole("spinbutton", { name: "How many?" });
  await field.click();
  await userEvent.keyboard("5-"); // the field gives no text for it
  await tap("Submit");
  await expect.element(page.getByText("Please enter a whole number")).toBeVisible();
  // An empty field and a fraction are refused with different texts.
  for (const [text, refusal] of [
    ["", "Please enter a value"],
    ["2.5", "Please enter a whole number"],
  ] as const) {
    await field.fill(text);
    await tap("Submit");
    await expect.element(page.getByText(refusal)).toBeVisible();
  }
  // A negative whole number is accepted, and only this last submission leaves a row.
  await field.fill("-12");
  await tap("Submit");
  await expect.poll(given).toEqual([-12, undefined]);
  await expect.poll(copies).toEqual([["How many?", -12, { id: 1, cycle: 0 }, undefined]]);
});

test("no more may be chosen than asked for, and no fewer", async () => {
  await IDB_issuesWrite([3, 4, 5].map((id) => ({ id, label: `Fault ${id}` })));
  // Choice 99 has no issue in the database, where only 3, 4 and 5 were written. The two
  // constraints together ask for exactly two.
  const options = { choices: [3, 4, 99, 5], constraints: [{ "min-count": 2 }, { "max-count": 2 }] };
  await ask(flowOf(question(1, "select-issue", [toQuestion(2)], { options }), counts(2)));
  // The issues were written straight to the database, so the caches have to be loaded for their
  // labels.
  await Rpts_loadCaches();
  const option = (id: number) => page.getByRole("checkbox", { name: `Fault ${id}` });
  const toggle = (id: number) => page.getByText(`Fault ${id}`).click();
  await expect.element(page.getByText("Choose 2")).toBeVisible();
  await toggle(5);
  await tap("Submit");
  await expect.element(page.getByText("Please choose at least 2")).toBeVisible();
  // With 5 already ticked, 3 makes two, and the tap on 4 is refused.
  await toggle(3);
  await toggle(4);
  await expect.element(option(4)).not.toBeChecked();
  await tap("Submit");
  // The answer follows the order of the choices and not of the taps: 5 was ticked first, but 3
  // comes first. The stored copy has the labels instead of the ids.
  await expect.poll(given).toEqual([[3, 5], undefined]);
  await expect.poll(async () => (await copies())[0]?.[1]).toEqual(["Fault 3", "Fault 5"]);
});

test("photos are kept as they are taken; one that cannot be kept can be taken again", async () => {
  await ask(flowOf(question(1, "photo", [toQuestion(2)], { options: { target: "issues" } }), counts(2)));
  const take = async () => {
    await expect.element(page.getByRole("button", { name: "Take photo" })).toBeEnabled();
    await tap("Take photo");
  };
  // Writing photos fails until `allow` is called, so the first picture is lost and people are
  // told.
  const allow = refuseRows("photos");
  await take();
  await expect.poll(() => DS_getData().snackbarMessages).toContain("Failed to save photo");
  allow();
  for (const count of [1, 2]) {
    await tap("Take Picture");
    await take();
    await expect.poll(() => page.getByRole("img", { name: "Image" }).elements()).toHaveLength(count);
  }
  // Opening the camera and going back without a picture leaves the two photos as they were.
  await tap("Take Picture");
  await tap("Back");
  await expect.element(page.getByRole("img", { name: "Image" }).nth(1)).toBeVisible();
  await page.getByRole("button", { name: "Delete" }).first().click();
  await confirm("Yes, delete");
  await tap("Submit Photos");
  await expect.poll(given).toEqual([[expect.any(Number)], undefined]);

  const [[kept]] = given() as [number[]];
  const [{ fileName } = { fileName: "" }] = (await IDB_filesReadAll()).filter(
    ({ fileId }) => fileId === kept,
  );
  // Takes away the stored picture but leaves the file record and the answer. The question then
  // says that the photo is gone, and submitting it again keeps the same id.
  await photos().delete(fileName);
  await tap("Step 2");
  await expect.element(page.getByText("This photo is no longer on this device.")).toBeVisible();
  await tap("Submit Photos");
  await expect.poll(given).toEqual([[kept], undefined]);
});

test("photos that nobody has submitted stay with their question, by whichever way it is left", async () => {
  await ask(flowOf(question(1, "yes-no", [toQuestion(2)]), question(2, "photo", [toQuestion(2)])));
  await tap("Yes");
  const photos = page.getByRole("img", { name: "Image" });
  const take = async (count: number) => {
    await expect.element(page.getByRole("button", { name: "Take photo" })).toBeEnabled();
    await tap("Take photo");
    await expect.poll(() => photos.elements()).toHaveLength(count);
  };
  await take(1);
  // Goes back to the first question and answers it again. The photo that was not submitted is
  // still there.
  await tap("Step 2");
  await tap("Yes");
  await expect.poll(() => photos.elements()).toHaveLength(1);
  await tap("Take Picture");
  await take(2);
  await cleanup(); // the phone's own way back
  // Both photos are in the trail already, although nobody has submitted them.
  await expect.poll(given).toEqual([true, [expect.any(Number), expect.any(Number)]]);
  await render(<Routed />);
  await tap("Submit Photos");
  // The question leads to itself, so submitting opens a new round without photos. The one taken
  // there is not in the trail while its page is still open.
  await take(1);
  expect(given()).toEqual([true, [expect.any(Number), expect.any(Number)], undefined]);
});

test("a photo question that is left keeps the photos that are there: none that was deleted, and one that is still being stored", async () => {
  const flow = flowOf(question(1, "photo", [toQuestion(1)], { label: "Door" }));
  // Both units are in the report but only 11 is selected, so a photo that ends up at the wrong
  // unit shows.
  openUnitReport(7, flow, newUnitReport([11, 12]));
  select(11);
  await openPage("/report/processFlow");
  const images = page.getByRole("img", { name: "Image" });
  const photosOf = (index: number) => ReportState.report.get()!.units[index]!.processFlow[0]!.answer?.value;
  const take = async () => {
    await expect.element(page.getByRole("button", { name: "Take photo" })).toBeEnabled();
    await tap("Take photo");
  };
  /** The phone's own way back, to where another unit is selected. */
  const leave = async (release?: () => Promise<unknown>) => {
    // The order matters: the page goes, another unit is selected, and only then may the held
    // storage go on. A photo that arrives late must still go to the unit it was taken for.
    await cleanup();
    select(12);
    await release?.();
    await Rpts_saveReport();
    select(11);
  };
  await take();
  await expect.element(images).toBeVisible();
  await tap("Take Picture");
  const store = holdRows("photos");
  await take();
  // Makes sure that the second photo is still being stored when the page goes.
  await expect.poll(() => document.querySelector(".photo-question.loading")).not.toBeNull();
  await leave(store);
  const both = [expect.any(Number), expect.any(Number)];
  expect([0, 1].map(photosOf)).toEqual([both, undefined]);

  // This time the photos are held while the page reads them. Leaving before they are loaded must
  // not replace the answer with an empty one.
  const read = holdRows("photos");
  await render(<Routed />);
  await leave(read);
  expect(photosOf(0)).toEqual(both);

  await render(<Routed />);
  for (const left of [1, 0]) {
    await page.getByRole("button", { name: "Delete" }).first().click();
    await confirm("Yes, delete");
    await expect.poll(() => images.elements()).toHaveLength(left);
  }
  await leave();
  // Deleting every photo gives an empty list, in the trail and in the stored copy. Unit 12, which
  // was never asked, stays undefined.
  expect([0, 1].map(photosOf)).toEqual([[], undefined]);
  expect(await copies()).toEqual([["Door", [], { id: 1, cycle: 0 }, 11]]);
});

test("a note that nobody has submitted stays with its question: it reports nothing, and takes nothing back", async () => {
  // Following this path reports issue 3 and completes activity 8, so the test can tell a submitted
  // note from one that is merely kept.
  const leak = toQuestion(2, { add: { issues: [3] }, activity: { complete: [{ id: 8, value: true }] } });
  await ask(flowOf(question(1, "note", [leak]), question(2, "yes-no", [toQuestion(1)])), 11, 12);
  const note = page.getByRole("textbox");
  const leave = async (text: string) => {
    await note.fill(text);
    // The phone's own way back, while something else is still being saved.
    await inTurn(async () => {
      await cleanup();
      ReportState.actionUnits.clear(); // as where one tap on a unit begins the questions
    });
    await Rpts_saveReport();
  };
  // The issues of each unit, whether any activity is completed, and the number of stored answers.
  const reported = async () => [
    ReportState.report.get()!.units.map(({ reportedIssues }) => reportedIssues.map(({ issue }) => issue.id)),
    (await Rpts_openReportRead())!.workflow.activities.some(({ completed }) => completed),
    (await copies()).length,
  ];
  await leave("Left door");
  expect(await reported()).toEqual([[[], []], false, 0]);
  // The note belongs to the question of both units, so it comes up with only 12 selected.
  select(12);
  await render(<Routed />);
  await expect.element(note).toHaveValue("Left door");
  await cleanup();
  select(11, 12);
  await render(<Routed />);
  await tap("Submit Note");
  // Now that the note is submitted, both units have the issue, the activity is completed and there
  // is one copy for each unit.
  await expect.poll(reported).toEqual([[[3], [3]], true, 2]);
  await tap("Yes");
  // Two steps back, from the open third step to the note.
  await tap("Step 3");
  await tap("Step 2");
  await leave("Right door");
  // The new text was not submitted, so the trail still has "Left door" and the answer that came
  // after it.
  expect(ReportState.report.get()!.units[0]!.processFlow.map(({ answer }) => answer?.value)).toEqual([
    "Left door",
    true,
    undefined,
  ]);
});

test("a look at another app keeps photos and a note, but answers nothing and takes nothing back", async () => {
  const ticks = toQuestion(2, { activity: { complete: [{ id: 8, value: true }] } });
  await ask(flowOf(question(1, "photo", [ticks]), question(2, "note", [toQuestion(1)])));
  // Reads the database and not the state in memory, because only what is stored would outlive the
  // app. A step shows the type of its answer or, when it has none, its draft.
  const stored = async () => {
    const visit = (await Rpts_openReportRead())!;
    const trail = ((await IDB_taskReportRead(9))?.report as { processFlow?: ProcessFlowStep[] })?.processFlow;
    return {
      photos: Object.values(visit.begunEntries ?? {}).map(({ entry }) => entry.length),
      isTicked: visit.workflow.activities.some(({ completed }) => completed),
      trail: trail?.map(({ answer, draft }) => (answer ? answer.type : draft)),
    };
  };
  const take = async (count: number) => {
    await expect.element(page.getByRole("button", { name: "Take photo" })).toBeEnabled();
    await tap("Take photo");
    await expect.poll(() => page.getByRole("img", { name: "Image" }).elements()).toHaveLength(count);
  };
  await take(1);
  putAway();
  // The photo is kept as a begun entry, while nothing is ticked and no trail is stored yet.
  await expect.poll(stored).toEqual({ photos: [1], isTicked: false, trail: undefined });
  await tap("Submit Photos");
  await page.getByRole("textbox").fill("Left do");
  putAway();
  // Submitting has emptied the begun entries and ticked the activity. The half-written note is
  // there as a draft.
  const answered = { photos: [], isTicked: true, trail: ["photo", "Left do"] };
  await expect.poll(stored).toEqual(answered);

  await tap("Step 2");
  await tap("Take Picture");
  await take(2);
  putAway();
  // Nothing is expected to change here, so a poll would pass at once. The test waits until all
  // saving is done and then looks.
  await settled();
  expect(await stored()).toEqual(answered);
});

test("without a camera people can go on, or try again", async () => {
  await ask(flowOf(question(1, "photo", [toQuestion(2)]), counts(2)));
  const noCamera = vi.spyOn(navigator.mediaDevices, "getUserMedia").mockRejectedValue(new Error("none"));
  // `ask` had opened the page before the camera was made to fail, so the page is opened anew.
  await cleanup();
  await render(<Routed />);
  await expect.element(page.getByText("Sorry, the camera failed.")).toBeVisible();
  noCamera.mockRestore();
  // The camera works again, and the button tries it without leaving the page.
  await tap("Take Picture");
  await expect.element(page.getByRole("button", { name: "Take photo" })).toBeEnabled();
});

test("documents that must be read are opened before people go on, but no address that runs in the app", async () => {
  // Returning null keeps the browser from opening a real tab, while the calls are still recorded.
  const opened = vi.spyOn(window, "open").mockReturnValue(null);
  const sources = ["https://acme.example/a.pdf", "javascript:alert(1)"].map((url, index) => ({
    url,
    fileName: `Sheet ${index}.pdf`,
    fileSize: 1000,
  }));
  await ask(
    flowOf(question(1, "display-pdf", [toQuestion(2)], { options: { sources, mandatory: true } }), counts(2)),
  );
  await tap("Next");
  const warning = page.getByText("Please view the files before continuing");
  await expect.element(warning).toBeVisible();
  await page.getByText("Sheet 0.pdf").click();
  // Tapping this document counts as viewing it, so the warning goes, but its address is never
  // handed to `window.open`.
  await page.getByText("Sheet 1.pdf").click();
  await expect.element(warning).not.toBeInTheDocument();
  await tap("Next");
  await expect.poll(() => PF_currentTrail()).toHaveLength(2);
  expect(opened.mock.calls.map(([url]) => url)).toEqual(["https://acme.example/a.pdf"]);
  opened.mockRestore();
});

test("a document whose address comes late does not come between people and the next question", async () => {
  let answer = (_: string) => {};
  // The executor of a promise runs at once, so `answer` is the real resolver by the time it is
  // called below.
  const late = new Promise<string>((resolve) => {
    answer = resolve;
  });
  const getFile = vi.spyOn(httpClient, "getFile").mockReturnValue(late);
  const sources = [{ url: "https://files.test/api/files/1", fileName: "Sheet.pdf", fileSize: 1000 }];
  await ask(flowOf(question(1, "display-pdf", [toQuestion(2)], { options: { sources } }), counts(2)));
  await page.getByText("Sheet.pdf").click();
  await tap("Next");
  await expect.element(page.getByRole("heading", { name: "How many?" })).toBeVisible();
  // Makes the browser say that no recent tap is in effect, as when an address arrives long after
  // it.
  const isActive = vi.spyOn(navigator.userActivation, "isActive", "get").mockReturnValue(false);
  answer("https://files.test/1");
  // Once this has been asked, the late address has reached the code that would open it. Only then
  // does a closed dialog prove anything.
  await expect.poll(() => isActive).toHaveBeenCalled();
  expect(DS_getData().dialog.props.open).toBe(false);
  isActive.mockRestore();
  getFile.mockRestore();
});

test("the report is left only when it is saved", async () => {
  await ask(flowOf(counts(1)));
  const held = ReportState.location.get()!;
  // IndexedDB cannot clone a function, so saving this report fails.
  ReportState.location.set({ ...held, forms: [[(() => {}) as any]] }); // no database takes it
  await tap("Back");
  const told = "This could not be saved. Please try again.";
  await expect.poll(() => DS_getData().snackbarMessages).toContain(told);
  expect(hashHistory.current()).toBe("/report/processFlow");
  // With the old report back in place, the same tap saves and leaves.
  ReportState.location.set(held);
  await tap("Back");
  await expect.element(page.getByText("/activity/12/selectAction")).toBeVisible();
  expect((await IDB_taskReportRead(9))?.report.type).toBe("location-issue");
});

/**
 * A unit is selected here without the `select` helper that `ask` uses, and the question page then
 * has nothing to show.
 */
function selectWithoutStart(): void {
  openUnitReport(7, flowOf(counts(1)), newUnitReport([11]));
  Rpts_selectUnit(ReportState.report.get()!.units[0]!);
}

// Each row has the address that is opened, the one that people should end up at, and what is
// prepared before.
test.each<[string, string, () => unknown]>([
  ["/report/selectProduct", "/activity/12/selectAction", () => {}],
  ["/report/processFlow", "/location", () => Acti_cancelCurrentActivity()],
  ["/report/addNote", "/report/selectProduct", () => openUnitReport(7, flowOf(), newUnitReport([11]))],
  ["/report/processFlow", "/report/selectProduct", () => selectWithoutStart()],
  ["/report/processFlow", "/report/simple-unit", () => openUnitReport(8, flowOf(), newUnitReport([11]))],
  ["/report/selectProduct", "/report/simple-unit", () => openUnitReport(8, flowOf(), newUnitReport([11]))],
  ["/report/simple-unit", "/report/processFlow", () => openLocationReport(9, flowOf(counts(1)))],
  ["/report/addUnits", "/report/selectProduct", () => openUnitReport(7, flowOf(), newUnitReport([11]))],
])("%s with nothing to show gives way to %s", async (address, expected, prepare) => {
  await prepare();
  const length = history.length;
  await openPage(address);
  await expect.poll(hashHistory.current).toBe(expected);
  // The history has not grown, so the empty page was replaced and the way back does not lead to it
  // again.
  expect(history.length).toBe(length);
});

test("a question of a kind that is not known, or that is gone, leaves the way back", async () => {
  await ask(flowOf(question(1, "hologram", [toEnd])));
  await expect.element(page.getByText("We dont recognise this question type!")).toBeVisible();
  await cleanup();
  await ask(flowOf(question(1, "yes-no", [toSection("Check", 5)])), 11);
  // The flow is emptied while its question is open. The change has to be announced, or the page
  // would not draw itself again.
  ReportState.processFlow.set(flowOf());
  Rpts_emitChange();
  await expect.element(page.getByText("No Question Found")).toBeVisible();
  await tap("Back");
  await expect.poll(hashHistory.current).toBe("/report/selectProduct");
});
