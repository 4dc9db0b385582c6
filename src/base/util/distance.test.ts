/*
 * Checks distances in kilometres, rounded to two decimals, and the order of sorting by them.
 */
import { expect, test } from "vitest";
import { Util_byDistance, Util_haversineKm } from "./distance.ts";

// Over the date line the longitudes differ by 359 degrees, yet the squared sine treats this as 1
// degree: 6371 * π / 180 = 111.19.
test.each([
  ["the same place", [51.5, -0.12, 51.5, -0.12], 0],
  ["London to Paris", [51.5074, -0.1278, 48.8566, 2.3522], 343.56],
  ["over the date line", [0, 179.5, 0, -179.5], 111.19],
  ["to the other end of the earth", [7.1, 20, -7.1, -160], 20015.09],
] as const)("%s", (_, [latitude1, longitude1, latitude2, longitude2], km) => {
  expect(Util_haversineKm(latitude1, longitude1, latitude2, longitude2, 2)).toBe(km);
});

test("orders the nearest first", () => {
  const distances = [{ distance: 3 }, { distance: 1 }, { distance: 2 }].sort(Util_byDistance);
  expect(distances).toEqual([{ distance: 1 }, { distance: 2 }, { distance: 3 }]);
  // Comparisons with undefined are false both ways, which leaves 0.
  expect(Util_byDistance({}, { distance: 1 })).toBe(0);
});
