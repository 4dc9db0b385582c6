/*
 * Tests steps that ask for a form about each unit, from the table of units through the single
 * forms to the page for adding units. `open` writes a unit list, starts a visit with one such step
 * and renders the visit's pages; the other helpers then press buttons as people do. The tests look
 * at three stored things: whether the step is done, which forms are begun but not confirmed, and
 * which answers were collected. The address is shared by the whole browser page, so the order of
 * clicks, waits and changes of address matters.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { type Locator, page } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { confirm } from "../../../test/confirm.tsx";
import { settled } from "../../../test/settled.ts";
import { testBus } from "../../base/test-bus.ts";
import { Form_savePhotoAnswer, Form_setCameraFailed } from "../../domain/visits/forms/photo-questions.ts";
import { form, question } from "../../domain/visits/forms/test-forms.ts";
import { Acti_reopenLeftSteps } from "../../domain/visits/left-steps.ts";
import { Acti_startTask } from "../../domain/visits/start-task.ts";
import { Acti_changeActivities } from "../../domain/visits/steps.ts";
import { openDeviceWithShop, shop, startVisit } from "../../domain/visits/test-visit.ts";
import { UF_addUnitsToUnitForm } from "../../domain/visits/unit-form/added-units.ts";
import { Acti_initialise } from "../../domain/visits/visit.ts";
import { ActivityStore } from "../../domain/visits/visit-store.ts";
import { hashHistory } from "../../router/history.ts";
import { Rout_toUnitFormActivity } from "../../router/routes/activity.ts";
import {
  IDB_formsWrite,
  IDB_taskReportRead,
  IDB_unitListsWrite,
  IDB_unitsWrite,
  IDB_unitTypesWrite,
} from "../../storage/legacy-db/repositories.ts";
import { Rpts_openReportChange, Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import type { UnitFormReport } from "../../storage/rows/visit-results.ts";
import { VisitPages } from "./test-visit-pages.tsx";

/**
 * The `total` makes the table add up the answers of the units.
 */
const boats = question(1, "number", { label: "Boats", mandatory: true, display: { summary: "total" } });
/**
 * The key is the same as that of the known value in the test about added units, which is how this
 * value reaches the field.
 */
const depth = question(1, "text", { label: "Depth", smartData: { key: "Depth", target: "unit" } });
const unit = (id: number, name: string) => ({ id, name, type: 3, parents: [], children: [], data: {} });
/**
 * Lacks the id and the name, which `open` adds along with the units a test wants.
 */
const list = { locations: [shop.id], units: [{ id: 11 }, { id: 12 }] };

beforeAll(async () => {
  await openDeviceWithShop();
  await IDB_unitTypesWrite([{ id: 3, name: "Pontoon", parents: [] }]);
  await IDB_unitsWrite([unit(11, "Pontoon A"), unit(12, "Pontoon B")]);
  await IDB_formsWrite([
    { ...form(5, boats), type: "count" },
    { ...form(6, depth), type: "depth" },
  ]);
});
// Removes only the pages. A test gets its fresh visit from its own call of `open`.
beforeEach(cleanup);

/** Starts the step for a list of units, which people may have to fill themselves. */
async function open(own: { addUnits?: boolean; formType?: string; units?: { id: number }[] } = {}) {
  const units = own.units ?? list.units;
  await IDB_unitListsWrite([{ ...list, units, id: 4, name: "Pontoons", data: { addUnits: own.addUnits } }]);
  const options = { formType: own.formType ?? "count", targetUnitTypeId: 3 };
  await startVisit([{ id: 101, type: "unit-form", options }]);
  await start();
}

async function start() {
  await startStep();
  await render(<VisitPages />);
}

/**
 * Separate from the rendering, as a test whose pages are still mounted only has to start the step:
 * the pages follow the address.
 */
const startStep = () => Acti_startTask(ActivityStore.get().activity!.activities[0]!, testBus());

/** Earlier versions did not note it. */
const forgetStepOfBegunForms = () =>
  Rpts_openReportChange(ActivityStore.get().visitId, (visit) => {
    // Takes `step` out of each begun form and keeps the rest, so the stored forms look as if the
    // step had not been noted.
    const begun = Object.entries(visit.begunForms!).map(([id, { step: _, ...forms }]) => [id, forms]);
    return { ...visit, begunForms: Object.fromEntries(begun) };
  });

