/*
 * Checks the texts at the edges of the ranges, then the table of ranges as a whole. The first test
 * goes through the public function with a fixed now; the second looks only at how neighbouring
 * ranges meet.
 */
import { expect, test } from "vitest";
import {
  Util_day as day,
  Util_hour as hour,
  Util_minute as minute,
  Util_second as second,
} from "../base/util/time.ts";
import { Shared_relativeTimeRanges } from "./relative-time-ranges.ts";
import { Shared_relativeTimeText } from "./relative-time-text.ts";

const now = new Date("2022-02-10T12:00Z");

// Many rows come in pairs 1 ms apart, one on each side of an edge, so that a bound moved by 1 ms
// shows.
test.each([
  [14 * day, "24 Feb 2022"],
  [14 * day - 1, "in 13 days"],
  [2 * day, "in 2 days"],
  [2 * day - 1, "in 47 hours"],
  [hour, "in 1 hour"],
  [minute, "in 1 minute"],
  [minute - 1, "in less than a minute"],
  [10 * second + 1, "in less than a minute"],
  [10 * second, "in 10 seconds"],
  [second + 1, "in 2 seconds"],
  [1, "in 1 second"],
  [0, "just now"],
  [-3 * second + 1, "just now"],
  [-3 * second, "a few seconds ago"],
  [-10 * second, "less than a minute ago"],
  [-minute, "1 minute ago"],
  [-2 * minute, "2 minutes ago"],
  [-hour, "1 hour ago"],
  [-2 * day + 1, "47 hours ago"],
  [-2 * day, "2 days ago"],
  [-14 * day + 1, "13 days ago"],
  [-14 * day, "27 Jan 2022"],
])("%i ms from now is %s", (difference, text) => {
  const time = new Date(now.getTime() + difference);
  expect(Shared_relativeTimeText("en-GB", "en-GB", time, now)).toBe(text);
});

test("every difference lies in exactly one range", () => {
  // 120 ranges for more than 10 seconds ahead, 10 for single seconds, and 122 from "just now"
  // back.
  expect(Shared_relativeTimeRanges).toHaveLength(252);
  // slice(1) shifts the entries, so `index` points to the range before `range` in the full table.
  for (const [index, range] of Shared_relativeTimeRanges.slice(1).entries()) {
    expect(range.max).toBe(Shared_relativeTimeRanges[index]!.min - 1);
  }
});
