/*
 * Puts one success and one error through the same operations and compares both outcomes side by
 * side. The table covers results at hand, including several gathered into one; the tests below it
 * cover what is thrown, waiting for promised steps, and rejections.
 */
import { expect, test } from "vitest";
import { Result, ResultPromise } from "./result.ts";

const ok: Result<number, string> = Result.ok(1);
const err: Result<number, string> = Result.err("no");
/**
 * One function for each side, used for results at hand and for those to come.
 */
const cases = { ok: (n: number) => `value ${n}`, err: (error: string) => `error ${error}` };

test.each<[string, unknown, unknown]>([
  ["map", [ok, err].map((result) => result.map((n) => n + 1)), [Result.ok(2), err]],
  ["mapErr", [ok, err].map((result) => result.mapErr((error) => `${error}!`)), [ok, Result.err("no!")]],
  ["filter", [ok, err].map((result) => result.filter((n) => n > 1, "small")), [Result.err("small"), err]],
  ["chain", [ok, err].map((result) => result.chain(() => Result.err("late"))), [Result.err("late"), err]],
  ["caseOf", [ok, err].map((result) => result.caseOf(cases)), ["value 1", "error no"]],
  ["withDefault", [ok, err].map((result) => result.withDefault(9)), [1, 9]],
  ["toString", [ok, err].map(String), ["Ok(1)", 'Err("no")']],
  ["all with errors", Result.all([ok, err, ok, Result.err("b")]), Result.err(["no", "b"])],
  ["all without", Result.all([ok, ok]), Result.ok([1, 1])],
  ["all of none", Result.all([]), Result.ok([])],
])("%s", (_, actual, expected) => {
  // Where a row expects the untouched side, the step was skipped: map turns 1 into 2 and leaves
  // "no" alone.
  expect(actual).toStrictEqual(expected);
});

test("an error is not what gets thrown", () => {
  // The held "no" does not show up in the message; a caller who wants another text passes it.
  expect(() => err.orThrow()).toThrow(new Error("Attempted to extract a value out of an Err"));
  expect(() => err.orThrow("no number")).toThrow(new Error("no number"));
});

test("a result to come waits for what its steps promise", async () => {
  const later = Result.asyncOk<number, string>(Promise.resolve(1));
  expect(await later.map(async (n) => n + 1)).toStrictEqual(Result.ok(2));
  expect(await later.filter(async () => false, Promise.resolve("small"))).toStrictEqual(Result.err("small"));
  // The chained step turns the success into an error, which mapErr then changes to "no!".
  expect(await later.chain(async () => err).mapErr(async (error) => `${error}!`)).toStrictEqual(
    Result.err("no!"),
  );
  expect(await later.caseOf(cases)).toBe("value 1");
  // The type arguments start with the error here, the other way round from asyncOk.
  expect(await Result.asyncErr<string, number>("no").withDefault(Promise.resolve(9))).toBe(9);
});

test("a rejection does not become an error in a result", async () => {
  await expect(Result.asyncOk(Promise.reject("offline"))).rejects.toBe("offline");
  // mapErr sees only errors held in a result, so its function is not called for a rejection.
  await expect(ResultPromise.from(Promise.reject("offline")).mapErr(() => "no")).rejects.toBe("offline");
});
