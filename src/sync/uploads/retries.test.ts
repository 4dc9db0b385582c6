/*
 * Checks how long an upload waits after failures in a row, mostly by counting them up from zero
 * with countFailure.
 */
import { expect, test } from "vitest";
import { HttpError } from "../../api/http-error.ts";
import { Util_hour, Util_minute } from "../../base/util/time.ts";
import { countFailure, waitAfter, waitUnanswered } from "./retries.ts";

const refused = new HttpError("refused", 500);

test.each([
  [30, Util_minute],
  [31, 10 * Util_minute],
  [102, 10 * Util_minute],
  [103, Util_hour],
  [150, Util_hour],
  [151, undefined],
])("after %i refusals in a row the upload waits %s ms", (refusals, wait) => {
  let count = 0;
  for (let i = 0; i < refusals; i++) count = countFailure(refused, count);
  expect(waitAfter(count)).toBe(wait);
});

test.each([
  ["after the owner's session has ended", new HttpError("refused", 401)],
  ["of a busy server", new HttpError("Server is busy", 500)],
])("days %s use up no attempts", (_, passing) => {
  // Such errors raise the count to 103, where the hourly wait begins, and no further. One refusal
  // then makes it 104, still hourly. From 150 only an error that concerns the file leads on to
  // 151, where the upload is given up.
  let count = 0;
  for (let i = 0; i < 1000; i++) count = countFailure(passing, count);
  expect(waitAfter(count)).toBe(Util_hour);
  expect(waitAfter(countFailure(refused, count))).toBe(Util_hour);
  expect(countFailure(passing, 150)).toBe(150);
  expect(countFailure(new Error("the piece is gone"), 150)).toBe(151);
});

test("without an answer the next attempt comes after seconds, and never later than after a minute", () => {
  // Each wait is a fifth longer than the last: 5 s, 6 s, 7.2 s, until the cap of 60 s.
  expect([1, 2, 3, 1000].map((count) => waitUnanswered(count) / 1000)).toEqual([5, 6, 7.2, 60]);
});
