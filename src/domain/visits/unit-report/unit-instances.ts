/*
 * Picks, compares and blanks unit instances without touching its input: lists and units come back
 * as new values.
 */
import type { ReportSection, UnitInstance } from "../../../storage/rows/unit-report.ts";

export function Rpts_sectionUnits(
  { sectionProducts }: Pick<ReportSection, "sectionProducts">,
  units: readonly UnitInstance[],
): UnitInstance[] {
  const ids = new Set(sectionProducts);
  // The result follows the order of `units`, not that of `sectionProducts`, and ids without a unit
  // are passed over.
  return units.filter(({ instanceId }) => ids.has(instanceId));
}

/** Sorts units as their list does. */
export function Rpts_compareByListOrdering(a: UnitInstance, b: UnitInstance): -1 | 0 | 1 {
  const [first, second] = [a.unitListItem?.ordering, b.unitListItem?.ordering];
  if (first < second) return -1;
  return first > second ? 1 : 0;
}

/** The unit without any answer. */
export function Rpts_resetUnitInstance(unit: UnitInstance): UnitInstance {
  return {
    ...unit,
    reportedIssues: [],
    infoPills: [],
    forms: [],
    processFlow: [{ question: 1, answer: null }],
  };
}
