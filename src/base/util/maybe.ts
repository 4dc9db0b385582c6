/*
 * Represents a value that may be missing by one of two classes with the same methods, so callers
 * chain steps without testing for absence themselves. A step on a present value runs the function
 * given; on a missing one it is skipped, until a default, an error or a result ends the chain. The
 * promise form does the same for a maybe to come, and a rejection passes through it without
 * turning into a missing value.
 */
import { ExtendedPromise, extendedPromise } from "./extended-promise.ts";
import { Util_isNil } from "./functions.ts";
import { type Awaitable, Result, ResultPromise, toThrow } from "./result.ts";

/** A value, which may be null, or nothing. */
export type Maybe<Value> = Just<Value> | Nothing<Value>;

/**
 * The side that has a value. Fallbacks and failures given to its methods are ignored.
 */
class Just<Value> {
  readonly value: Value;

  constructor(value: Value) {
    this.value = value;
  }

  isJust(): this is Just<Value> {
    return true;
  }

  isNothing(): this is Nothing<Value> {
    return false;
  }

  map<Next>(f: (value: Value) => Next): Maybe<Next> {
    // Wraps whatever f gives, also null. To end up with nothing for null, chain with
    // Maybe.fromOptional.
    return Maybe.just(f(this.value));
  }

  filter(test: (value: Value) => boolean): Maybe<Value> {
    return test(this.value) ? this : Maybe.nothing();
  }

  chain<Next>(f: (value: Value) => Maybe<Next>): Maybe<Next> {
    // The maybe that f gives is handed on as it is, which avoids a maybe within a maybe.
    return f(this.value);
  }

  orThrow(_failure?: unknown): Value {
    return this.value;
  }

  withDefault(_fallback: Value): Value {
    return this.value;
  }

  orElseDo(_f: () => Value): Value {
    return this.value;
  }

  toResult<Failure>(_error: Failure): Result<Value, Failure> {
    return Result.ok(this.value);
  }
}

/**
 * The side without a value: Value exists only for the compiler, and functions that need a value
 * are never called.
 */
class Nothing<Value> {
  isJust(): this is Just<Value> {
    return false;
  }

  isNothing(): this is Nothing<Value> {
    return true;
  }

  map<Next>(_f: (value: Value) => Next): Maybe<Next> {
    return Maybe.nothing();
  }

  filter(_test: (value: Value) => boolean): Maybe<Value> {
    return this;
  }

  chain<Next>(_f: (value: Value) => Maybe<Next>): Maybe<Next> {
    return Maybe.nothing();
  }

  orThrow(failure?: unknown): Value {
    throw toThrow(failure, "Attempted to extract a value from a Nothing");
  }

  withDefault(fallback: Value): Value {
    return fallback;
  }

  orElseDo(f: () => Value): Value {
    // Runs only here, so a costly fallback costs nothing when there is a value.
    return f();
  }

  toResult<Failure>(error: Failure): Result<Value, Failure> {
    return Result.err(error);
  }
}

/**
 * Shares its name with the type, so one import serves for both.
 */
export const Maybe = {
  just: <Value>(value: Value): Maybe<Value> => new Just(value),
  nothing: <Value = never>(): Maybe<Value> => new Nothing(),
  /** Nothing for a value that is null or absent. */
  fromOptional: <Value>(value: Value | null | undefined): Maybe<Value> =>
    Util_isNil(value) ? Maybe.nothing() : Maybe.just(value),
  // Goes by class, so { value: 1 } is not a maybe although it has the same member.
  isMaybe: (value: unknown): value is Maybe<unknown> => value instanceof Just || value instanceof Nothing,
  orThrow: <Value>(maybe: Maybe<Value>): Value => maybe.orThrow(),
};

/** A maybe to come. Its operations wait for what the functions given to them promise. */
export class MaybePromise<Value> extends ExtendedPromise<Maybe<Value>> {
  static from<Value>(promise: Promise<Maybe<Value>>): MaybePromise<Value> {
    return extendedPromise<Maybe<Value>, MaybePromise<Value>>(MaybePromise, promise);
  }

  isJust(): Promise<boolean> {
    return this.then((maybe) => maybe.isJust());
  }

  isNothing(): Promise<boolean> {
    return this.then((maybe) => maybe.isNothing());
  }

  map<Next>(f: (value: Value) => Awaitable<Next>): MaybePromise<Next> {
    // Awaits f before wrapping; otherwise the maybe would hold a promise instead of its value.
    return this.chain(async (value) => Maybe.just(await f(value)));
  }

  filter(test: (value: Value) => Awaitable<boolean>): MaybePromise<Value> {
    return this.chain(async (value) => ((await test(value)) ? Maybe.just(value) : Maybe.nothing()));
  }

  chain<Next>(f: (value: Value) => Awaitable<Maybe<Next>>): MaybePromise<Next> {
    // `then` gives a plain promise, so the outcome is wrapped again to keep these operations
    // available. f is not called for a missing value.
    return MaybePromise.from(this.then((maybe) => (maybe.isJust() ? f(maybe.value) : Maybe.nothing())));
  }

  orThrow(failure?: unknown): Promise<Value> {
    // A missing value becomes a rejection here.
    return this.then((maybe) => maybe.orThrow(failure));
  }

  /** Waits for the fallback even when it is not needed. */
  async withDefault(fallback: Awaitable<Value>): Promise<Value> {
    // A rejection on either side rejects the whole, even if the fallback would not have been used.
    const [maybe, value] = await Promise.all([this, fallback]);
    return maybe.withDefault(value);
  }

  orElseDo(f: () => Awaitable<Value>): Promise<Value> {
    return this.then((maybe) => (maybe.isJust() ? maybe.value : f()));
  }

  toResult<Failure>(error: Failure): ResultPromise<Value, Failure> {
    return ResultPromise.from(this.then((maybe) => maybe.toResult(error)));
  }
}