/**
 * Has to be exact: "Add" would otherwise match "Add 1" as well, and "Pontoon A" would match
 * "Remove Pontoon A".
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
/**
 * The name of a row goes on with its answers, so only its beginning is compared.
 */
const row = (name: string) => page.getByRole("row", { name: new RegExp(`^${name}`) });
const isDone = async () => (await Rpts_openReportRead())!.workflow.activities[0]!.completed;
const isIncomplete = async () => !!(await Rpts_openReportRead())!.workflow.activities[0]!.isIncomplete;
/**
 * Needs a stored report for step 101, and fails if the step has not been saved yet.
 */
const saved = async () => ((await IDB_taskReportRead(101))!.report as UnitFormReport).displayUnits;

async function count(name: string, boats: string) {
  await button(name).click();
  await page.getByLabelText("Boats").fill(boats);
  await button("Confirm").click();
  // The cells are read without a gap, so 12 boats give "Pontoon A12". Waiting for this also makes
  // sure that the table is back before the next click.
  await expect.element(row(name)).toHaveTextContent(`${name}${boats}`);
}

/**
 * The number counts the picked units, so the button has this name only while exactly one is picked
 * or the count begins with 1.
 */
const addOne = page.getByRole("button", { name: /^Add 1/ });

async function pickFirst() {
  await button("Add").click();
  await page.getByRole("checkbox").first().click();
}

async function addFirst() {
  await pickFirst();
  await addOne.click();
  await expect.element(row("Pontoon A")).toBeVisible();
}

/** Leads back to the steps, and tells whether this one is done. */
async function leave(name: string) {
  await button(name).click();
  // Once the address has changed, the reopening below can be awaited and its outcome read without
  // polling.
  await expect.poll(() => location.hash).toBe("#/activity/12/selectAction");
  await Acti_reopenLeftSteps(); // the list has asked for it, too
  return isDone();
}

test("a step about units is done when the form of each is", async () => {
  await open();
  await count("Pontoon A", "12");
  // Pontoon B has no answer yet, so it alone is marked and the step stays open.
  await button("Confirm").click();
  await expect.element(row("Pontoon B")).toHaveClass("error");
  await expect.element(row("Pontoon A")).not.toHaveClass("error");
  expect(await isDone()).toBe(false);
  await count("Pontoon B", "3.5");
  // The total of 12 and 3.5, which also shows that fractions are kept.
  await expect.element(page.getByRole("cell", { name: "15.5" })).toBeInTheDocument();
  await button("Confirm").click();
  await expect.poll(() => location.hash).toBe("#/activity/12/selectAction");
  expect(await isDone()).toBe(true);
});

test("units that lack something are marked until the next tick, also while people look at one of them", async () => {
  await open();
  const marked = () =>
    page
      .getByRole("row")
      .elements()
      .filter(({ className }) => className === "error").length;
  await button("Confirm").click();
  await expect.poll(marked).toBe(2);
  await button("Pontoon A").click();
  // Looking at a unit without answering must not clear its mark, so both are still marked after
  // this.
  await button("Back").click();
  await expect.element(row("Pontoon A")).toBeVisible();
  expect(marked()).toBe(2);
  await count("Pontoon A", "1");
  await count("Pontoon B", "2");
  await button("Confirm").click();
  await expect.poll(() => location.hash).toBe("#/activity/12/selectAction");
  await startStep();
  await expect.element(row("Pontoon A")).toBeVisible();
  // The marks belong to the last tick, which found nothing missing, so the step starts again
  // without them.
  expect(marked()).toBe(0);
});

test("after the forms of a unit the table shows that unit, and stays there while sections are folded", async () => {
  // The ids run from 100 to 159, which puts Buoy 150 far down in the table and Buoy 100 at its
  // top.
  const many = Array.from({ length: 60 }, (_, index) => ({ id: 100 + index }));
  await IDB_unitsWrite(many.map(({ id }) => unit(id, `Buoy ${id}`)));
  await open({ units: many });
  // Makes the page too low for 60 rows, since otherwise each row would be in view without
  // scrolling.
  document.querySelector<HTMLElement>(".Acti_Activity")!.style.height = "400px";
  await button("Buoy 150").click();
  await button("Back").click();
  await expect.element(row("Buoy 150")).toBeInViewport();
  await page.getByRole("button", { expanded: true }).click();
  await page.getByRole("button", { expanded: false }).click();
  // Folding and unfolding must not scroll to Buoy 150 a second time, so the top of the table is in
  // view.
  await expect.element(row("Buoy 100")).toBeInViewport();
});

