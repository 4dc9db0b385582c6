import type { Unit } from "../../records.ts";

/** Each unit names the one that it belongs to; the way down follows from that. */
export function withFamily(units: (Unit & { parent?: number })[]): Unit[] {
  return units.map(({ parent, ...unit }) => ({
    version: 1,
    isDeleted: false,
    ...unit,
    parents: parent ? [parent] : [],
    children: units.filter((other) => other.parent === unit.id).map(({ id }) => id),
  }));
}
