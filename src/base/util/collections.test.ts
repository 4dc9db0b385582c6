/*
 * Checks the list, set and record helpers against small literal inputs. Helpers that take their
 * settings first are called twice in a row, once for the step and once with the items. The main
 * table compares finished results, while separate tests cover errors, frozen input and the types
 * that flow through a pipe.
 */
import { expect, test } from "vitest";
import * as c from "./collections.ts";
import { Util_pipe } from "./functions.ts";

const ann = { id: 1, name: "Ann" };
const bo = { id: 2, name: "Bo" };
/**
 * Shares its name with bo but not its id, so rows that compare names give other results than rows
 * that compare whole records.
 */
const otherBo = { id: 3, name: "Bo" };
const people = [ann, bo, otherBo];
const isOdd = (n: number) => n % 2 === 1;

// The calls in this table run while the file loads, so one that throws stops the file before any
// test starts.
test.each<[string, unknown, unknown]>([
  ["reject", c.Util_reject(isOdd)([1, 2, 3]), [2]],
  ["every of none", c.Util_every(isOdd)([]), true],
  ["reduce", c.Util_reduce("", (text, n: number) => text + n)([1, 2, 3]), "123"],
  ["slice", c.Util_slice(1, 3)([1, 2, 3, 4]), [2, 3]],
  ["uniqueWith", c.Util_uniqueWith<typeof ann>((a, b) => a.name === b.name)(people), [ann, bo]],
  ["intersperse", c.Util_intersperse(",")(["a", "b", "c"]), ["a", ",", "b", ",", "c"]],
  ["intersperse none", c.Util_intersperse(",")([]), []],
  ["unique", c.Util_unique([2, 1, 2, Number.NaN, Number.NaN]), [2, 1, Number.NaN]],
  ["compact", c.Util_compact([0, null, "", undefined, false]), [0, "", false]],
  ["flatten", c.Util_flatten([[1, [2]], [], [3]]), [1, [2], 3]],
  ["range", c.Util_range(3, 5), [3, 4, 5]],
  ["range of none", c.Util_range(3, 2), []],
  ["append", c.Util_append([1], 2), [1, 2]],
  ["append to nothing", c.Util_append(undefined, 2), [2]],
  ["setAt", c.Util_setAt([1, 2, 3], 1, 9), [1, 9, 3]],
  ["findById", c.Util_findById(people, 2), bo],
  ["mapBy: the later wins", c.Util_mapBy(people, "name").get("Bo"), otherBo],
  ["toggleInSet adds", c.Util_toggleInSet(new Set([1]), 2), new Set([1, 2])],
  ["toggleInSet removes", c.Util_toggleInSet(new Set([1, 2]), 2), new Set([1])],
  [
    "withoutDeleted",
    c.Util_withoutDeleted([{ isDeleted: true }, { isDeleted: false }, {}]),
    [{ isDeleted: false }, {}],
  ],
  ["markDeleted", c.Util_markDeleted([ann]), [{ ...ann, isDeleted: true }]],
])("%s", (_, actual, expected) => {
  // toEqual compares by structure: copies pass, and it does not matter whether the same object
  // came back.
  expect(actual).toEqual(expected);
});

test.each([
  [
    [
      [1, 2],
      [1, 2],
    ],
    true,
  ],
  [
    [
      [1, 2],
      [1, 3],
    ],
    false,
  ],
  [[[1, 2], [1]], false],
  [[], true],
])("the items of %j are equal at each place: %s", (arrays, expected) => {
  expect(c.Util_allZip(arrays, ([first, ...others]) => others.every((item) => item === first))).toBe(
    expected,
  );
});

test("finds an item or fails", () => {
  expect(c.Util_findOrThrow([1, 2], (n) => n > 1)).toBe(2);
  expect(() => c.Util_findOrThrow([1, 2], (n) => n > 2)).toThrow(new Error("Could not find value in 1,2"));
  expect(() => c.Util_findOrThrow([1, 2], (n) => n > 2, "none")).toThrow(new Error("none"));
  // The length is 1 - 3 + 1 = -1, which Array refuses; last = 2 gives length 0 and an empty list.
  expect(() => c.Util_range(3, 1)).toThrow("Invalid array length");
});

test("sorting and changing leave the array given alone", () => {
  // Writing to a frozen array throws, so sorting or setting in place would fail here.
  const numbers = Object.freeze([3, 1, 2]);
  expect(c.Util_sorted(numbers, (a, b) => a - b)).toEqual([1, 2, 3]);
  expect(c.Util_setAt(numbers, 0, 4)).toEqual([4, 1, 2]);
});

test("steps of a pipe keep their types", () => {
  // The annotation makes the type checker confirm that pluck yields strings. At run time both
  // names "Bo" merge into one before the upper case.
  const names: string[] = Util_pipe(
    people,
    c.Util_filter((person) => person.id > 1),
    c.Util_pluck("name"),
    c.Util_unique,
    c.Util_map((name) => name.toUpperCase()),
  );
  expect(names).toEqual(["BO"]);
});
