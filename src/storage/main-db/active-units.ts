import type { ActiveUnit, Unit } from "../rows/unit.ts";

/** The list once these units have changed, in the order of the ids. */
export function changeActiveUnits(
  active: readonly ActiveUnit[],
  changed: readonly Pick<Unit, "id" | "type" | "parents" | "isDeleted">[],
): ActiveUnit[] {
  const byId = new Map(active.map((unit) => [unit[0], unit]));
  for (const { id, type, parents, isDeleted } of changed) {
    if (isDeleted) byId.delete(id);
    else byId.set(id, [id, type, parents ?? []]);
  }
  return [...byId.values()].sort(([a], [b]) => a - b);
}
