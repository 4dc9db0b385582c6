/** Lists item by item in order, records field by field. */
export function isDeepEqual(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (typeof a !== "object" || typeof b !== "object" || !a || !b) return false;
  // Dates have no keys of their own, so the comparison below would find any two of them equal.
  if (a instanceof Date || b instanceof Date) return Number(a) === Number(b);
  // Otherwise `["x"]` and `{ 0: "x" }` would pass as equal, having the same key and value.
  if (Array.isArray(a) !== Array.isArray(b)) return false;
  const keys = Object.keys(a);
  return (
    keys.length === Object.keys(b).length &&
    keys.every(
      (key) => Object.hasOwn(b, key) && isDeepEqual(a[key as keyof typeof a], b[key as keyof typeof b]),
    )
  );
}
