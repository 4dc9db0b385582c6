/*
 * Pins down the Error made from a thrown value, the message read from a value, and the two helpers
 * that end a switch.
 */
import { expect, test } from "vitest";
import { Util_errorMessage, Util_normaliseError, Util_unexpected, Util_unreachable } from "./errors.ts";

const circular: Record<string, unknown> = {};
// Makes JSON.stringify throw, as 10n does, so that the text comes from String instead.
circular.self = circular;

test.each([
  [undefined, "Unknown error"],
  [null, "Unknown error"],
  ["no", "no"],
  [{ code: 7 }, '{"code":7}'],
  [0, "0"],
  [circular, "[object Object]"],
  [10n, "10"],
])("thrown %s becomes an error", (thrown, message) => {
  expect(Util_normaliseError(thrown)).toEqual(new Error(message));
});

test("an error stays the one it is", () => {
  const error = new TypeError("no");
  // The very same instance has to come back, which keeps its class and stack.
  expect(Util_normaliseError(error)).toBe(error);
});

test.each([
  [new Error("no"), "no"],
  [{ message: "" }, ""],
  ["no", "no"],
  [null, null],
])("the message of %s", (value, message) => {
  expect(Util_errorMessage(value)).toBe(message);
});

test("the ends of a switch", () => {
  // The cast is needed because the compiler accepts only never here.
  expect(Util_unreachable("other" as never)).toBeNull();
  expect(() => Util_unexpected(7)).toThrow(new Error("Unexpected object: 7"));
  expect(() => Util_unexpected(7, "Odd number:")).toThrow(new Error("Odd number: 7"));
});
