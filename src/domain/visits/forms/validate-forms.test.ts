/*
 * Checks what keeps people from finishing a form and what is merely marked. The first tables test
 * the range messages and the rounding of numbers on their own. The later ones pass whole forms
 * through Form_validateForms, where being able to finish and the mark on a question can differ.
 */
import { expect, test } from "vitest";
import type { FormQuestion } from "../../../storage/rows/form.ts";
import { Form_computeCalculations } from "./calculations.ts";
import { Form_numberRangeErrors, Form_roundToStep } from "./number-answers.ts";
import { form, question, sum } from "./test-forms.ts";
import { Form_validateForms } from "./validate-forms.ts";

// Both ends belong to the range, so 10 passes and 10.5 does not. An empty answer gets no message,
// as a missing answer is dealt with elsewhere, and a limit of 0 has its own wording.
test.each([
  [{ start: 1, end: 10 }, "10.5", "Please enter a number between 1 and 10"],
  [{ start: 1, end: 10 }, "10", undefined],
  [{ start: 1, end: 10 }, "", undefined],
  [{ end: 0 }, "1", "Please enter a negative number"],
  [{ end: 7 }, "7abc", undefined],
  [{ end: 7 }, "8", "Please enter a number less than or equal to 7"],
  [{ start: 0 }, "-1", "Please enter a positive number"],
  [{ start: 5 }, "4", "Please enter a number more than or equal to 5"],
  [{ start: 5 }, "abc", "Value must be a number"],
  [undefined, "abc", undefined],
])("in the range %o the answer %j gets %j", (range, data, message) => {
  expect(Form_numberRangeErrors(question(1, "number", { data, validation: { range } }))[0]).toBe(message);
});

// 1.25 lies halfway between 1 and 1.5 and goes down. 12.50 is a multiple of 0.5 already and keeps
// its last zero, and a step of 0 changes nothing.
test.each([
  ["1.3", 0.5, "1.5"],
  ["1.25", 0.5, "1"],
  ["12.50", 0.5, "12.50"],
  ["-8", 5, "-5"],
  ["0.3", 0.1, "0.3"],
  ["12", 0, "12"],
  ["abc", 5, "abc"],
])("%s in steps of %d is %s", (text, step, rounded) => {
  expect(Form_roundToStep(text, step)).toBe(rounded);
});

const nut = { id: 0, label: "Nut", position: 0 };
const tomorrow = new Date(Date.now() + 86_400_000);
const yesterday = new Date(Date.now() - 86_400_000);

// The two results differ for a calculation that is not mandatory: it is marked as invalid but
// holds nobody up. A broken camera excuses a photo, not a signature, and a list without options
// cannot be demanded.
test.each<[string, FormQuestion, canFinish: boolean, valid: boolean]>([
  ["an empty answer", question(1, "text"), true, true],
  ["a missing answer", question(1, "text", { mandatory: true }), false, false],
  [
    "nothing ticked",
    question(1, "checkbox", { mandatory: true, data: [], dataSources: [nut] }),
    false,
    false,
  ],
  ["a question of tomorrow", question(1, "text", { mandatory: true, startDate: tomorrow }), true, true],
  ["a question of yesterday", question(1, "text", { mandatory: true, endDate: yesterday }), true, true],
  ["a calculation that lacks something", question(1, "calculation", { data: null }), true, false],
  ["a wanted calculation", question(1, "calculation", { data: null, mandatory: true }), false, false],
  ["a photo with a broken camera", question(1, "image", { mandatory: true }), true, true],
  ["a signature with a broken camera", question(1, "signature", { mandatory: true }), false, false],
  [
    "a choice of what is known",
    question(1, "smart-select", { mandatory: true, dataSources: [nut] }),
    false,
    false,
  ],
  ["a choice of nothing", question(1, "smart-select", { mandatory: true, dataSources: [] }), true, true],
  ["a list without options", question(1, "select", { mandatory: true }), true, true],
  ["a question of a newer kind", question(1, "hologram" as any, { mandatory: true }), true, true],
  [
    "a number out of its range",
    question(1, "number", { data: "3", validation: { range: { end: 2 } } }),
    false,
    false,
  ],
])("%s", (_name, asked, canFinish, valid) => {
  // The camera counts as broken in every case, which matters only for the photo.
  const checked = Form_validateForms([form(1, asked)], true);
  expect([checked.valid, checked.forms[0]!.questions[0]!.valid]).toEqual([canFinish, valid]);
});

// Question 1 holds 3. Only the second case blocks, where a number can still be typed for question
// 2. Dividing by 0 gives no result although all is answered, and question 7 is not in the form, so
// answering question 2 would not help.
test.each([
  ["1/2", { data: "0" }, true],
  ["1/2", {}, false],
  ["1/2", { startDate: tomorrow }, true],
  ["1/2", { type: "select" }, true],
  ["1/2", { type: "yesno", data: "yes" }, true],
  ["2+7", {}, true],
] as const)(
  "a wanted calculation of %s holds people up only if they can do something about it: %o",
  (text, second, canFinish) => {
    const wanted = question(9, "calculation", { calcDefinition: sum(text), mandatory: true });
    const asked = [question(1, "number", { data: "3" }), { ...question(2, "number"), ...second }, wanted];
    // Validation does not compute anything itself, so the calculations have to run first.
    expect(Form_validateForms(Form_computeCalculations([form(1, ...asked)], null), false).valid).toBe(
      canFinish,
    );
  },
);

test("what was asked for when the form was opened is asked for when it is finished", () => {
  const asked = question(1, "text", { mandatory: true, endDate: yesterday });
  const begun = question(2, "text", { mandatory: true, startDate: yesterday });
  // The time is one millisecond before both dates: the first question has not ended yet and is
  // missing, while the second has not begun and is not asked for.
  const canFinish = (question: FormQuestion) =>
    Form_validateForms([form(1, question)], false, yesterday.getTime() - 1).valid;
  expect([asked, begun].map(canFinish)).toEqual([false, true]);
});
