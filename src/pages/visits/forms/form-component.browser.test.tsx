/*
 * Drives the forms of a visit in a real browser, with keys and taps, and checks both ends of the
 * path an answer takes. `show` puts questions into a form in the store, renders it inside `Host`,
 * and returns `stored`, which reads the question in ActivityStore, and `answers`, which reads what
 * reached the host's state. Store, snackbar messages and device shell are shared by the tests, so
 * a visit is started before each one. Much of what follows an event comes later, which is why many
 * expectations poll.
 */
import { useEffect, useState } from "react";
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { confirm } from "../../../../test/confirm.tsx";
import { drawCross, sign } from "../../../../test/sign.ts";
import { fakeShell } from "../../../base/device/fake-shell.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { Form_canFinish } from "../../../domain/visits/forms/finish-forms.ts";
import { Form_validateCurrentForm } from "../../../domain/visits/forms/form-state.ts";
import { Form_openForms } from "../../../domain/visits/forms/open-forms.ts";
import { form, question, sum } from "../../../domain/visits/forms/test-forms.ts";
import { openDeviceWithShop, startVisit } from "../../../domain/visits/test-visit.ts";
import type { VisitAnswers } from "../../../domain/visits/unit-report/exhaustive-answers.ts";
import { ActivityStore } from "../../../domain/visits/visit-store.ts";
import { photos } from "../../../storage/main-db/main-db.ts";
import type { FormQuestion } from "../../../storage/rows/form.ts";
import { Form_FormComponent } from "./form-component.tsx";
import "../../../../test/styled-page.ts";

// The device and its shop are opened once. The visit starts anew for each test, with the same
// activity id 7 that `Host` hands to the component.
beforeAll(openDeviceWithShop);
beforeEach(() => startVisit([{ id: 7, type: "form" }]));

/**
 * Ids are the index plus one: Red is 1, Green 2 and Blue 3, so stored data of `[2, 3]` means Green
 * and Blue.
 */
const colours = ["Red", "Green", "Blue"].map((label, index) => ({
  id: index + 1,
  label,
  position: index,
  data: { barcode: `code ${label}` },
}));

/** The place of the forms in their page. */
function Host({ onAnswers }: { onAnswers: (answers: VisitAnswers) => void }) {
  // `setState` can serve as `exhaustiveAnswerUpdate` because the component hands over a function
  // of the former state, and React calls that with the latest one.
  const [state, setState] = useState({ exhaustiveAnswers: {} as VisitAnswers });
  // Without a dependency list this runs after each render of the host. `show` only sets a plain
  // variable in it, so it starts no further render.
  useEffect(() => onAnswers(state.exhaustiveAnswers));
  return (
    <Form_FormComponent units={null} activityId={7} exhaustiveAnswerUpdate={setState}>
      {(view, isCameraShown, closeCamera) => (
        <div style={{ position: "fixed", inset: 0, background: "var(--lightGrey)" }}>
          {isCameraShown && (
            <button type="button" onClick={closeCamera}>
              Back
            </button>
          )}
          {view}
        </div>
      )}
    </Form_FormComponent>
  );
}

/** Shows a form as its page does. What the visit gets of it is in `answers`, by the question's id. */
async function show(...questions: FormQuestion[]) {
  // The form has to be in the store before the first render, since the component takes its
  // questions from there.
  Form_openForms([form(5, ...questions)], null, { fetchSmartData: async () => undefined });
  let collected: VisitAnswers = {};
  const view = (
    <Host
      onAnswers={(answers) => {
        collected = answers;
      }}
    />
  );
  const screen = await render(view);
  // Another element in the same place unmounts the host and the form, and the second call mounts
  // them afresh. State held in components is lost, also the answers collected so far, and only
  // what the store keeps can come back.
  const lookElsewhere = async () => {
    await screen.rerender(<p>Another page</p>);
    await screen.rerender(view);
  };
  // The key of an answer holds the question's id between `fq` and `u`: "fq14u" gives "14". An
  // answer that was taken out stays as a key with null, so a test can tell it from a question that
  // never answered.
  const answers = () =>
    Object.fromEntries(
      Object.entries(collected).map(([key, answer]) => [/fq(\d+)u/.exec(key)![1], answer?.value ?? null]),
    );
  // Looks the question up at each call, in the first form only. A result that was kept does not
  // follow later changes.
  const stored = (id: number) => ActivityStore.get().form!.forms[0]!.questions.find((one) => one.id === id)!;
  return { ...screen, lookElsewhere, answers, stored };
}

