/*
 * Tests the pages of form steps and note steps with the visit's store and database underneath. A
 * test starts a step, fills in its page and then checks the address, the stored step, the task
 * reports or the answers gathered for the whole visit. The steps are set up anew before each test,
 * while the forms they show are written once. Most tests mount one page by itself; the one about
 * leaving a finished form mounts the visit's routes, because it has to go back to the list.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { putAway } from "../../../../test/put-away.ts";
import { settled } from "../../../../test/settled.ts";
import { usePageStore } from "../../../app-core/use-page-store.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { testBus } from "../../../base/test-bus.ts";
import { Form_savePhotoAnswer } from "../../../domain/visits/forms/photo-questions.ts";
import { form, question } from "../../../domain/visits/forms/test-forms.ts";
import { Acti_reopenLeftSteps } from "../../../domain/visits/left-steps.ts";
import { Acti_startTask } from "../../../domain/visits/start-task.ts";
import { Acti_changeStep } from "../../../domain/visits/steps.ts";
import { openDeviceWithShop, shop, startVisit } from "../../../domain/visits/test-visit.ts";
import { ActivityStore } from "../../../domain/visits/visit-store.ts";
import { hashHistory } from "../../../router/history.ts";
import { IDB_formsWrite, IDB_taskReportsReadAll } from "../../../storage/legacy-db/repositories.ts";
import { openReports } from "../../../storage/main-db/main-db.ts";
import { Rpts_openReportRead } from "../../../storage/main-db/open-report.ts";
import { VisitPages } from "../test-visit-pages.tsx";
import { Acti_FormActivity } from "./form-activity.tsx";
import { Acti_NoteActivity } from "./note-activity.tsx";

/**
 * The ids follow the order in which the steps are set up, so `steps()` has the forecast at index 0
 * and the note at index 1.
 */
const [forecast, note, receipt, soundings] = [101, 102, 103, 104];
/**
 * Shared by the stored form and the test that saves an answer to this same question directly.
 */
const signature = question(1, "signature", { mandatory: true });

beforeAll(async () => {
  await openDeviceWithShop();
  const wind = question(1, "text", { label: "Wind", mandatory: true });
  // The range ends at 9: a depth of 7 or 8 is accepted, 50 is not.
  const depth = question(1, "number", { label: "Depth", mandatory: true, validation: { range: { end: 9 } } });
  // The `type` of a form is what a step names as `formType` in its options, which is how each step
  // gets its own form here.
  await IDB_formsWrite([
    { ...form(5, wind), name: "Forecast", type: "forecast", locations: [shop.id] },
    { ...form(6, signature), type: "receipt", locations: [shop.id] },
    { ...form(7, depth), type: "soundings", locations: [shop.id] },
  ]);
});
beforeEach(async () => {
  await cleanup();
  const options = { formType: "forecast", generateTimelineNote: true };
  await startVisit([
    { id: forecast, type: "form", options },
    { id: note, type: "note" },
    { id: receipt, type: "form", options: { formType: "receipt" } },
    { id: soundings, type: "form", options: { formType: "soundings" } },
  ]);
});

const withId = <Step extends { id: number }>(steps: readonly Step[], stepId: number) =>
  steps.find(({ id }) => id === stepId)!;

/**
 * Goes by the id and not by the type of the step: the note gets the note page, the other three get
 * the form page.
 */
function StepPage({ id }: { id: number }) {
  usePageStore(ActivityStore);
  const Page = id === note ? Acti_NoteActivity : Acti_FormActivity;
  return <Page header={null} actionType={withId(ActivityStore.get().actionTypes, id)} />;
}

/** Starts the step and shows its page. */
async function open(id: number) {
  // Awaited, so that the page is rendered for the first time with the step already started.
  await Acti_startTask(withId(ActivityStore.get().activity!.activities, id), testBus());
  return render(<StepPage id={id} />);
}

/**
 * Without `exact` the name would also match the button "Confirm Signature" on a form with a
 * signature.
 */
const tick = page.getByRole("button", { name: "Confirm", exact: true });
const confirm = () => tick.click();
const wind = page.getByRole("textbox", { name: "Wind" });
const steps = async () => (await Rpts_openReportRead())!.workflow.activities;
const results = async () => (await IDB_taskReportsReadAll()).map(({ id, report }) => [id, report]);
/**
 * Stands for the whole list of task reports: one entry, for the forecast, with form 5 and the
 * answer to its question 1. A report of another step would make the comparison fail.
 */
const result = (answer: string) => [
  [forecast, { type: "location-form", forms: [{ form: 5, note: "", results: [{ question: 1, answer }] }] }],
];

test("forms are done when nothing is missing, and are told in the timeline", async () => {
  await open(forecast);
  // Confirmed while the mandatory field is still empty: the page stays and names what is missing.
  await confirm();
  await expect.element(page.getByText("This field is mandatory")).toBeVisible();
  await wind.fill("Calm");
  await confirm();
  await expect.poll(() => location.hash).toBe("#/activity/12/selectAction");
  // Read once without polling, because the address changes only after the answers have been saved.
  expect(await results()).toEqual(result("Calm"));
  expect((await steps())[0]).toMatchObject({ completed: true, note: "Wind  \n    - Calm  \n\n" });
  expect(Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!)).toMatchObject([
    { label: "Wind", value: { value: "Calm" } },
  ]);
});

