/*
 * Checks `progressOf` around the bounds between levels. With 150 points, 50 of the 700 between 100
 * and 800 are done, which is 100 / 14 percent.
 */
import { expect, test } from "vitest";
import { progressOf } from "./badge-levels.ts";

test.each([
  [0, "rookie", 100, 0],
  [99, "rookie", 1, 99],
  [100, "apprentice", 700, 0],
  [150, "apprentice", 650, 100 / 14],
  [800, "ambassador", 2200, 0],
  [7999, "professional", 1, 99.98],
  [8000, "champion", undefined, 100],
])("%i points make a %s, with %s to the next level", (total, level, pointsLeft, percent) => {
  const progress = progressOf(total);
  expect(progress).toMatchObject({ badge: { level } });
  expect(progress.pointsLeft).toBe(pointsLeft);
  expect(progress.percent).toBeCloseTo(percent);
});