test("answers about a unit stay when people look up what is known of it", async () => {
  await open();
  await button("Pontoon A").click();
  await page.getByLabelText("Boats").fill("7");
  await page.getByRole("button", { name: /^Pontoon A - / }).click();
  // The form is really gone at this point, so the 7 that comes back was kept outside the field.
  await expect.element(page.getByLabelText("Boats")).not.toBeInTheDocument();
  history.back();
  await expect.element(page.getByLabelText("Boats")).toHaveValue(7);
  await button("Confirm").click();
  await expect.element(row("Pontoon A")).toHaveTextContent("Pontoon A7");
  // One answer and not two: opening the form again must not collect the same question twice.
  expect(Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!)).toHaveLength(1);
});

test("what was filled in about a unit outlives the end of the app, until somebody gives it up", async () => {
  const begun = async () => Object.values((await Rpts_openReportRead())!.begunForms ?? {});
  await open();
  await button("Pontoon A").click();
  await page.getByLabelText("Boats").fill("7");
  // The typed number must be in storage before the app is ended below, as nothing else carries it
  // over.
  await expect.poll(begun).toMatchObject([{ forms: [{ questions: [{ data: "7" }] }] }]);
  await cleanup();
  // Empties the memory like an end of the app; the next line builds the visit again from what is
  // stored.
  ActivityStore.reset();
  await Acti_initialise(undefined);
  await start();
  await button("Pontoon A").click();
  await expect.element(page.getByLabelText("Boats")).toHaveValue(7);
  await button("Confirm").click();
  await expect.element(row("Pontoon A")).toHaveTextContent("Pontoon A7");
  expect(Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!)).toHaveLength(1);
  // Confirming turns the begun form into an answer, so nothing begun is left.
  expect(await begun()).toEqual([]);

  await button("Pontoon B").click();
  await page.getByLabelText("Boats").fill("8");
  await expect.poll(begun).toHaveLength(1);
  // The Back button of the page gives up what was typed, and the field is empty when the unit is
  // opened again.
  await button("Back").click();
  await expect.poll(begun).toEqual([]);
  await button("Pontoon B").click();
  await expect.element(page.getByLabelText("Boats")).toHaveValue(null);
});

// Both runs are the same except that the second takes the noted step out of the begun forms, so
// the reopening also has to work without it.
test.each(["this", "the last"])(
  "a number that is corrected in %s version and not confirmed is not taken for done",
  async (version) => {
    await open();
    await count("Pontoon A", "1");
    await count("Pontoon B", "2");
    await button("Confirm").click();
    await expect.poll(() => location.hash).toBe("#/activity/12/selectAction");
    expect(await isDone()).toBe(true);

    await startStep();
    await button("Pontoon A").click();
    await page.getByLabelText("Boats").fill("9");
    // Going back in the browser keeps the 9 as begun, unlike the page's own Back button, so the
    // unit has an unconfirmed change.
    history.back();
    await button("Confirm").click();
    await expect.element(row("Pontoon A")).toHaveClass("error");
    // The refused tick does not open the step again by itself; that comes with leaving the table.
    expect(await isDone()).toBe(true);
    // Has to come before the table is left, because the begun forms are looked at then.
    if (version === "the last") await forgetStepOfBegunForms();
    history.back();
    await expect.poll(isDone).toBe(false);

    await startStep();
    await count("Pontoon A", "9");
    await button("Confirm").click();
    await expect.poll(isDone).toBe(true);
  },
);

