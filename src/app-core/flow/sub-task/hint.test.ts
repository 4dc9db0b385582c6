/*
 * Checks the hint for each mix of limits, both for a required element and for another one. A
 * minimum of 0 counts as none, and a maximum of 1 is left out even below the minimum.
 */
import { expect, test } from "vitest";
import { Flow_subtaskHint } from "./hint.ts";

test.each([
  // least, most, for a required element, for another one
  [2, 5, "Complete between 2 and 5 reports", "You can complete between 2 and 5 reports"],
  [2, 1, "Complete at least 2 reports", "You can complete at least 2 reports"],
  [0, 5, "Complete up to 5 reports", "You can complete up to 5 reports"],
  [null, 1, "This is a mandatory field", ""],
  [undefined, undefined, "This is a mandatory field", ""],
])("from %j to %j reports", (min, max, required, optional) => {
  expect(Flow_subtaskHint(min, max, true, "en-GB")).toBe(required);
  expect(Flow_subtaskHint(min, max, false, "en-GB")).toBe(optional);
});
