import { Util_compact, Util_mapBy, Util_unique } from "../../base/util/collections.ts";
import type { Unit } from "../../storage/rows/unit.ts";

type Given = {
  /** The candidates, and the units above them; one can be both. */
  unitIds: number[];
  allUnits: Unit[];
  unitTypes: number[];
};

/** Separates the units that people may pick from those above them, which only say where a unit is. */
export function unitChoices({ unitIds, allUnits, unitTypes }: Given) {
  const knownUnits = Util_mapBy(allUnits, "id");
  const units = Util_compact(Util_unique(unitIds).map((id) => knownUnits.get(id)));
  const isCandidate = ({ type }: Unit) => unitTypes.includes(type);
  return {
    knownUnits,
    candidates: units.filter(isCandidate),
    ancestors: units.filter((unit) => !isCandidate(unit)),
  };
}
