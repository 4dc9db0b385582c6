/*
 * Compares pairs of values by their members: NaN equals itself, 0 and -0 differ, and the order of
 * keys does not count.
 */
import { expect, test } from "vitest";
import { Util_shallowEqual } from "./equality.ts";

/**
 * Shared by both sides of a row, since nested objects are compared by identity.
 */
const nested = {};

test.each([
  [Number.NaN, Number.NaN, true],
  [0, -0, false],
  [null, {}, false],
  ["a", "a", true],
  [{ nested, n: Number.NaN }, { n: Number.NaN, nested }, true],
  [{ nested }, { nested: {} }, false],
  [{ a: undefined }, { b: undefined }, false],
  [{ a: 1 }, { a: 1, b: 2 }, false],
  [[1, 2], [1, 2], true],
])("%j and %j: %s", (a, b, expected) => {
  expect(Util_shallowEqual(a, b)).toBe(expected);
});
