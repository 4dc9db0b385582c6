/*
 * Lets callers chain lookups on lists and records before they have arrived, awaiting only the end
 * of the chain. Each step maps the settled value and wraps the new promise with build, so that the
 * next step has its methods. The list forms lead through first to the Maybe forms, and the Result
 * forms repeat the steps for successes while an error passes by them. The functions at the end do
 * the work on plain values that both families share.
 */
import { ExtendedPromise, extendedPromise } from "./extended-promise.ts";
import { Maybe, MaybePromise } from "./maybe.ts";
import { type Result, ResultPromise } from "./result.ts";

// Lists and records to come, with the few operations that chains of lookups need.
// Each form is made from a promise of the shape in its name.

export class ValueArrayPromise<Value> extends ExtendedPromise<Value[]> {
  static build<Value>(promise: Promise<Value[]>): ValueArrayPromise<Value> {
    // The class is named here, so a subclass needs its own build to get its own methods.
    return extendedPromise<Value[], ValueArrayPromise<Value>>(ValueArrayPromise, promise);
  }

  count(): Promise<number> {
    return this.then((values) => values.length);
  }

  first(): MaybePromise<Value> {
    return MaybePromise.from(this.then(firstOf));
  }

  /**
   * Gives the object form even from a list of values, so field, pick and omit can follow.
   */
  filter(test: (value: Value) => boolean): ObjectArrayPromise<Value> {
    return ObjectArrayPromise.build(this.then((values) => values.filter((value) => test(value))));
  }

  map<Next>(f: (value: Value) => Next): ObjectArrayPromise<Next> {
    return ObjectArrayPromise.build(this.then((values) => values.map((value) => f(value))));
  }
}

export class ObjectArrayPromise<Value> extends ValueArrayPromise<Value> {
  static override build<Value>(promise: Promise<Value[]>): ObjectArrayPromise<Value> {
    return extendedPromise<Value[], ObjectArrayPromise<Value>>(ObjectArrayPromise, promise);
  }

  /**
   * Narrows the inherited result to a form that has field, pick and omit, as in
   * people.first().field("name").
   */
  override first(): MaybeObjectPromise<Value> {
    return MaybeObjectPromise.build(this.then(firstOf));
  }

  field<Key extends keyof Value>(key: Key): ValueArrayPromise<Value[Key]> {
    // The list keeps its length: a record without the member gives undefined at its place.
    return ValueArrayPromise.build(this.then((records) => records.map((record) => record[key])));
  }

  pick<Key extends keyof Value>(...keys: Key[]): ObjectArrayPromise<Pick<Value, Key>> {
    return this.map((record) => pick(record, keys));
  }

  omit<Key extends keyof Value>(...keys: Key[]): ObjectArrayPromise<Omit<Value, Key>> {
    return this.map((record) => omit(record, keys));
  }
}

export class ValueArrayResultPromise<Value, Failure> extends ResultPromise<Value[], Failure> {
  static build<Value, Failure>(
    promise: Promise<Result<Value[], Failure>>,
  ): ValueArrayResultPromise<Value, Failure> {
    return extendedPromise<Result<Value[], Failure>, ValueArrayResultPromise<Value, Failure>>(
      ValueArrayResultPromise,
      promise,
    );
  }

  count(): ResultPromise<number, Failure> {
    return this.map((values) => values.length);
  }

  first(): ResultPromise<Maybe<Value>, Failure> {
    // The Maybe sits inside the Result: an empty list is a success with nothing in it, not a
    // failure.
    return this.map(firstOf);
  }

  /**
   * The result is a plain ResultPromise, so first, count and field cannot follow; mapOk keeps them
   * available.
   */
  filterOk(test: (value: Value) => boolean): ResultPromise<Value[], Failure> {
    return this.map((values) => values.filter((value) => test(value)));
  }

  mapOk<Next>(f: (value: Value) => Next): ObjectArrayResultPromise<Next, Failure> {
    // Two levels: the outer map reaches the list in a success, the inner one its items.
    return ObjectArrayResultPromise.build(this.map((values) => values.map((value) => f(value))));
  }
}

