/*
 * Checks the helpers on plain records, above all when the same record is given back and when a
 * changed copy is.
 */
import { expect, test } from "vitest";
import { Util_diff, Util_has, Util_omitKey, Util_updateIfChanged } from "./objects.ts";

test.each([
  [{ a: undefined }, true],
  [{ b: 1 }, false],
  ["a", false],
  [null, false],
])("%j has a member a: %s", (value, expected) => {
  // The object test comes first, since `in` throws on a text or null.
  expect(Util_has(value, "a")).toBe(expected);
});

test("updates only what changes", () => {
  const record = { list: [1], name: "a" };
  expect(Util_updateIfChanged(record, "list", (list) => list)).toBe(record);
  expect(Util_updateIfChanged(record, "name", () => "b")).toEqual({ list: [1], name: "b" });
  // The change went into a copy.
  expect(record.name).toBe("a");
});

test("tells the difference between two records", () => {
  type Numbers = { a?: number; b?: number; c?: number; d?: number };
  const difference = Util_diff<Numbers>({ a: 1, b: 2, c: 3 }, { a: 1, b: 4, d: 5 });
  // a is equal in both and left out. c must be present as undefined, which the strict comparison
  // tells from a missing key.
  expect(difference).toStrictEqual({ b: 4, c: undefined, d: 5 });
});

test("leaves out a member", () => {
  expect(Util_omitKey({ a: 1, b: 2 }, "a")).toEqual({ b: 2 });
});
