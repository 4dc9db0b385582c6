/*
 * Checks which rows shorten keeps.
 */
import { expect, test } from "vitest";
import { shorten } from "./ranking.ts";

/**
 * Id and position are the same number, so a place can be passed as the userId.
 */
const ranking = (length: number) =>
  Array.from({ length }, (_, index) => ({ id: index + 1, name: "", totalPoints: 0, pos: index + 1 }));

// Place 8 has index 7, the first one beyond the seven rows.
test.each([
  { place: 8, of: 20, shown: [1, 2, 3, null, 7, 8, 9] },
  { place: 12, of: 12, shown: [1, 2, 3, null, 11, 12] },
  { place: 7, of: 12, shown: [1, 2, 3, 4, 5, 6, 7] },
  { place: undefined, of: 12, shown: [1, 2, 3, 4, 5, 6, 7] },
  { place: 1, of: 2, shown: [1, 2] },
])("whoever is number $place of $of sees $shown", ({ place, of, shown }) => {
  expect(shorten(ranking(of), place).map((entry) => entry?.pos ?? null)).toEqual(shown);
});
