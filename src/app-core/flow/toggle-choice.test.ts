/*
 * Checks which choices a tap leaves picked, with no limit and with limits of zero, one and two.
 */
import { expect, test } from "vitest";
import { picksAfterTap } from "./toggle-choice.ts";

const choices = ["a", "b", "c"].map((id) => ({ id, label: id }));

// Null in the last column means that the tap is refused. The id "gone" is not among the choices
// and drops out.
test.each([
  // limit, picked, tapped, left picked
  [undefined, null, "b", ["b"]],
  [undefined, ["b"], "a", ["a", "b"]],
  [undefined, ["a", "b"], "a", ["b"]],
  [undefined, ["gone", "c"], "a", ["a", "c"]],
  [1, ["a"], "b", ["b"]],
  [1, ["a"], "a", []],
  [2, ["a", "b"], "c", null],
  [2, ["a", "b"], "b", ["a"]],
  [1, ["a", "b"], "b", []],
  [2, ["a", "b", "c"], "c", ["a", "b"]],
  [0, ["a", "b"], "b", ["a"]],
])(
  "with at most %s choices and %j picked, a tap on %s leaves %j",
  (maxChoices, answerValue, tapped, left) => {
    expect(picksAfterTap({ choices, maxChoices, answerValue }, tapped)).toEqual(left);
  },
);