test("a signature that is still being stored when people leave a unit is in that unit's form", async () => {
  const signature = question(1, "signature", { label: "Skipper" });
  await IDB_formsWrite([{ ...form(7, signature), type: "sign" }]);
  await open({ formType: "sign" });
  await button("Pontoon A").click();
  await expect.element(button("Confirm Signature")).toBeVisible();
  // Not awaited, so that the pages go away while the signature is still being stored.
  const saving = Form_savePhotoAnswer(signature, "data:image/png;base64,AAAA");
  await cleanup();
  Rout_toUnitFormActivity();
  await render(<VisitPages />);
  // Opens another unit in the meantime, since the signature could end up in whichever form is open
  // when it arrives.
  await button("Pontoon B").click();
  await expect.element(button("Confirm Signature")).toBeVisible();
  await button("Back").click();
  await button("Pontoon A").click();
  await expect.element(page.getByAltText("Skipper")).toBeVisible();
  await button("Confirm").click();
  await expect.element(row("Pontoon A")).toBeVisible();
  const [answer] = Object.values((await Rpts_openReportRead())!.exhaustiveAnswers!);
  // The stored photo id must be the one that the saving yields, under the form of Pontoon A.
  expect(answer.value).toEqual({ type: "pendingPhotos", value: [await saving] });
});

test("whoever goes elsewhere while units or answers about them are being saved stays there", async () => {
  await open();
  await button("Pontoon A").click();
  await page.getByLabelText("Boats").fill("7");
  const pressAndGo = async (pressed: Locator, isSaved: () => Promise<unknown>) => {
    // Clicks the element directly, so that the address changes in the same turn and the saving
    // finds people elsewhere.
    (pressed.element() as HTMLElement).click();
    hashHistory.replace("/search");
    await expect.poll(isSaved).toBe(true);
    // Gives a late change of address time to happen, without which the check could pass too early.
    await settled();
    expect(hashHistory.current()).toBe("/search");
  };
  const begun = async () => Object.keys((await Rpts_openReportRead())!.begunForms ?? {});
  // The begun form must be stored before Confirm is pressed. Otherwise "nothing is begun" would be
  // true from the start and prove no saving.
  await expect.poll(begun).toHaveLength(1);
  await pressAndGo(button("Confirm"), async () => (await begun()).length === 0);
  await cleanup();
  await open({ formType: "none" });
  await pressAndGo(button("Confirm"), isDone);
  await cleanup();
  await open({ addUnits: true });
  await pickFirst();
  // A direct click on a disabled button does nothing and does not wait, so the button has to be
  // ready first.
  await expect.element(addOne).toBeEnabled();
  await pressAndGo(addOne, async () => (await saved()).length === 1 && (await isIncomplete()));
});

test("without forms there is nothing to do", async () => {
  // No stored form has this type, so the units have nothing to fill in and the step can be
  // confirmed at once.
  await open({ formType: "none" });
  await expect.element(page.getByText("There's nothing to do here!")).toBeVisible();
  await button("Confirm").click();
  await expect.poll(isDone).toBe(true);
});

test("what is known of an added unit also comes to its open form", async () => {
  await open({ addUnits: true, formType: "depth" });
  await button("Add").click();
  await expect.element(page.getByRole("checkbox").first()).toBeVisible();
  const known = { id: 9, key: "Depth", value: "4 m", type: "text", source: "user" } as const;
  let load = () => {};
  // Holds back the known data until the test calls `load`, so the form can be opened before they
  // arrive.
  const isLoaded = new Promise<void>((resolve) => {
    load = resolve;
  });
  // Returns while the data are still held back, which shows that adding a unit does not wait for
  // them.
  await UF_addUnitsToUnitForm({ id: 101 }, [11], 4, {
    fetchSmartData: async (requests) => {
      await isLoaded;
      return requests.map((request) => ({ ...request, data: [known] }));
    },
  });
  await button("Pontoon A").click();
  // The form is open and empty here; the value has to reach this open field, not just the next
  // opening.
  await expect.element(page.getByLabelText("Depth")).toHaveValue("");
  load();
  await expect.element(page.getByLabelText("Depth")).toHaveValue("4 m");
});

test("a unit that was added leaves with its answers", async () => {
  await open({ addUnits: true });
  await addFirst();
  await count("Pontoon A", "7");
  const answers = async () => Object.keys((await Rpts_openReportRead())!.exhaustiveAnswers!);
  expect(await answers()).toHaveLength(1);
  expect(await saved()).toMatchObject([{ unit: { id: 11 } }]);
  await button("Remove Pontoon A").click();
  await confirm();
  // Removing the unit takes away its answer as well, not only its row in the table.
  await expect.poll(answers).toEqual([]);
  expect(await saved()).toEqual([]);
});

