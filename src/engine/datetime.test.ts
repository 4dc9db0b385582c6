/*
 * Checks that a stored date gives the same moment in whatever zone it is read, and where valid
 * dates end.
 */
import { expect, test } from "vitest";
import { Util_hour } from "../base/util/time.ts";
import { Flow_datetimeToDate, Flow_isValidDate } from "./datetime.ts";

test("dates stand for the same moment wherever they are read", () => {
  const date = { day: 10, month: 3, year: 2022 };
  const reference = new Date("2022-03-05T23:30:00Z");
  const twoHoursEast = { type: "date", date, timezoneOffsetInMs: -2 * Util_hour } as const;
  // The reference reads 01:30 two hours east, and 01:30 on 10 March there is 23:30 UTC on 9 March.
  expect(Flow_datetimeToDate(twoHoursEast, reference)).toEqual(new Date("2022-03-09T23:30:00Z"));
});

test.each([
  [2022, 2, 31, true],
  [99, 1, 1, false],
  [275_761, 1, 1, false],
  [2022, null, 1, false],
])("%s-%s-%s is a date: %s", (year, month, day, valid) => {
  expect(Flow_isValidDate(year, month, day)).toBe(valid);
});