/**
 * Each question but the calculation is mandatory. The calculation draws on question 3: an answer
 * of 2.5 there makes it 7.5, shown with its suffix as "7.5 m".
 */
const everyKind = [
  question(1, "question", { mandatory: true, info: "In your own words." }),
  question(2, "text", { mandatory: true, smartData: { key: "Opening hours" } }),
  question(3, "number", { mandatory: true, validation: { range: { start: 1, end: 10 } } }),
  question(4, "yesno", { mandatory: true }),
  question(5, "checkbox", { mandatory: true, dataSources: colours }),
  question(6, "image", { mandatory: true }),
  question(7, "select", { mandatory: true, dataSources: colours }),
  question(8, "smart-select", { mandatory: true, dataSources: colours, smartData: { key: "Contact" } }),
  question(9, "autocomplete", { mandatory: true, dataSources: colours }),
  question(10, "autocomplete-multi-select", { mandatory: true, dataSources: colours }),
  question(11, "radio", { mandatory: true, dataSources: colours }),
  question(12, "signature", { mandatory: true }),
  question(13, "calculation", { calcDefinition: sum("3*3c"), display: { roundTo: 1, suffix: " m" } }),
  question(14, "date", { mandatory: true, includeTime: true }),
];

/**
 * Without `exact`, "Q1" would also match "Q10" to "Q14".
 */
const labelled = (id: number) => page.getByLabelText(`Q${id}`, { exact: true });

test("all kinds of questions are answered with the keyboard alone", async () => {
  const { answers, stored, container } = await show(...everyKind);
  const press = (keys: string) => userEvent.keyboard(keys);
  // Focuses the first element that matches, without a click, and then sends keys to whatever has
  // the focus.
  const enter = async (selector: string, keys: string) => {
    container.querySelector<HTMLElement>(selector)!.focus();
    await press(keys);
  };
  await enter('[name="ques_1"]', "fine");
  await enter('[name="text_2"]', "9-5");
  // A decimal comma is typed here. The visit gets the number 2.5, and the question keeps the text
  // "2.5".
  await enter('[name="num_3"]', "2,5");
  await enter('[name="radio4"]', " ");
  // Space ticks Red, Tab moves on, and the second space ticks Green. The next line goes back to
  // the first box and unticks Red, which leaves Green alone.
  await enter(".checkbox-container input", " {Tab} ");
  await enter(".checkbox-container input", " ");
  // "teal" is not among the options, so this shows that free text is kept as the answer.
  await enter('[aria-label="Q9"]', "teal{Tab}");
  // "gren" finds Green in spite of the missing letter. "nothing" matches no option, so its Enter
  // must add none, and the data stays `[2, 3]`.
  await enter('[name="multi-auto10"]', "gren{ArrowDown}{Enter}blu{ArrowDown}{Enter}nothing{Enter}");
  // Space picks Red, and the arrow moves the choice on to Green.
  await enter('[name="radio11"]', " {ArrowDown}");
  // The date is typed as month, day and year. The expected `new Date(2030, 2, 5, 9, 15)` is the
  // same day, as months count from 0 there.
  await enter('[name="date_14"]', "03052030");
  await enter('[name="time_14"]', "0915AM");
  // These are the menus of questions 7 and 8. Which option the keys land on is left open; only the
  // type of the stored value is checked below, an id for the first and a text for the second.
  for (const menu of container.querySelectorAll<HTMLElement>("quelby-select-box")) {
    menu.focus();
    await press("{ArrowDown}{Enter}");
  }
  // `toMatchObject` lets further keys pass, so the questions that are not listed here do not
  // matter.
  await expect.poll(answers).toMatchObject({
    1: { type: "string", value: "fine" },
    2: { type: "string", value: "9-5" },
    3: { type: "number", value: 2.5 },
    4: { type: "boolean", value: true },
    5: { type: "select", value: ["Green"] },
    9: { type: "string", value: "teal" },
    10: { type: "select", value: ["Green", "Blue"] },
    11: { type: "string", value: "Green" },
    13: { type: "calculation", value: 7.5 },
    14: { type: "date", value: new Date(2030, 2, 5, 9, 15).toISOString() },
  });
  expect(stored(3).data).toBe("2.5");
  expect(stored(10).data).toEqual([2, 3]);
  expect(stored(7).data).toEqual(expect.any(Number));
  expect(stored(8).data).toEqual(expect.any(String));
  await expect.element(labelled(13)).toHaveValue("7.5 m");
});

