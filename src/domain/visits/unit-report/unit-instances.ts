import type { ReportSection, UnitInstance } from "../../../storage/rows/unit-report.ts";
import { PF_addIssuePhotos, PF_addIssues, PF_setIssueNote } from "./process-flow/reported-issues.ts";

export function Rpts_sectionUnits(
  { sectionProducts }: Pick<ReportSection, "sectionProducts">,
  units: readonly UnitInstance[],
): UnitInstance[] {
  const ids = new Set(sectionProducts);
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

/** Puts what the unit got besides its answers on its issues again. */
export function withAdded(unit: UnitInstance): UnitInstance {
  const { added } = unit;
  if (!added) return unit;
  const issues = PF_addIssues(unit.reportedIssues, added.issues, { type: "null" });
  const withPhotos = PF_addIssuePhotos(issues, added.images);
  const { note } = added;
  return { ...unit, reportedIssues: note === undefined ? withPhotos : PF_setIssueNote(withPhotos, note) };
}
