/*
 * Checks how known items become answers, and how answers become the text that is kept, with plain
 * objects and neither storage nor server. A case builds one question and some items, passes them
 * through the function for a location or for several units, and looks at the question that comes
 * back.
 */
import { expect, test } from "vitest";
import type { FormQuestion } from "../../../storage/rows/form.ts";
import type { SmartDataItem } from "../../../storage/rows/smart-data.ts";
import type { SmartDataGroup } from "../../smart-data/records.ts";
import { Form_answerToText, Form_applyLocationSmartData, Form_applyUnitSmartData } from "./smart-answers.ts";
import { form, question, unitWith } from "./test-forms.ts";

const items = (...pairs: [key: string, value: string, type?: string][]): SmartDataItem[] =>
  pairs.map(([key, value, type = "text"], id) => ({ id, key, value, type, source: "user" }));

/**
 * Items of a location are applied by key alone, but those of units leave a question without a
 * target as it is.
 */
const smart = (type: FormQuestion["type"], own: Partial<FormQuestion> = {}) =>
  question(1, type, { smartData: { key: "Colour", target: "unit" }, ...own });
const colours = ["Red", "Blue"].map((label, id) => ({ id, label, position: id }));

// Keys and names are compared trimmed and in lower case, so " colour" answers "Colour", and "blue
// " picks Blue with id 1. Items whose value is neither a string nor a number are dropped before
// the first one is taken.
test.each([
  [
    "the first item of that key",
    smart("text"),
    [
      [" colour", "red"],
      ["Colour", "blue"],
    ],
    "red",
  ],
  [
    "the text among other items of that key",
    smart("text"),
    [
      ["Colour", undefined, "heading"],
      ["colour", { url: "red.png" }, "image"],
      ["COLOUR", "red"],
    ],
    "red",
  ],
  ["nothing without such an item", smart("text"), [["Size", "9"]], undefined],
  ["what it holds already", smart("text", { data: "green" }), [["Colour", "red"]], "green"],
  ["the option of that name", smart("radio", { dataSources: colours }), [["Colour", "blue "]], 1],
  [
    "nothing when no option has that name",
    smart("select", { dataSources: colours }),
    [["Colour", "ink"]],
    undefined,
  ],
  ["a number written with a comma", smart("number"), [["Colour", " 12,5"]], "12.5"],
  ["no number that its field cannot show", smart("number"), [["Colour", "12 kg"]], undefined],
  ["a yes, however it is written", smart("yesno"), [["Colour", "Yes"]], "yes"],
  ["no answer besides yes and no", smart("yesno"), [["Colour", "maybe"]], undefined],
] as const)("a question about the location gets %s", (_name, asked, known, data) => {
  const [filled] = Form_applyLocationSmartData([form(1, asked)], items(...(known as any)));
  expect(filled!.questions[0]!.data).toBe(data);
});

test("a question that was marked as missing is no longer so once it is filled", () => {
  const asked = smart("text", { mandatory: true, valid: false });
  const [filled] = Form_applyLocationSmartData([form(1, asked)], items(["Colour", "red"]));
  expect(filled!.questions[0]).toEqual({ ...asked, data: "red", knownAnswer: "red", valid: true });
});

/** What a question gets when the units' groups hold these values. */
function fillForUnits(asked: FormQuestion, ...values: string[][]) {
  // The name has to equal what is built from target and unit id, such as unit-0 for the first
  // list, or no items would be found for that unit.
  const groups: SmartDataGroup[] = values.map((own, id) => ({
    name: `unit-${id}`,
    spec: [],
    data: items(...own.map((value) => ["colour", value] as [string, string])),
  }));
  const units = values.map((_, id) => unitWith(id));
  return Form_applyUnitSmartData([form(1, asked)], units, groups)[0]!.questions[0]!;
}

// The spelling of the first unit with a value is taken over, and a unit without one does not count
// as disagreeing.
test.each([
  [[["Red"], ["red "]], "Red"],
  [[["Red"], ["Blue"]], undefined],
  [[["Red"], []], "Red"],
  [[[], []], undefined],
])("a question about units that hold %j gets %j", (values, data) => {
  expect(fillForUnits(smart("text"), ...values).data).toBe(data);
});

// The first unit gives the order: of a, b and c the second unit lacks b, and what remains is
// numbered anew from 0.
test("a list to choose from offers what all units have", () => {
  const { dataSources } = fillForUnits(smart("smart-select"), ["a", "b", "c"], ["c", "a"]);
  expect(dataSources?.map(({ id, label }) => [id, label])).toEqual([
    [0, "a"],
    [1, "c"],
  ]);
});

test.each([
  ["number", "12", "12"],
  ["yesno", "no", "no"],
  ["select", 1, "Blue"],
  ["select", 7, undefined],
  ["checkbox", [1], undefined],
  ["date", new Date(), undefined],
  ["calculation", 3, undefined],
] as const)("the %s answer %j is kept as %j", (type, data, text) => {
  const asked = question(1, type, { data, dataSources: colours });
  // No option has the id 7, which gets reported, so a reporter that does nothing stands in for the
  // crash report.
  expect(Form_answerToText(asked, { report: () => {} })).toBe(text);
});
