/*
 * Checks the date helpers with one fixed local noon. Windows are tested a millisecond either side
 * of it, and the day helpers run with the system clock set to it.
 */
import { afterEach, expect, test, vi } from "vitest";
import {
  Util_endOfTomorrow,
  Util_formatDate,
  Util_isActiveBetween,
  Util_isSameDay,
  Util_isValidDate,
  Util_msBetween,
  Util_toDate,
} from "./dates.ts";

/**
 * Months count from 0, so this is 28 February of a leap year, and the day after is the 29th.
 */
const noon = new Date(2024, 1, 28, 12);

// Puts the real clock back, or the time set in one test would reach the next.
afterEach(() => void vi.useRealTimers());

test.each([
  ["no bounds", undefined, undefined, true],
  ["from now on", noon, null, true],
  ["until now, as text", undefined, noon.toISOString(), true],
  ["ended a moment ago", null, noon.getTime() - 1, false],
  ["begins in a moment", noon.getTime() + 1, undefined, false],
])("a window is open: %s", (_, start, end, expected) => {
  // Passing noon as now keeps the one-millisecond bounds independent of the clock.
  expect(Util_isActiveBetween(start, end, noon)).toBe(expected);
});

test("days are those of the device", () => {
  vi.setSystemTime(noon);
  expect(Util_endOfTomorrow()).toEqual(new Date(2024, 1, 29, 23, 59, 59, 999));
  expect(Util_isSameDay(noon, new Date(2024, 1, 28))).toBe(true);
  expect(Util_isSameDay(noon, new Date(2024, 1, 29))).toBe(false);
});

test("makes dates of values, and texts of dates", () => {
  expect(Util_toDate(0)).toBeUndefined();
  expect(Util_toDate("")).toBeUndefined();
  expect(Util_toDate("2024-02-28T12:00:00Z")).toEqual(new Date(Date.UTC(2024, 1, 28, 12)));
  expect(Util_isValidDate(new Date("no"))).toBe(false);
  expect(Util_isValidDate("2024-02-28")).toBe(false);
  // The first date minus the second: 5 - 2.
  expect(Util_msBetween(new Date(5), new Date(2))).toBe(3);
  expect(Util_formatDate("en-GB", noon)).toBe("28 Feb 2024");
  expect(Util_formatDate("en-GB", noon, { weekday: "long" })).toBe("Wednesday");
});