test("menus and dates are called by their questions", async () => {
  await show(...everyKind);
  // The name that a screen reader gets must be that of the question, not only a text nearby.
  for (const name of ["Q7", "Q8"]) await expect.element(page.getByRole("combobox", { name })).toBeVisible();
  // The date field has a label of its own, "Date", so the question's name sits on the group around
  // it.
  await expect.element(page.getByRole("group", { name: "Q14" }).getByLabelText("Date")).toBeVisible();
});

/**
 * Reads the page anew at each call, so that it can be polled. The texts come in the order of the
 * page.
 */
const warnings = () => [...document.querySelectorAll(".warning")].map(({ textContent }) => textContent);

test("a number out of its range is marked at once, and one that is cleared leaves the visit", async () => {
  const { answers, stored } = await show(
    question(3, "number", { validation: { range: { start: 1, end: 10, step: 0.5 } } }),
  );
  await labelled(3).fill("10.5");
  await expect.poll(warnings).toEqual(["Please enter a number between 1 and 10"]);
  // The question is not mandatory, so it is the number out of its range alone that makes the form
  // fail here.
  expect(Form_validateCurrentForm()).toBe(false);
  expect(DS_getData().snackbarMessages.at(-1)).toBe("Please fill in the missing fields");
  // 1.3 lies within the range but between two steps of 0.5. Once the field is left it becomes 1.5,
  // which is 0.2 away, while 1 is 0.3 away.
  await labelled(3).fill("1.3");
  await userEvent.tab();
  await expect.element(labelled(3)).toHaveValue(1.5);
  await expect.poll(answers).toEqual({ 3: { type: "number", value: 1.5 } });
  // Clearing takes the answer out of the visit, yet the question stays valid, as an optional one
  // may be empty.
  await labelled(3).clear();
  await expect.poll(answers).toEqual({ 3: null });
  expect(stored(3)).toMatchObject({ data: "", valid: true });
});

test("an emptied date is no answer, and one out of its bounds leaves the old one", async () => {
  const { answers, stored } = await show(
    question(14, "date", { prefill: "now", validation: { minDate: "2020-01-01", maxDate: "unknown" } }),
  );
  // The question asks for no time, so "now" is expected as today's midnight in local time.
  const today = new Date(new Date().setHours(0, 0, 0, 0));
  await expect.poll(answers).toEqual({ 14: { type: "date", value: today.toISOString() } });
  const field = page.getByLabelText("Date");
  // A day before `minDate` is not stored, and today stays the answer.
  await field.fill("2019-12-31");
  expect(stored(14).data).toEqual(today);
  // "unknown" is no date and sets no upper bound, so a day in 2030 is taken.
  await field.fill("2030-03-05");
  expect(stored(14).data).toEqual(new Date(2030, 2, 5));
  await field.clear();
  await expect.poll(answers).toEqual({ 14: null });
});

