/*
 * Cuts the time before and after now into a fixed table of ranges and finds the one that holds an
 * instant. The table runs from the greatest difference down to the least, each range ending 1 ms
 * below the one before it. Callers get an index, so they can look up the range itself or its
 * neighbours.
 */
import { Util_msBetween } from "../base/util/dates.ts";
import { Util_day, Util_hour, Util_maxSafeInteger, Util_minute, Util_second } from "../base/util/time.ts";

/**
 * Both bounds are signed, positive for the future, while the counts are positive on both sides;
 * the type tells the direction.
 */
export type RelativeTimeRange = {
  /** Milliseconds from now, both inclusive. */
  min: number;
  max: number;
} & (
  | { type: "Timestamp" | "InLessThanAMinute" | "JustNow" | "AFewSecondsAgo" | "LessThanAMinuteAgo" }
  | { type: "InDays" | "DaysAgo"; days: number }
  | { type: "InHours" | "HoursAgo"; hours: number }
  | { type: "InMinutes" | "MinutesAgo"; minutes: number }
  | { type: "InSeconds"; seconds: number }
);

/** How far off an instant is, from the far future to the far past, without gaps. */
export const Shared_relativeTimeRanges: readonly RelativeTimeRange[] = [
  { type: "Timestamp", min: 14 * Util_day, max: Util_maxSafeInteger },
  ...down(13, 2).map((days) => ({ type: "InDays" as const, days, ...ahead(days, Util_day) })),
  ...down(47, 1).map((hours) => ({ type: "InHours" as const, hours, ...ahead(hours, Util_hour) })),
  ...down(59, 1).map((minutes) => ({ type: "InMinutes" as const, minutes, ...ahead(minutes, Util_minute) })),
  { type: "InLessThanAMinute", min: 10 * Util_second + 1, max: Util_minute - 1 },
  ...down(10, 1).map((seconds) => ({
    type: "InSeconds" as const,
    seconds,
    min: (seconds - 1) * Util_second + 1,
    max: seconds * Util_second,
  })),
  { type: "JustNow", min: -3 * Util_second + 1, max: 0 },
  { type: "AFewSecondsAgo", min: -10 * Util_second + 1, max: -3 * Util_second },
  { type: "LessThanAMinuteAgo", min: -Util_minute + 1, max: -10 * Util_second },
  ...up(1, 59).map((minutes) => ({ type: "MinutesAgo" as const, minutes, ...ago(minutes, Util_minute) })),
  ...up(1, 47).map((hours) => ({ type: "HoursAgo" as const, hours, ...ago(hours, Util_hour) })),
  ...up(2, 13).map((days) => ({ type: "DaysAgo" as const, days, ...ago(days, Util_day) })),
  { type: "Timestamp", min: -Util_maxSafeInteger, max: -14 * Util_day },
];

/** The place of the range that holds the difference, or −1. */
export function Shared_relativeTimeRangeIndex(time: Date, now: Date): number {
  // A difference of NaN fails both comparisons for each range, so it ends as −1.
  const difference = Util_msBetween(time, now);
  return Shared_relativeTimeRanges.findIndex(({ min, max }) => min <= difference && difference <= max);
}

/**
 * Whole units are rounded down: 13 days covers 13 days up to 1 ms short of 14. The table's seconds
 * round up instead, so 1001 ms is "2 seconds".
 */
function ahead(count: number, unit: number) {
  return { min: count * unit, max: (count + 1) * unit - 1 };
}

/**
 * Mirrors ahead() below zero: 1 minute runs from −119999 to −60000 ms, as the later instant is the
 * greater number.
 */
function ago(count: number, unit: number) {
  return { min: -(count + 1) * unit + 1, max: -count * unit };
}

function up(from: number, to: number): number[] {
  return Array.from({ length: to - from + 1 }, (_, index) => from + index);
}

/**
 * Takes the greater number first, so down(3, 1) gives 3, 2, 1.
 */
function down(from: number, to: number): number[] {
  return up(to, from).reverse();
}
