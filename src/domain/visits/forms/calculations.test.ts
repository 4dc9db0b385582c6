/*
 * Tests how calculation questions get their value or their error text from other questions or from
 * the units reported on. The compute helper puts the answers into one form as questions with ids
 * from 1 and adds the calculation last, so an expression such as "1+2" names the first two
 * answers. The last test builds its form itself, because there the order of the questions matters.
 */
import { expect, test } from "vitest";
import type { CalcDefinition } from "../../../storage/rows/form.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { Form_computeCalculations } from "./calculations.ts";
import { form, question, sum, unitWith } from "./test-forms.ts";

/** What the last question works out from the texts that the others hold. */
function compute(calcDefinition: CalcDefinition, answers: unknown[], units: UnitInstance[] | null = null) {
  const questions = answers.map((data, index) => question(index + 1, "text", { data }));
  const [computed] = Form_computeCalculations(
    [form(1, ...questions, question(9, "calculation", { calcDefinition }))],
    units,
  );
  return computed!.questions.at(-1)!;
}

const missing = (name: string) => `Please complete the "${name}" question`;

// The comparison is exact, so 0.1 plus 0.2 has to come out as 0.3 without the usual floating point
// remainder. Text after a number is ignored: "1e3" less " 12 kg" is 1000 - 12 = 988. A "c" marks a
// constant, so "1*3c" is 1.1 times 3.
test.each([
  ["1+2", ["0.1", "0.2"], 0.3],
  ["1-2", ["1e3", " 12 kg"], 988],
  ["1/2", ["1", "3"], 1 / 3],
  ["1*3c", ["1.1"], 3.3],
])("%s of %j is %d", (text, answers, data) => {
  expect(compute(sum(text), answers)).toMatchObject({ data, valid: true });
});

// While answers are merely missing, valid stays undefined. It turns false once the calculation
// cannot work as it stands: an unknown question, a text that does not begin with a number, or a
// division by zero.
test.each([
  ["1+2", ["", null], undefined, [missing("Q1"), missing("Q2")]],
  [
    "1+7",
    [undefined],
    false,
    [missing("Q1"), "One of the required questions (id: 7) does not exist, please contact administrator"],
  ],
  ["1+1c", ["kg 12"], false, ['The answer to one of the required questions ("Q1") is not a number']],
  ["1/2", ["1", "0"], false, ["Invalid calculation expression"]],
])("%s of %j says what is missing", (text, answers, valid, errorText) => {
  const { data, ...result } = compute(sum(text), answers);
  expect([data, result.valid, result.errorText]).toEqual([null, valid, errorText]);
});

const power: CalcDefinition = { type: "unit-property", unitProperty: "power" };

test.each([
  ["units that agree", [{ power: 3 }, { power: "3.0" }], 3],
  ["units that differ", [{ power: 3 }, { power: 4 }], /do not all have the same "power"/],
  ["no units", [], /do not all have the same "power"/],
  ["a location", null, /when reporting against a location/],
  ["a unit without data", [undefined], /"Pump 0" does not have property "power"/],
  ["a unit with other data", [null], /"power" is not a number/],
])("a property of %s", (_name, data, expected) => {
  // Null stands for a report about a location and must stay apart from an empty list of units,
  // which gives a different error.
  const result = compute(power, [], data?.map((own, id) => unitWith(id, own)) ?? null);
  if (typeof expected === "number") expect(result.data).toBe(expected);
  else expect(result.errorText?.join()).toMatch(expected);
});

test("calculations come after those that they need, wherever they stand", () => {
  const calculation = (id: number, text: string, data: number | null = null) =>
    question(id, "calculation", { calcDefinition: sum(text), data });
  const questions = [
    calculation(1, "2*2c"),
    calculation(2, "3+1c"),
    question(3, "number", { data: "4" }),
    // These two need each other.
    calculation(4, "5+1c", 10),
    calculation(5, "4+1c", 20),
    calculation(6, "4*1c"),
  ];
  const [computed] = Form_computeCalculations([form(1, ...questions)], null);
  // Question 2 is 4 + 1 = 5, and only then is question 1 worked out as 5 * 2 = 10. Questions 4 and
  // 5 each use what the other held before, 20 + 1 = 21 and 10 + 1 = 11, and question 6 takes the
  // new 21.
  expect(computed!.questions.map(({ data }) => data)).toEqual([10, 5, "4", 21, 11, 21]);
  // A question that is no calculation is handed back as the same object, not as a copy.
  expect(computed!.questions[2]).toBe(questions[2]);
});