test("a finished step that gets another unit is open again until that is filled in", async () => {
  await open({ addUnits: true });
  // Without units there is no form that lacks something, so the step counts as done.
  expect(await leave("Confirm")).toBe(true);
  await startStep();
  await addFirst();
  // The new unit has no answer yet, so a step that was done a moment ago is open again, even
  // though people left by Back.
  expect(await leave("Back")).toBe(false);
  await startStep();
  await count("Pontoon A", "7");
  expect(await leave("Confirm")).toBe(true);
});

test("a step is finished without a photo while the camera does not work, but the next visit asks for it", async () => {
  await IDB_formsWrite([{ ...form(8, question(1, "image", { mandatory: true })), type: "photo" }]);
  const openWithUnit = async () => {
    await open({ addUnits: true, formType: "photo" });
    await button("Add").click();
    await expect.element(page.getByRole("checkbox").first()).toBeVisible();
    // Adds the unit directly, with a source that knows nothing about it.
    await UF_addUnitsToUnitForm({ id: 101 }, [11], 4, { fetchSmartData: async () => undefined });
  };
  await openWithUnit();
  // Set once the visit is running. The mandatory photo is then no obstacle, but after the next
  // `open` the missing photo marks the unit again.
  Form_setCameraFailed(true);
  expect(await leave("Confirm")).toBe(true);
  await cleanup();
  await openWithUnit();
  await button("Confirm").click();
  await expect.element(row("Pontoon A")).toHaveClass("error");
});

test("a form that was begun opens no step that only an answer has ticked, or whose unit has left", async () => {
  await open({ addUnits: true });
  // Completes the step without going through its table, which is how an answer elsewhere can tick
  // it.
  await Acti_changeActivities([], { complete: [{ id: 101, value: true }] });
  await startStep();
  await addFirst();
  await button("Pontoon A").click();
  await page.getByLabelText("Boats").fill("7");
  // Leaves the 7 as begun, so the step is left with an unconfirmed form and must still stay done.
  history.back();
  await expect.element(row("Pontoon A")).toBeVisible();
  expect(await leave("Back")).toBe(true);

  await startStep();
  // Keeps a copy from before the removal, which empties the begun forms, so that it can be written
  // back below.
  const { begunForms } = (await Rpts_openReportRead())!;
  await button("Remove Pontoon A").click();
  await confirm();
  await expect.poll(async () => (await Rpts_openReportRead())!.begunForms).toEqual({});
  // As if the app had ended before the form was forgotten.
  await Rpts_openReportChange(ActivityStore.get().visitId, (visit) => ({ ...visit, begunForms }));
  // The form written back belongs to a unit that is no longer in the table, so it must not open
  // the step again.
  expect(await leave("Confirm")).toBe(true);
});

test("units are picked by way of those above them, whatever else is on the device", async () => {
  const [harbour, basin] = [21, 22];
  // Gives the pontoons a basin above them and the basins a harbour, replacing the type without
  // parents from the setup.
  await IDB_unitTypesWrite([
    { id: 1, name: "Harbour", parents: [] },
    { id: 2, name: "Basin", parents: [1] },
    { id: 3, name: "Pontoon", parents: [2] },
  ]);
  await IDB_unitsWrite([
    { ...unit(harbour, "South harbour"), type: 1, children: [basin] },
    { ...unit(basin, "East basin"), type: 2, parents: [harbour], children: [12] },
    { ...unit(12, "Pontoon B"), parents: [basin] },
    { ...unit(23, "North harbour"), type: 1 },
  ]);
  await open({ addUnits: true });
  await button("Add").click();
  await expect.element(page.getByText("South harbour")).toBeVisible();
  // No unit of the list lies below this harbour, so it is not offered. The check comes after South
  // harbour is visible, as an empty page would pass it too.
  expect(page.getByText("North harbour").elements()).toEqual([]);
  await page.getByText("South harbour").click();
  await page.getByText("East basin").click();
  await page.getByText("Pontoon B").click();
  // A direct click again, so that the next line goes back while the unit is still being saved.
  (addOne.element() as HTMLElement).click();
  hashHistory.back(); // to the level above, while it is being saved
  // The level above is still a page for adding units, so saving must lead on to the table from
  // there as well.
  await expect.element(row("Pontoon B")).toBeVisible();
});
