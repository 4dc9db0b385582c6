import { expect, test } from "vitest";
import { HttpError } from "../../api/http-error.ts";
import { Util_hour, Util_minute } from "../../base/util/time.ts";
import { countFailure, waitAfter } from "./retries.ts";

const refused = new HttpError("refused", 500);
const unanswered = new HttpError("no answer");
const serverDown = new HttpError("refused", 503);
const signedOut = new HttpError("refused", 401);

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
  ["without a network", unanswered],
  ["of a server's maintenance", serverDown],
  ["after the owner's session has ended", signedOut],
])("days %s use up no attempts", (_when, failure) => {
  let count = 0;
  for (let i = 0; i < 1000; i++) count = countFailure(failure, count);
  expect(waitAfter(count)).toBe(Util_hour);
  expect(waitAfter(countFailure(refused, count))).toBe(Util_hour);
  expect(countFailure(unanswered, 150)).toBe(150);
  expect(countFailure(new Error("the piece is gone"), 150)).toBe(151);
});