test("a year of two digits counts once people leave the field, also when the page goes", async () => {
  const before = new Date(2026, 2, 5);
  const { answers, stored, lookElsewhere } = await show(
    question(14, "date", { data: before, validation: { maxDate: "2029-12-31" } }),
  );
  const field = page.getByLabelText("Date");
  const leave = () => field.element().blur();
  // The check at the end of `type` is the rule under test: as long as the field has the focus,
  // none of these inputs changes the stored date.
  const type = async (keys: string) => {
    field.element().focus();
    await userEvent.keyboard(keys);
    expect(stored(14).data).toEqual(before);
  };
  await type("03052030"); // too late: also the 20 on its way there is no answer
  leave();
  // On leaving, the refused year 2030 gives way to the stored date, so the field does not show a
  // day that is no answer.
  await expect.element(field).toHaveValue("2026-03-05");
  // The year is typed as 27 only. Leaving the field turns it into 2027, which is before `maxDate`.
  await type("030527");
  leave();
  await expect.element(field).toHaveValue("2027-03-05");
  await expect.poll(answers).toEqual({ 14: { type: "date", value: new Date(2027, 2, 5).toISOString() } });
  // Puts the first date back, because `type` compares the stored one with `before`.
  await field.fill("2026-03-05");
  await type("030598");
  // The field is not left by a blur here. The half-typed year must be settled as the form goes, or
  // the new page would show 2026 again.
  await lookElsewhere();
  await expect.element(field).toHaveValue("1998-03-05");
});

test("a day with a leading zero keeps the time; half a year or half a date does not count", async () => {
  const { stored } = await show(
    question(14, "date", { data: new Date(2026, 2, 5, 4, 44), includeTime: true }),
  );
  const field = page.getByLabelText("Date");
  const type = async (keys: string) => {
    field.element().focus();
    await userEvent.keyboard(keys);
  };
  // A leading zero makes the date incomplete for a moment. The time 4:44 has to survive that and
  // join the new day, April 7.
  await type("0407");
  expect(stored(14).data).toEqual(new Date(2026, 3, 7, 4, 44));
  // The field still has the focus, so these digits go to the year. Three of them make no year, and
  // on leaving the stored date returns.
  await type("203");
  field.element().blur();
  await expect.element(field).toHaveValue("2026-04-07");
  // Empties the month only. Such a half date changes nothing in the store until the field is left;
  // then both the field and the answer are emptied.
  await type("{Backspace}");
  expect(stored(14).data).toEqual(new Date(2026, 3, 7, 4, 44));
  field.element().blur();
  await expect.element(field).toHaveValue("");
  expect(stored(14).data).toBeUndefined();
});

test("what a calculation lacks is only told to those who want to finish", async () => {
  await show(
    question(1, "text"),
    question(2, "calculation", { calcDefinition: sum("1+1"), mandatory: true }),
  );
  // The calculation is mandatory and lacks the answer to question 1 from the start, but no warning
  // shows before the form is validated.
  expect(warnings()).toEqual([]);
  Form_validateCurrentForm();
  await expect.poll(warnings).toEqual(['Please complete the "Q1" question']);
});

/**
 * "Take a photo" is the form's button that opens the camera, and "Take photo" the camera's own.
 * Neither name is part of the other, so they cannot be mixed up.
 */
const button = (name: string) => page.getByRole("button", { name });

test("a photo answers its question, and one that cannot be kept leads back to the form", async () => {
  const { answers, stored, container } = await show(
    question(1, "text"),
    question(6, "image", { mandatory: true }),
  );
  await labelled(1).fill("typed before");
  // Going back without a photo must not count as a failure of the camera.
  await button("Take a photo").click();
  await button("Back").click();
  expect(ActivityStore.get().cameraFailed).toBe(false);

  // Only the next `put` fails. The photo after it is kept by the real storage.
  vi.spyOn(photos(), "put").mockRejectedValueOnce(new Error("The disk is full"));
  await button("Take a photo").click();
  await button("Take photo").click();
  await expect.element(labelled(1)).toBeVisible();
  // The text is still in the field because the form is only hidden beneath the camera, not
  // unmounted.
  expect(labelled(1).element()).toHaveProperty("value", "typed before");
  expect(DS_getData().snackbarMessages.at(-1)).toBe("Failed to save photo");
  expect(stored(6).data).toBeUndefined();

  await button("Take a photo").click();
  await button("Take photo").click();
  await expect.poll(() => container.querySelector("img")?.src).toMatch(/^data:image\/jpeg/);
  // `data` refers to the photo. The picture itself must not get into the form in the store, which
  // the check for "data:image" makes sure of.
  const { data } = stored(6);
  await expect.poll(answers).toEqual({ 1: expect.anything(), 6: { type: "pendingPhotos", value: [data] } });
  expect(JSON.stringify(ActivityStore.get().form)).not.toContain("data:image");
  await button("Remove the photo").click();
  await confirm("Yes, delete");
  // Removing the photo leaves an empty list as the answer, not null. The mandatory question is no
  // longer valid then.
  await expect.poll(answers).toMatchObject({ 6: { type: "pendingPhotos", value: [] } });
  expect(stored(6).valid).toBe(false);
});

