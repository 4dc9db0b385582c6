/** One value of a page store, which can go back to what it was at the start. */
export function heldValue<Value>(atStart: () => Value) {
  let held = atStart();
  const set = (value: Value): void => {
    held = value;
  };
  return { get: () => held, set, reset: () => set(atStart()) };
}
