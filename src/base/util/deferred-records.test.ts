/*
 * Runs chains of lookups over promises that are already settled and compares what comes out at the
 * end. toStrictEqual is used where an undefined member must differ from an absent one.
 */
import { expect, test } from "vitest";
import {
  MaybeObjectPromise,
  ObjectArrayPromise,
  ObjectArrayResultPromise,
  ValueArrayPromise,
} from "./deferred-records.ts";
import { Maybe } from "./maybe.ts";
import { Result } from "./result.ts";

type Person = { id: number; name: string; team?: string };
const ann: Person = { id: 1, name: "Ann" };
const bo: Person = { id: 2, name: "Bo", team: "North" };

// The first item is null and gives nothing; the 2 behind it is not taken instead, though both are
// counted.
test("the first item counts, even when it is null", async () => {
  const values = ValueArrayPromise.build(Promise.resolve([null, 2]));
  expect(await values.first()).toStrictEqual(Maybe.nothing());
  expect(await values.count()).toBe(2);
});

test("chains through records to come", async () => {
  const people = ObjectArrayPromise.build(Promise.resolve([ann, bo]));
  // Ann has no team, so her picked record has no such member, not even an undefined one.
  expect(await people.pick("name", "team")).toStrictEqual([{ name: "Ann" }, { name: "Bo", team: "North" }]);
  expect(
    await people
      .filter(({ id }) => id > 1)
      .omit("id")
      .first()
      .field("name"),
  ).toStrictEqual(Maybe.just("Bo"));
  expect(await people.field("id")).toEqual([1, 2]);
});

test("a member that is absent is a value all the same", async () => {
  const person = MaybeObjectPromise.build(Promise.resolve(Maybe.just(ann)));
  expect(await person.field("team")).toStrictEqual(Maybe.just(undefined));
});

test("carries an error past every step", async () => {
  // The same three steps run for a full list, an empty one and an error: an empty list stays ok
  // with nothing inside, while the error comes out unchanged.
  const steps = (result: Result<Person[], string>) =>
    ObjectArrayResultPromise.build(Promise.resolve(result)).omit("id").first().field("name");
  expect(await steps(Result.ok([ann]))).toStrictEqual(Result.ok(Maybe.just("Ann")));
  expect(await steps(Result.ok([]))).toStrictEqual(Result.ok(Maybe.nothing()));
  expect(await steps(Result.err("no"))).toStrictEqual(Result.err("no"));
});
