/*
 * Makes the record that stands for one unit in a report, under an instance id of its own, so that
 * the same unit can be there twice.
 */
import type { LegacyUnit } from "../../storage/rows/legacy-unit.ts";
import type { UnitInstance, UnitInstanceId } from "../../storage/rows/unit-report.ts";

export function Acti_unitInstanceId(id: string): UnitInstanceId {
  return id as UnitInstanceId;
}

/** Places a unit in a report, with nothing reported yet. */
export function Unit_createInstance(
  instanceId: UnitInstanceId,
  unit: LegacyUnit,
  unitListItem: UnitInstance["unitListItem"],
  unitListId?: number,
): UnitInstance {
  // An empty id counts as missing. Callers that look units up with "!" rely on this check.
  if (!instanceId || !unit) throw new Error("InstanceId and unit are required arguments");
  return {
    instanceId,
    unit,
    unitListId,
    unitListItem,
    reportedIssues: [],
    forms: [],
    infoPills: [],
    processFlow: [{ question: 1, answer: null }],
  };
}
