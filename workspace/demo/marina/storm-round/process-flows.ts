/*
 * Holds three short question flows for the storm round, and the issues that one of them offers. A
 * question lists where each answer leads; the rule for yes stands before the one that takes
 * whatever is left.
 */
import type { ProcessFlow } from "../../../records.ts";
import { always, done, goTo, pill, question, when } from "../../building/process-flows.ts";

const [looseCleat, tornFender] = [1, 2];

/**
 * Also offered by the report step of the round, so both places show the same choices.
 */
export const issues = [
  { id: looseCleat, label: "Loose cleat" },
  { id: tornFender, label: "Torn fender" },
];

/**
 * Yes ends it at once; no asks who comes along.
 */
export const safety: ProcessFlow = {
  id: 1,
  questions: [
    question(1, "yes-no", "Is the wind below 30 knots?", [when(true, done), always(goTo(2))]),
    question(2, "note", "Who comes along?", [always(done)]),
  ],
};

/**
 * Only a no leads on to the issue, at least one, and then to the picture.
 */
export const pontoonCheck: ProcessFlow = {
  id: 2,
  questions: [
    question(1, "yes-no", "Are all lines and fenders in order?", [
      when(true, done, { display: [pill("check-1", "In order")] }),
      always(goTo(2)),
    ]),
    question(2, "select-issue", "What is wrong?", [always(goTo(3))], {
      choices: issues.map(({ id }) => id),
      constraints: [{ "min-count": 1 }],
    }),
    question(3, "photo", "Take a picture of it", [always(done)], { target: "issues", allowGallery: true }),
  ],
};

/**
 * Both answers end the flow and differ only in the pill they leave.
 */
export const lights: ProcessFlow = {
  id: 3,
  questions: [
    question(1, "yes-no", "Do the lights work?", [
      when(true, done, { display: [pill("check-1", "Lit")] }),
      always(done, { display: [pill("alert-1", "Dark")] }),
    ]),
  ],
};

export const processFlows = [safety, pontoonCheck, lights];
