export function Util_prop<Key extends PropertyKey>(
  key: Key,
): <A extends { [K in Key]?: unknown }>(record: A) => A[Key] {
  return (record) => record[key];
}

export function Util_has<Key extends PropertyKey>(value: unknown, key: Key): value is Record<Key, unknown> {
  return typeof value === "object" && value !== null && key in value;
}

/** The members of both; those of b win. */
export function Util_merge<A extends object, B extends object>(a: A, b: B): Omit<A, keyof B> & B {
  return { ...a, ...b };
}

export function Util_emptyObject<A extends object = Record<string, never>>(): A {
  return {} as A;
}

export function Util_values<A extends object>(record: A): A[keyof A][] {
  return Object.values(record);
}

export function Util_omitKey<A extends object, Key extends keyof A>(record: A, key: Key): Omit<A, Key> {
  const { [key]: _omitted, ...rest } = record;
  return rest;
}

/** Gives the record itself when f leaves the member as it is, so that nobody sees a change where there is none. */
export function Util_updateIfChanged<A extends object, Key extends keyof A>(
  record: A,
  key: Key,
  f: (value: A[Key]) => A[Key],
): A {
  const value = f(record[key]);
  return Object.is(value, record[key]) ? record : { ...record, [key]: value };
}

/** The members of b that differ from those of a; absent values for those that only a has. */
export function Util_diff<A extends object>(a: A, b: A): Partial<A> {
  const keys = Object.keys({ ...a, ...b }) as (keyof A)[];
  const changed = keys.filter((key) => !Object.is(a[key], b[key]));
  return Object.fromEntries(changed.map((key) => [key, b[key]])) as Partial<A>;
}