test("after a photo people are where they were in a long form", async () => {
  // Twelve questions push the photo button down, so the form has to be scrolled before it can be
  // pressed.
  const before = Array.from({ length: 12 }, (_, index) => question(index + 1, "text"));
  await show(...before, question(20, "image"));
  await button("Take a photo").click();
  await button("Take photo").click();
  await expect.element(button("Take a photo")).toBeInViewport();
  await expect.element(button("Take a photo")).toHaveFocus();
});

/**
 * Waits for the camera's button before Escape, since the key needs an open camera to close.
 */
async function lookThroughCamera() {
  await button("Take a photo").click();
  await expect.element(button("Take photo")).toBeVisible();
  await userEvent.keyboard("{Escape}"); // as the device's Back
}

test.each(["through the camera", "at another page"])(
  "a signature outlives a look %s, and is then confirmed",
  async (where) => {
    // The image question is here only because it opens the camera; the signature is what is
    // tested.
    const { stored, container, lookElsewhere } = await show(question(6, "image"), question(12, "signature"));
    await expect.element(button("Confirm Signature")).toBeDisabled();
    await userEvent.click(container.querySelector("canvas")!);
    await (where === "at another page" ? lookElsewhere() : lookThroughCamera());
    // Whether anything is drawn: an untouched canvas has only zero bytes, so one byte that differs
    // is enough. It is polled, as a fresh canvas may get its picture a little later.
    const inkOf = (canvas: HTMLCanvasElement) =>
      canvas.getContext("2d")!.getImageData(0, 0, canvas.width, canvas.height).data.some(Boolean);
    await expect.poll(() => inkOf(container.querySelector("canvas")!)).toBe(true);
    await button("Confirm Signature").click();
    await expect.poll(() => container.querySelector("img")?.src).toMatch(/^data:image\/png/);
    // Confirming replaces the temporary drawing by a number that refers to the kept picture, so
    // never both are set here.
    expect(stored(12)).toMatchObject({ data: expect.any(Number), tempSigData: undefined });
    // Clearing a confirmed signature asks first, and then the pad starts over with no data.
    await button("Clear").click();
    await confirm();
    await expect.element(button("Confirm Signature")).toBeDisabled();
    expect(stored(12).data).toBeUndefined();
  },
);

test("who finishes the form with a signature that nobody confirmed has it, or stays", async () => {
  const { stored, container } = await show(question(12, "signature", { mandatory: true }));
  const pad = container.querySelector("canvas")!;
  await userEvent.click(pad); // no more than a touch
  await expect.element(button("Confirm Signature")).toBeEnabled();
  // The touch enables the button, but it does not do as a mandatory signature, and nothing is
  // stored as the answer.
  expect(await Form_canFinish()).toBe(false);
  expect(stored(12).data).toBeUndefined();
  sign(pad);
  vi.spyOn(photos(), "put").mockRejectedValueOnce(new Error("The disk is full"));
  // This time the signature would do, but it cannot be kept. The drawing stays in `tempSigData`,
  // so the next try needs no new signature.
  expect(await Form_canFinish()).toBe(false);
  expect(stored(12)).toMatchObject({ tempSigData: expect.any(String) });
  // The same call now saves the signature itself, with no press on the button.
  expect(await Form_canFinish()).toBe(true);
  expect(stored(12)).toMatchObject({ data: expect.any(Number), tempSigData: undefined });
});

