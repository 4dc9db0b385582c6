import { I18N_slug } from "../../../../i18n/translate.ts";
import type { LegacyUnit } from "../../../../storage/rows/legacy-unit.ts";
import type { UnitFilterTree } from "../../unit-filter-tree.ts";
import { UA_candidateUnits } from "./candidate-units.ts";

/** The units on offer at one level, by name. What was chosen above narrows them down, unless nothing would be left. */
export function levelUnits(
  tree: UnitFilterTree,
  levelTypeId: number,
  parentIds: readonly (number | null)[],
): LegacyUnit[] {
  const units = tree.unitsLookup!;
  const unitsOf = (ids: readonly (number | null)[]) => ids.flatMap((id) => units.get(id!) ?? []);
  const candidates = new Set(
    UA_candidateUnits(unitsOf(parentIds), levelTypeId, tree.targetUnitTypeId!, units),
  );
  return unitsOf(tree.filterUnitsByUnitTypeId!.get(levelTypeId) ?? [])
    .filter((unit) => candidates.size === 0 || candidates.has(unit))
    .map((unit) => ({ unit, name: (I18N_slug(unit.name) ?? "").toLowerCase() }))
    .sort((a, b) => Number(a.name > b.name) - Number(a.name < b.name))
    .map(({ unit }) => unit);
}
