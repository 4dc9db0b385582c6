/*
 * Builds small questions, forms, calculations and units for the tests, with defaults that a test
 * overrides where it matters.
 */
import type { FormQuestionType } from "../../../base/value-sets.ts";
import type { CalcDefinition, Form, FormQuestion } from "../../../storage/rows/form.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";

/** For tests: a question named after its id. */
export const question = (
  id: number,
  type: FormQuestionType,
  own: Partial<FormQuestion> = {},
): FormQuestion => ({
  id,
  type,
  label: `Q${id}`,
  mandatory: false,
  validation: {},
  ...own,
});

/**
 * Location 12 and the type "round" are what the test of opening a step filters by.
 */
export const form = (id: number, ...questions: FormQuestion[]): Form => ({
  id,
  name: `Form ${id}`,
  type: "round",
  locations: [12],
  questions,
});

/** The calculation "1+2" adds the answers to these questions; "1*3c" multiplies the first by three. */
export function sum(text: string): CalcDefinition {
  const [, left, operator, right] = /^(\w+)([-+*/])(\w+)$/.exec(text)!;
  // For "1*3c" the left part becomes question 1 and the right one the constant 3, since parseFloat
  // stops at the c.
  const node = (part: string): CalcDefinition =>
    part.endsWith("c")
      ? { type: "constant", constant: Number.parseFloat(part) }
      : { type: "question", questionId: Number(part) };
  return { type: "operator", operator: operator!, left: node(left!), right: node(right!) };
}

/**
 * Only the few fields given here exist, hence the cast; code that reads others gets undefined.
 */
export const unitWith = (id: number, data?: object | null) =>
  ({ instanceId: `i${id}`, unit: { id, name: `Pump ${id}`, data } }) as unknown as UnitInstance;