test("a cross on an optional pad is to be confirmed or cleared before the form is finished", async () => {
  const { container, lookElsewhere } = await show(question(12, "signature"));
  // A function, not a constant: after `lookElsewhere` the canvas is another element.
  const pad = () => container.querySelector("canvas")!;
  const touch = () => userEvent.click(pad(), { position: { x: 60, y: 60 } });
  await touch();
  // A mere touch on an optional pad does not keep the form from being finished, but the cross
  // below does.
  expect(await Form_canFinish()).toBe(true);
  drawCross(pad());
  await lookElsewhere();
  await touch(); // by now the pad knows of the cross only by its picture
  expect(await Form_canFinish()).toBe(false);
  await expect.poll(warnings).toEqual(["Confirm the signature, or clear it"]);
  await button("Clear").click();
  await expect.poll(warnings).toEqual([]);
  // Cleared, the optional pad is empty again and asks for nothing.
  expect(await Form_canFinish()).toBe(true);
});

test("several options are picked by taps alone, one after the other", async () => {
  const { stored } = await show(question(10, "autocomplete-multi-select", { dataSources: colours }));
  const field = page.getByRole("combobox", { name: "Q10" });
  for (const name of ["Red", "Blue"]) {
    await field.click();
    await page.getByRole("option", { name }).click();
    // The list closes after each pick, so the next tap on the field opens it again.
    await expect.element(field).toHaveAttribute("aria-expanded", "false");
  }
  // The ids come in the order of the taps.
  expect(stored(10).data).toEqual([1, 3]);
});

test("a word that the keyboard has ended with a space still finds its option, and stays as typed", async () => {
  await show(question(9, "autocomplete", { dataSources: colours }));
  const field = page.getByRole("combobox", { name: "Q9" });
  // The space at the end is ignored in the search but kept in the field. Trimming it there would
  // get in the way of a second word.
  await field.fill("gree ");
  await expect.element(page.getByRole("option")).toHaveTextContent("Green");
  await expect.element(field).toHaveValue("gree ");
});

test("who types an accent is offered the options with it first", async () => {
  // "Armatur" contains "tur", the typed word without its accent. With 30 of them in front, "Tür"
  // is option 31 and would fall behind the limit of 25 if the options kept their order.
  const dataSources = [...Array(30).fill("Armatur"), "Tür"].map((label, id) => ({
    ...colours[0]!,
    id,
    label,
  }));
  await show(question(9, "autocomplete", { dataSources }));
  await page.getByRole("combobox", { name: "Q9" }).fill("tür");
  await expect.element(page.getByRole("option").first()).toHaveTextContent("Tür");
});

test("an option that was taken away can be scanned again", async () => {
  // This text is the barcode of the Green option, so the scan picks it without any typing.
  const scanBarcode = async () => ({ text: "code Green" });
  globalThis.deviceShell = fakeShell("Android", { scanBarcode } as any).shell;
  const { stored } = await show(
    question(10, "autocomplete-multi-select", { dataSources: colours, barcodeScannable: true }),
  );
  await button("Scan a barcode").click();
  await button("Remove Green").click();
  expect(stored(10).data).toEqual([]);
  // The same code a second time must not be passed over as one that was already read.
  await button("Scan a barcode").click();
  await expect.element(button("Remove Green")).toBeVisible();
  // The shell is global, so it is taken away again for the tests that follow.
  globalThis.deviceShell = undefined;
});

test("the first question that keeps a form from being finished comes into view, each time", async () => {
  const [first, ...others] = Array.from({ length: 12 }, (_, index) => question(index + 1, "text"));
  // Arguments are evaluated from left to right: `shift` takes question 2 out, and the spread after
  // it holds 3 to 12. Only question 2 is mandatory.
  await show(first!, { ...others.shift()!, mandatory: true }, ...others);
  const [missing, last] = [labelled(2), labelled(12)];
  // In the second round the same question is missing as before. The form has to scroll to it again
  // although that has not changed.
  for (const _ of ["once", "again"]) {
    last.element().scrollIntoView();
    await expect.element(missing).not.toBeInViewport();
    Form_validateCurrentForm();
    await expect.element(missing).toBeInViewport();
  }
});

test("on a phone that is held sideways people read what is wrong with a pad, too", async () => {
  // So low a window hardly has room for a pad, and the message must still be within it.
  await page.viewport(667, 240);
  const { container } = await show(question(12, "signature"), question(1, "question"));
  drawCross(container.querySelector("canvas")!);
  expect(await Form_canFinish()).toBe(false);
  await expect.element(page.getByText("Confirm the signature, or clear it")).toBeInViewport();
});
