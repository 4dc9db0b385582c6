/*
 * Carries either a value or an error through a chain of steps, by two classes with the same
 * methods. Steps meant for the other side leave a result as it is, so the first error travels to
 * the end, where the caller takes a default, handles both cases or throws. The promise form
 * repeats this for results to come and keeps rejections apart from held errors. Its chain does the
 * work for map and filter, while mapErr needs a path of its own.
 */
import { ExtendedPromise, extendedPromise } from "./extended-promise.ts";

/**
 * Lets a step give its outcome directly or promise it.
 */
export type Awaitable<Value> = Value | Promise<Value>;

type Cases<Value, Failure, Outcome> = { ok: (value: Value) => Outcome; err: (error: Failure) => Outcome };

/** A value, or the error that stands in its place. */
export type Result<Value, Failure> = Ok<Value, Failure> | Err<Value, Failure>;

/**
 * The success side. It holds no error, so fallbacks and failures given to it are ignored.
 */
class Ok<Value, Failure> {
  readonly value: Value;

  constructor(value: Value) {
    this.value = value;
  }

  isOk(): this is Ok<Value, Failure> {
    return true;
  }

  isErr(): this is Err<Value, Failure> {
    return false;
  }

  map<Next>(f: (value: Value) => Next): Result<Next, Failure> {
    return Result.ok(f(this.value));
  }

  mapErr<Next>(_f: (error: Failure) => Next): Result<Value, Next> {
    // No error is held, so the same object can stand under the new error type.
    return this as unknown as Result<Value, Next>;
  }

  filter(test: (value: Value) => boolean, failure: Failure): Result<Value, Failure> {
    // A value that fails the test is dropped, and only the failure goes on.
    return test(this.value) ? this : Result.err(failure);
  }

  chain<Next>(f: (value: Value) => Result<Next, Failure>): Result<Next, Failure> {
    // f decides which side comes next, so a success can turn into an error here.
    return f(this.value);
  }

  orThrow(_failure?: unknown): Value {
    return this.value;
  }

  caseOf<Outcome>(cases: Cases<Value, Failure, Outcome>): Outcome {
    return cases.ok(this.value);
  }

  withDefault(_fallback: Value): Value {
    return this.value;
  }

  toString(): string {
    // Texts appear in quotes, and objects spread over several lines. A value that refers to itself
    // makes this throw.
    return `Ok(${JSON.stringify(this.value, null, 2)})`;
  }
}

/**
 * The error side. Functions that take a value are never called on it.
 */
class Err<Value, Failure> {
  readonly error: Failure;

  constructor(error: Failure) {
    this.error = error;
  }

  isOk(): this is Ok<Value, Failure> {
    return false;
  }

  isErr(): this is Err<Value, Failure> {
    return true;
  }

  map<Next>(_f: (value: Value) => Next): Result<Next, Failure> {
    return this as unknown as Result<Next, Failure>;
  }

  mapErr<Next>(f: (error: Failure) => Next): Result<Value, Next> {
    return Result.err(f(this.error));
  }

  filter(_test: (value: Value) => boolean, _failure: Failure): Result<Value, Failure> {
    // The error already held stays; the failure given here does not replace it.
    return this;
  }

  chain<Next>(_f: (value: Value) => Result<Next, Failure>): Result<Next, Failure> {
    return this as unknown as Result<Next, Failure>;
  }

  orThrow(failure?: unknown): Value {
    // The held error is not part of what is thrown. To pass it on, use caseOf or give it as the
    // failure.
    throw toThrow(failure, "Attempted to extract a value out of an Err");
  }

  caseOf<Outcome>(cases: Cases<Value, Failure, Outcome>): Outcome {
    return cases.err(this.error);
  }

  withDefault(fallback: Value): Value {
    return fallback;
  }

  toString(): string {
    return `Err(${JSON.stringify(this.error, null, 2)})`;
  }
}

/**
 * Makes results of both forms. The methods above use it too, which works because they run only
 * after it has been set up.
 */
