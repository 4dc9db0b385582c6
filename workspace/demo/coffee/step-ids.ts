/**
 * Keeps step ids apart, so steps and process flows share them without a circular import.
 */
export const stepIds = {
  hello: 1,
  check: 2,
  water: 3,
  ask: 4,
  note: 5,
  handover: 6,
  send: 7,
  safety: 8,
  clean: 9,
  van: 10,
};