export class ObjectArrayResultPromise<Value, Failure> extends ValueArrayResultPromise<Value, Failure> {
  static override build<Value, Failure>(
    promise: Promise<Result<Value[], Failure>>,
  ): ObjectArrayResultPromise<Value, Failure> {
    return extendedPromise<Result<Value[], Failure>, ObjectArrayResultPromise<Value, Failure>>(
      ObjectArrayResultPromise,
      promise,
    );
  }

  override first(): MaybeObjectResultPromise<Value, Failure> {
    // Both first methods use firstOf, but the wrapper differs: this one adds the steps for a
    // single record.
    return MaybeObjectResultPromise.build(this.map(firstOf));
  }

  field<Key extends keyof Value>(key: Key): ValueArrayResultPromise<Value[Key], Failure> {
    return ValueArrayResultPromise.build(this.map((records) => records.map((record) => record[key])));
  }

  pick<Key extends keyof Value>(...keys: Key[]): ObjectArrayResultPromise<Pick<Value, Key>, Failure> {
    return this.mapOk((record) => pick(record, keys));
  }

  omit<Key extends keyof Value>(...keys: Key[]): ObjectArrayResultPromise<Omit<Value, Key>, Failure> {
    return this.mapOk((record) => omit(record, keys));
  }
}

export class MaybeObjectPromise<Value> extends MaybePromise<Value> {
  static build<Value>(promise: Promise<Maybe<Value>>): MaybeObjectPromise<Value> {
    return extendedPromise<Maybe<Value>, MaybeObjectPromise<Value>>(MaybeObjectPromise, promise);
  }

  /** A member that is absent is still a value. */
  field<Key extends keyof Value>(key: Key): MaybePromise<Value[Key]> {
    return this.map((record) => record[key] as Value[Key]);
  }

  /**
   * The result is a plain MaybePromise, so a further field or pick cannot follow. When there is no
   * record, there is nothing to pick from.
   */
  pick<Key extends keyof Value>(...keys: Key[]): MaybePromise<Pick<Value, Key>> {
    return this.map((record) => pick(record, keys));
  }

  omit<Key extends keyof Value>(...keys: Key[]): MaybePromise<Omit<Value, Key>> {
    return this.map((record) => omit(record, keys));
  }
}

export class MaybeObjectResultPromise<Value, Failure> extends ResultPromise<Maybe<Value>, Failure> {
  static build<Value, Failure>(
    promise: Promise<Result<Maybe<Value>, Failure>>,
  ): MaybeObjectResultPromise<Value, Failure> {
    return extendedPromise<Result<Maybe<Value>, Failure>, MaybeObjectResultPromise<Value, Failure>>(
      MaybeObjectResultPromise,
      promise,
    );
  }

  field<Key extends keyof Value>(key: Key): ResultPromise<Maybe<Value[Key]>, Failure> {
    // The outer map passes over an error and the inner one over nothing, so record is there
    // whenever the member is read.
    return this.map((maybe) => maybe.map((record) => record[key]));
  }

  pick<Key extends keyof Value>(...keys: Key[]): ResultPromise<Maybe<Pick<Value, Key>>, Failure> {
    return this.map((maybe) => maybe.map((record) => pick(record, keys)));
  }

  omit<Key extends keyof Value>(...keys: Key[]): ResultPromise<Maybe<Omit<Value, Key>>, Failure> {
    return this.map((maybe) => maybe.map((record) => omit(record, keys)));
  }
}

function firstOf<Value>(values: Value[]): Maybe<Value> {
  // An empty list has undefined at 0 and gives nothing, just as a first item of null does. Later
  // items are not looked at.
  return Maybe.fromOptional(values[0]);
}

function pick<Value, Key extends keyof Value>(record: Value, keys: Key[]): Pick<Value, Key> {
  // Goes through the members of the record, not the keys asked for, so a key the record lacks adds
  // no undefined member.
  return withMembers(record, (key) => keys.includes(key as Key));
}

function omit<Value, Key extends keyof Value>(record: Value, keys: Key[]): Omit<Value, Key> {
  return withMembers(record, (key) => !keys.includes(key as Key));
}

function withMembers<Part>(record: unknown, isWanted: (key: string) => boolean): Part {
  // Builds a new plain object from the record's own enumerable members; methods from a prototype
  // are left out. The values are not copied.
  return Object.fromEntries(Object.entries(record as object).filter(([key]) => isWanted(key))) as Part;
}
