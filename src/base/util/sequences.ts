// Lazy: each step takes an item from the one before it only when it is asked for one.

export function Util_toArray<A>(sequence: Iterable<A>): A[] {
  return [...sequence];
}

export function Util_flatMapIter<A, B>(
  f: (item: A, position: number) => Iterable<B>,
): (sequence: Iterable<A>) => Iterable<B> {
  // Calling this gives a generator, so a result can be walked only once; a second walk finds it
  // used up.
  return function* (sequence) {
    let position = 0;
    // The position counts source items, not results: it goes up by one even when f gives nothing
    // for an item, or several.
    for (const item of sequence) yield* f(item, position++);
  };
}

export function Util_filterIter<A, B extends A>(
  test: (item: A) => item is B,
): (sequence: Iterable<A>) => Iterable<B>;
export function Util_filterIter<A>(test: (item: A) => boolean): (sequence: Iterable<A>) => Iterable<A>;
export function Util_filterIter<A>(test: (item: A) => boolean) {
  return function* (sequence: Iterable<A>) {
    for (const item of sequence) if (test(item)) yield item;
  };
}

export function Util_findIter<A>(
  test: (item: A, position: number) => boolean,
): (sequence: Iterable<A>) => A | null {
  return (sequence) => {
    let position = 0;
    for (const item of sequence) if (test(item, position++)) return item;
    return null;
  };
}

export function Util_firstIter<A>(sequence: Iterable<A>): A | undefined {
  // Returning from the loop closes the iterator, so a generator behind it stops there.
  for (const item of sequence) return item;
  return undefined;
}

export function Util_dropWhileIter<A>(
  test: (item: A, position: number) => boolean,
): (sequence: Iterable<A>) => Iterable<A> {
  return function* (sequence) {
    let position = 0;
    let dropping = true;
    for (const item of sequence) {
      // Once dropping is false, test is not called again, so later items pass even if they would
      // match: with n < 3, [1, 3, 1] gives [3, 1].
      dropping &&= test(item, position++);
      if (!dropping) yield item;
    }
  };
}

export function Util_skipIter(count: number): <A>(sequence: Iterable<A>) => Iterable<A> {
  return function* (sequence) {
    let position = 0;
    // With a count of 2, positions 0 and 1 are passed over. A count of zero or less skips nothing.
    for (const item of sequence) if (position++ >= count) yield item;
  };
}