export const Result = {
  ok: <Value, Failure = never>(value: Value): Result<Value, Failure> => new Ok(value),
  err: <Failure, Value = never>(error: Failure): Result<Value, Failure> => new Err(error),

  /** A promise that is rejected stays so: it does not become an error in a result. */
  asyncOk: <Value, Failure = never>(value: Awaitable<Value>): ResultPromise<Value, Failure> =>
    ResultPromise.from(Promise.resolve(value).then((value) => Result.ok(value))),
  asyncErr: <Failure, Value = never>(error: Awaitable<Failure>): ResultPromise<Value, Failure> =>
    ResultPromise.from(Promise.resolve(error).then((error) => Result.err(error))),

  /** All values, or all errors when there is one. */
  all: <Value, Failure>(results: readonly Result<Value, Failure>[]): Result<Value[], Failure[]> => {
    // A list of one or none for each result keeps the errors in order, so "no", then "b", gives
    // ["no", "b"]. Only one level is flattened: an error that is a list itself stays whole.
    const errors = results.flatMap((result) => (result.isErr() ? [result.error] : []));
    if (errors.length > 0) return Result.err(errors);
    // No errors are left at this point, so no result is dropped. An empty list gives an Ok with an
    // empty list.
    return Result.ok(results.flatMap((result) => (result.isOk() ? [result.value] : [])));
  },
};

/** A result to come. Its operations wait for what the functions given to them promise. */
export class ResultPromise<Value, Failure> extends ExtendedPromise<Result<Value, Failure>> {
  static from<Value, Failure>(promise: Promise<Result<Value, Failure>>): ResultPromise<Value, Failure> {
    // The outcome is taken over as it is, a rejection included.
    return extendedPromise<Result<Value, Failure>, ResultPromise<Value, Failure>>(ResultPromise, promise);
  }

  map<Next>(f: (value: Value) => Awaitable<Next>): ResultPromise<Next, Failure> {
    // If f rejects, the whole promise rejects; no Err is made of it.
    return this.chain(async (value) => Result.ok(await f(value)));
  }

  mapErr<Next>(f: (error: Failure) => Awaitable<Next>): ResultPromise<Value, Next> {
    // Cannot go through chain, which passes errors by. The success is wrapped anew, under the new
    // error type.
    return ResultPromise.from(
      this.then(async (result) =>
        result.isErr() ? Result.err(await f(result.error)) : Result.ok(result.value),
      ),
    );
  }

  filter(
    test: (value: Value) => Awaitable<boolean>,
    failure: Awaitable<Failure>,
  ): ResultPromise<Value, Failure> {
    // The failure is awaited only once the test has failed, unlike the fallback of withDefault.
    return this.chain(async (value) => ((await test(value)) ? Result.ok(value) : Result.err(await failure)));
  }

  chain<Next>(f: (value: Value) => Awaitable<Result<Next, Failure>>): ResultPromise<Next, Failure> {
    // `then` gives a plain promise, hence the wrapping. An error skips f and goes on in a new Err.
    return ResultPromise.from(
      this.then((result) => (result.isOk() ? f(result.value) : Result.err(result.error))),
    );
  }

  orThrow(failure?: unknown): Promise<Value> {
    return this.then((result) => result.orThrow(failure));
  }

  caseOf<Outcome>(cases: Cases<Value, Failure, Outcome>): Promise<Awaited<Outcome>> {
    // A case may promise its outcome; `then` waits for that, which the cast tells the compiler.
    return this.then((result) => result.caseOf(cases)) as Promise<Awaited<Outcome>>;
  }

  /** Waits for the fallback even when it is not needed. */
  async withDefault(fallback: Awaitable<Value>): Promise<Value> {
    // Both are waited for together, so a rejected fallback rejects the whole even when the result
    // is a success.
    const [result, value] = await Promise.all([this, fallback]);
    return result.withDefault(value);
  }
}

/** What to throw, given what the caller asked for: a text, anything else, or nothing. */
export function toThrow(failure: unknown, message: string): unknown {
  // Only undefined counts as nothing given: null is handed back and thrown as it is.
  if (failure === undefined) return new Error(message);
  return typeof failure === "string" ? new Error(failure) : failure;
}
