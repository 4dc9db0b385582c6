/*
 * Runs the same kinds of step on a maybe at hand and on one to come, and compares the outcomes.
 * The table covers the plain form; the tests below it cover waiting, and rejections, which are
 * kept apart from having no value.
 */
import { expect, test } from "vitest";
import { Maybe, MaybePromise } from "./maybe.ts";
import { Result } from "./result.ts";

const one = Maybe.just(1);
const none = Maybe.nothing<number>();
/**
 * Wraps a maybe at hand, so that the later tests can start from the same two values.
 */
const later = <Value>(maybe: Maybe<Value>) => MaybePromise.from(Promise.resolve(maybe));

test.each<[string, unknown, unknown]>([
  ["0 is a value", Maybe.fromOptional(0), Maybe.just(0)],
  ["null is none", Maybe.fromOptional(null), none],
  ["mapped to null is a value", one.map(() => null), Maybe.just(null)],
  ["nothing mapped", none.map((n) => n + 1), none],
  ["filtered out", one.filter((n) => n > 1), none],
  ["chained", one.chain((n) => Maybe.just(n + 1)), Maybe.just(2)],
  ["default", none.withDefault(3), 3],
  ["default not needed", one.orElseDo(() => 3), 1],
  ["to a result", none.toResult("no"), Result.err("no")],
  ["one of them", [one, none, { value: 1 }, null].map(Maybe.isMaybe), [true, true, false, false]],
])("%s", (_, actual, expected) => {
  // The strict comparison also checks the class, so a plain object with the same member would not
  // pass for a maybe.
  expect(actual).toStrictEqual(expected);
});

const failure = new TypeError("own");

// A text is wrapped in an Error, an error is thrown as it is, and without either a standard
// message is used.
test.each([
  [undefined, new Error("Attempted to extract a value from a Nothing")],
  ["no number", new Error("no number")],
  [failure, failure],
])("without a value, %s is thrown as %s", async (given, thrown) => {
  expect(() => none.orThrow(given)).toThrow(thrown);
  await expect(later(none).orThrow(given)).rejects.toThrow(thrown);
});

test("a maybe to come waits for what its steps promise", async () => {
  // Each step gets the awaited outcome of the one before: 1 becomes 2, passes the filter, and ends
  // as "2".
  const steps = later(one)
    .map(async (n) => n + 1)
    .filter(async (n) => n === 2)
    .chain(async (n) => Maybe.just(`${n}`));
  expect(await steps).toStrictEqual(Maybe.just("2"));
  expect(
    await later(none)
      .map(() => 1)
      .isNothing(),
  ).toBe(true);
  expect(await later(none).orElseDo(async () => 5)).toBe(5);
  expect(await later(none).toResult("no")).toStrictEqual(Result.err("no"));
});

test("a rejection stays one, also that of a fallback that is not needed", async () => {
  const rejected = MaybePromise.from<number>(Promise.reject("offline"));
  await expect(rejected.map((n) => n + 1).withDefault(3)).rejects.toBe("offline");
  // The value 1 is there, yet the rejected fallback wins, because both are waited for together.
  await expect(later(one).withDefault(Promise.reject("no fallback"))).rejects.toBe("no fallback");
});
