/** What can be wrong with a machine, and what mends it. */
export const [leaks, grindsCoarse, lowPressure, dirty, noAccess] = [1, 2, 3, 4, 5];

/**
 * The ids come from the names above, so an entry can move within the list without changing its
 * number.
 */
export const issues = [
  { id: leaks, label: "Leaks water" },
  { id: grindsCoarse, label: "Grinds too coarse" },
  { id: lowPressure, label: "Steam pressure too low" },
  { id: dirty, label: "Not clean" },
  { id: noAccess, label: "No way to tap or plug" },
];

/**
 * Writes the one number into both fixId and id, so that the two cannot drift apart.
 */
const fix = (fixId: number, title: string) => ({ fixId, id: fixId, title });

export const fixes = [
  fix(1, "Seal replaced"),
  fix(2, "Hose tightened"),
  fix(3, "Burrs adjusted"),
  fix(4, "Burrs replaced"),
  fix(5, "Valve descaled"),
  fix(6, "Heating element replaced"),
  fix(7, "Cleaned together with the customer"),
];
