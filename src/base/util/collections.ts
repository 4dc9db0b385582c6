/*
 * Gives small operations on read-only lists and sets, each of which builds a new value or only
 * reads, so callers' arrays stay as they were. Copies are shallow: the items in a result are the
 * same objects as in the input, except where the deletion flags are set on new records. Callbacks
 * receive just the item, without the index and array that the built-in methods add.
 */
import { Util_isNil } from "./functions.ts";

// Functions that are not given the array itself give a function that takes it: they can be steps of `Util_pipe`.

export function Util_map<A, B>(f: (item: A) => B): (items: readonly A[]) => B[] {
  // Passing f itself would hand it the index too: parseInt over ["10", "10"] would give 10 and
  // NaN, and here gives 10 twice.
  return (items) => items.map((item) => f(item));
}

/**
 * The overload with the type guard has to stand first. A guard also fits the plain one, and the
 * first match decides, so the narrowed item type would be lost.
 */
export function Util_filter<A, B extends A>(test: (item: A) => item is B): (items: readonly A[]) => B[];
export function Util_filter<A>(test: (item: A) => boolean): (items: readonly A[]) => A[];
export function Util_filter<A>(test: (item: A) => boolean) {
  return (items: readonly A[]) => items.filter((item) => test(item));
}

export function Util_reject<A>(test: (item: A) => boolean): (items: readonly A[]) => A[] {
  return (items) => items.filter((item) => !test(item));
}

export function Util_every<A>(test: (item: A) => boolean): (items: readonly A[]) => boolean {
  return (items) => items.every((item) => test(item));
}

export function Util_reduce<A, Result>(
  initial: Result,
  reducer: (result: Result, item: A) => Result,
): (items: readonly A[]) => Result {
  // An empty list gives initial itself. Each run of the returned function starts from that same
  // value, so a reducer must not change it in place.
  return (items) => items.reduce((result, item) => reducer(result, item), initial);
}

export function Util_slice(start?: number, end?: number): <A>(items: readonly A[]) => A[] {
  return (items) => items.slice(start, end);
}

export function Util_pluck<Key extends PropertyKey>(
  key: Key,
): <A extends { [K in Key]?: unknown }>(items: readonly A[]) => A[Key][] {
  return (items) => items.map((item) => item[key]);
}

/** Keeps the first of each group of items that are equal. */
export function Util_uniqueWith<A>(equal: (kept: A, item: A) => boolean): (items: readonly A[]) => A[] {
  return (items) => {
    const unique: A[] = [];
    for (const item of items) {
      // Each item is compared with all those kept so far, so the work grows with the square of the
      // list when few are equal.
      if (!unique.some((kept) => equal(kept, item))) unique.push(item);
    }
    return unique;
  };
}

export function Util_intersperse<Separator>(
  separator: Separator,
): <A>(items: readonly A[]) => (A | Separator)[] {
  // The inner arrays are what flatMap removes, so items that are arrays themselves stay whole. An
  // empty list gets no separator.
  return (items) => items.flatMap((item, index) => (index === 0 ? [item] : [separator, item]));
}

export function Util_unique<A>(items: readonly A[]): A[] {
  // A Set keeps first positions and counts NaN as equal to itself; objects are equal only when
  // they are the same one.
  return [...new Set(items)];
}

export function Util_compact<A>(items: readonly (A | null | undefined)[]): A[] {
  return items.filter((item) => !Util_isNil(item)) as A[];
}

/** Joins the arrays, one level deep. */
export function Util_flatten<A>(arrays: readonly (readonly A[])[]): A[] {
  return arrays.flat() as A[];
}

export function Util_sorted<A>(items: readonly A[], compare: (a: A, b: A) => number): A[] {
  // sort works in place, hence the copy.
  return [...items].sort(compare);
}

/** The whole numbers from first to last, both included. */
export function Util_range(first: number, last: number): number[] {
  // The callback of Array.from also visits empty places, which map would skip. For 3 to 5 the
  // length is 3 and the indexes 0, 1, 2 give 3, 4, 5.
  return Array.from(new Array(last - first + 1), (_, index) => first + index);
}

export function Util_append<A>(items: readonly A[] | null | undefined, item: A): A[] {
  return [...(items ?? []), item];
}

/** Whether all arrays are as long as the first, and the items at each position pass together. */
export function Util_allZip<A>(arrays: readonly (readonly A[])[], test: (items: A[]) => boolean): boolean {
  // With no arrays at all the default makes first empty, and the answer is true.
  const [first = []] = arrays;
  // Lengths are compared before any item is read, so the lookup by index below stays in range.
  // [[1, 2], [1]] fails without a call to test.
  return (
    arrays.every((items) => items.length === first.length) &&
    first.every((_, index) => test(arrays.map((items) => items[index]!)))
  );
}

export function Util_setAt<A>(items: readonly A[], index: number, value: A): A[] {
  const copy = [...items];
  copy[index] = value;
  return copy;
}

export function Util_findOrThrow<A>(items: readonly A[], test: (item: A) => boolean, message?: string): A {
  for (const item of items) {
    // Returning from the loop lets an undefined item that passes count as found.
    if (test(item)) return item;
  }
  throw new Error(message ?? `Could not find value in ${String(items)}`);
}

export function Util_findById<A extends { id: unknown }>(items: readonly A[], id: A["id"]): A | undefined {
  // Strict equality: the text "2" does not find the id 2.
  return items.find((item) => item.id === id);
}

/** The items by that member of theirs; of several with the same, the last. */
export function Util_mapBy<A, Key extends keyof A>(items: readonly A[], key: Key): Map<A[Key], A> {
  // A later pair replaces the value of an earlier one but keeps its place in the order of the map.
  return new Map(items.map((item) => [item[key], item]));
}

/** The items that share a key, each group in their order. */
export function Util_groupBy<A, Key>(items: readonly A[], keyOf: (item: A) => Key): Map<Key, A[]> {
  const groups = new Map<Key, A[]>();
  for (const item of items) {
    const key = keyOf(item);
    const group = groups.get(key);
    // The map holds this same array, so pushing is enough.
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  return groups;
}

export function Util_toSet<A>(items: readonly A[]): Set<A> {
  return new Set(items);
}

export function Util_toggleInSet<A>(set: ReadonlySet<A>, member: A): Set<A> {
  const copy = new Set(set);
  // delete tells whether the member was there, so one call both tests and removes.
  if (!copy.delete(member)) copy.add(member);
  return copy;
}

export function Util_markDeleted<A extends object>(records: readonly A[]): (A & { isDeleted: true })[] {
  // The flag comes after the spread, so it replaces one the record already has.
  return records.map((record) => ({ ...record, isDeleted: true }));
}

export function Util_markNotDeleted<A extends object>(records: readonly A[]): (A & { isDeleted: false })[] {
  return records.map((record) => ({ ...record, isDeleted: false }));
}

export function Util_withoutDeleted<A extends { isDeleted?: unknown }>(records: readonly A[]): A[] {
  // Only the value true counts as deleted; records without the flag stay.
  return records.filter((record) => record.isDeleted !== true);
}
