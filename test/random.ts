/**
 * Every method draws on one 32-bit state that each call to `number` moves on, so results depend on
 * the order of calls as well as the seed.
 */
export type Random = {
  number(): number;
  /** A whole number from 0 on. */
  below(limit: number): number;
  happens(probability: number): boolean;
  pick<Item>(items: Item[]): Item;
};

/** The same choices for the same seed. */
export function randomFrom(seed: number): Random {
  let state = seed;
  const number = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    // `>>> 0` makes the mix unsigned, so the quotient runs from 0 to just below 1.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  const below = (limit: number) => Math.floor(number() * limit);
  return {
    number,
    below,
    happens: (probability) => number() < probability,
    pick: (items) => items[below(items.length)]!,
  };
}
