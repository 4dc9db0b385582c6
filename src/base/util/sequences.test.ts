/*
 * Checks the sequence helpers on small literal inputs, spreading lazy results into arrays so that
 * they can be compared, and then uses an endless generator to see how far a pipeline reads its
 * source.
 */
import { expect, test } from "vitest";
import { Util_pipe } from "./functions.ts";
import * as s from "./sequences.ts";

const none: number[] = [];

test.each<[string, unknown, unknown]>([
  ["flatMap", [...s.Util_flatMapIter((n: number, position) => [n, position])([5, 6])], [5, 0, 6, 1]],
  ["find", s.Util_findIter((n: number, position) => n === position)([5, 1, 2]), 1],
  ["find nothing", s.Util_findIter((n: number) => n > 9)([5]), null],
  ["first", s.Util_firstIter(new Set([5, 6])), 5],
  ["first of none", s.Util_firstIter(none), undefined],
  ["dropWhile", [...s.Util_dropWhileIter((n: number) => n < 3)([1, 3, 1])], [3, 1]],
  ["skip", [...s.Util_skipIter(2)([1, 2, 3, 4])], [3, 4]],
])("%s", (_, actual, expected) => {
  expect(actual).toEqual(expected);
});

test("takes no more items than it needs", () => {
  const taken: number[] = [];
  function* numbers() {
    for (let n = 1; ; n++) {
      taken.push(n);
      yield n;
    }
  }
  const found = Util_pipe(
    numbers(),
    s.Util_filterIter((n) => n % 2 === 0),
    s.Util_skipIter(1),
    s.Util_firstIter,
  );
  // 1 fails the filter, 2 passes but is skipped, 3 fails and 4 is the answer. A step that
  // collected its input first would never come back.
  expect(found).toBe(4);
  expect(taken).toEqual([1, 2, 3, 4]);
});