test("forms are kept while people fill them in, and when they go away", async () => {
  const { unmount } = await open(forecast);
  await wind.fill("Storm");
  // The step has no `form` before the first save, hence the optional step in the path.
  const kept = async () => (await steps())[0]!.form?.[0].questions[0].data;
  await expect.poll(kept).toBe("Storm"); // as after a sudden end of the app
  expect(await results()).toEqual(result("Storm"));
  await wind.fill("Gale");
  // Follows the typing at once, so "Gale" must be stored by the leaving itself if the saving
  // during typing has not come to it yet.
  await unmount();
  await expect.poll(kept).toBe("Gale");
  expect(await results()).toEqual(result("Gale"));
  await open(forecast);
  await expect.element(wind).toHaveValue("Gale");
  // Keeping answers is not confirming them, so the step stays open.
  expect((await steps())[0]).toMatchObject({ completed: false });
});

test("whoever leaves a form on a full device reads that it is lost", async () => {
  const { unmount } = await open(forecast);
  // Set up after the step has been opened, so that the start still gets stored and the failure
  // meets only what is typed afterwards.
  vi.spyOn(openReports(), "put").mockRejectedValue(new Error("The disk is full"));
  onTestFinished(() => void vi.restoreAllMocks());
  await wind.fill("Storm");
  await unmount();
  await expect
    .poll(() => DS_getData().snackbarMessages)
    .toContain("This could not be saved. Please try again.");
});

// The form is first finished with 7 and then left with one of these. An empty depth lacks a
// mandatory answer and 50 is beyond the range, so both open the step again; 8 is valid and leaves
// it done.
test.each([
  ["", false],
  ["50", false],
  ["8", true],
])("a finished form that is left with the depth '%s' is done: %s", async (answer, isDone) => {
  const depth = page.getByLabelText("Depth");
  const start = () => Acti_startTask(withId(ActivityStore.get().activity!.activities, soundings), testBus());
  const step = async () => withId(await steps(), soundings);
  const isListShown = () => expect.element(page.getByText(`Step ${soundings}`)).toBeVisible();
  // The routes are needed here, as the test goes from the form to the list and back by address.
  await render(<VisitPages />);
  await start();
  await depth.fill("7");
  await confirm();
  await isListShown();

  await start();
  await depth.fill(answer);
  // Waits until the new depth is stored before leaving. An emptied field may have no `data`, which
  // counts as the empty text.
  await expect.poll(async () => (await step()).form[0].questions[0].data ?? "").toBe(answer);
  expect((await step()).completed).toBe(true); // they may still be typing
  history.back();
  await isListShown();
  await Acti_reopenLeftSteps(); // the list has asked for it, too
  expect((await step()).completed).toBe(isDone);
});

test("forms wait for the signature that is being stored when somebody finishes them", async () => {
  await open(receipt);
  // Deliberately not awaited, so that the form is finished while the signature is still on its way
  // to storage.
  const saving = Form_savePhotoAnswer(signature, "data:image/png;base64,AA==");
  // Clicks the element directly. A click through the locator first waits until the button is
  // ready, which could give the signature time to arrive.
  (tick.element() as HTMLElement).click();
  await expect.poll(() => location.hash).toBe("#/activity/12/selectAction");
  // The id that the saving yields must be in the collected answer, which is so only if finishing
  // has waited for it.
  expect(Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!)).toMatchObject([
    { value: { type: "pendingPhotos", value: [await saving] } },
  ]);
});

test("whoever goes elsewhere while a step is being finished stays there", async () => {
  // The last value is the index of the step among the stored ones.
  for (const [id, field, at] of [
    [forecast, wind, 0],
    [note, page.getByRole("textbox", { name: "Add note" }), 1],
  ] as const) {
    await cleanup();
    await open(id);
    await field.fill("Calm");
    (tick.element() as HTMLElement).click();
    // Runs right after the click in the same turn, so people are already elsewhere while the step
    // is being saved.
    hashHistory.replace("/search");
    await expect.poll(async () => (await steps())[at]!.completed).toBe(true);
    // The step is stored before the page would lead on, so a late change of address gets its
    // chance before the check.
    await settled();
    expect(hashHistory.current()).toBe("/search");
  }
});

test("a note finishes its step, and is there again", async () => {
  await open(note);
  await page.getByRole("textbox", { name: "Add note" }).fill("Ring twice");
  await confirm();
  await expect.poll(() => location.hash).toBe("#/activity/12/selectAction");
  expect((await steps())[1]).toMatchObject({ completed: true, note: "Ring twice" });
  expect(Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!)).toMatchObject([
    { label: `Step ${note}`, value: { value: "Ring twice" } },
  ]);
  await cleanup();
  await open(note);
  await expect.element(page.getByRole("textbox", { name: "Add note" })).toHaveValue("Ring twice");
});

test("a half-written note is there again after the end of the app, until it is emptied or another one has taken its place", async () => {
  const text = page.getByRole("textbox", { name: "Add note" });
  // Lists what has been typed but not confirmed, without the keys it is stored under.
  const begun = async () =>
    Object.values((await Rpts_openReportRead())!.begunEntries ?? {}).map(({ entry }) => entry);
  const endWith = async (entry: string) => {
    await text.fill(entry);
    putAway();
    // An emptied field leaves no entry at all, rather than an entry with an empty text.
    await expect.poll(begun).toEqual(entry ? [entry] : []);
    await cleanup(); // people have not gone to another page
    await open(note);
  };
  await open(note);
  await endWith("Ring tw");
  await expect.element(text).toHaveValue("Ring tw");
  expect((await steps())[1]).toMatchObject({ completed: false });
  await endWith("");
  await expect.element(text).toHaveValue("");
  await endWith("Ring th");
  await cleanup();
  // Gives the step a note by another way while "Ring th" is still kept as begun. The page must
  // then show "Knock", as the begun text belongs to the note before it.
  await Acti_changeStep(note, { note: "Knock" });
  await open(note);
  await expect.element(text).toHaveValue("Knock");
});
