import { Util_unexpected } from "../../base/util/errors.ts";
import { Util_isNil } from "../../base/util/functions.ts";
import type { FlowSection, SubjectType } from "../../engine/model.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import {
  Unit_cachedLoader,
  Unit_findRelativesOfType,
  Unit_walkHierarchy,
} from "../workflows/unit-hierarchy.ts";
import { fetchUnitsByIds, fetchUnitsByType } from "../workflows/units.ts";

// What a report is about, if its flow asks for that: one unit of a certain type.

type Subject = SubjectType | null | undefined;
type WithSubject = { subjectUnitId?: number | null };
type LoadUnits = (ids: readonly number[]) => Promise<Unit[]>;

/** The units to choose from, and those above them to browse by. */
export type SubjectCandidates = { units: Unit[]; ancestors: Unit[] };

export function Rpts_hasRequiredSubject(subjectType: Subject, report: WithSubject): boolean {
  if (!subjectType) return true;
  if (!isUnit(subjectType)) Util_unexpected(subjectType);
  return !Util_isNil(report.subjectUnitId);
}

export function Rpts_workflowSubjectType(workflow: Workflow | null): SubjectType | null {
  return workflow?.flow?.subjectType ?? null;
}

export function Rpts_workflowHasRequiredSubject(workflow: Workflow | null, report: WithSubject): boolean {
  return Rpts_hasRequiredSubject(Rpts_workflowSubjectType(workflow), report);
}

/** The subject of a report that is started from a unit: that one, or its one nearest relative of the type. */
export async function Rpts_subjectUnitFor(
  flow: Pick<FlowSection, "subjectType"> | null | undefined,
  unit: Unit | null | undefined,
  loadUnits: LoadUnits,
): Promise<number | null> {
  const subjectType = flow?.subjectType;
  if (!unit || !isUnit(subjectType)) return null;
  if (unit.type === subjectType.unitType) return unit.id;
  const relatives = await Unit_findRelativesOfType(unit, subjectType.unitType, loadUnits);
  return relatives?.length === 1 ? relatives[0]!.id : null;
}

/** The relatives of the unit that fit, else every unit that does. */
export async function Rpts_possibleSubjectUnits(
  subjectType: Subject,
  loadByType: LoadUnits,
  loadByIds: LoadUnits,
  unitId?: number | null,
): Promise<SubjectCandidates | null> {
  if (!isUnit(subjectType)) return null;
  if (!Util_isNil(unitId)) {
    const load = Unit_cachedLoader(loadByIds);
    const [unit] = await load([unitId]);
    const relatives = unit && (await Unit_findRelativesOfType(unit, subjectType.unitType, load));
    if (relatives) return { units: relatives, ancestors: await ancestorsOf(relatives, load) };
  }
  const units = await loadByType([subjectType.unitType]);
  return { units, ancestors: await ancestorsOf(units, loadByIds) };
}

/** The units that a report of the workflow can be about. */
export function Rpts_fetchWorkflowSubjectUnits(workflow: Workflow | null): Promise<SubjectCandidates | null> {
  return Rpts_possibleSubjectUnits(Rpts_workflowSubjectType(workflow), fetchUnitsByType, fetchUnitsByIds);
}

function isUnit(subjectType: Subject): subjectType is SubjectType {
  return subjectType?.type === "SubjectTypeUnit";
}

/** Up to the root that all share: it would be the only entry of its level. */
async function ancestorsOf(units: Unit[], load: Parameters<typeof Unit_walkHierarchy>[2]): Promise<Unit[]> {
  const ancestors: Unit[] = [];
  for await (const level of Unit_walkHierarchy(units, "parents", load)) {
    if (level.length === 1) break;
    ancestors.push(...level);
  }
  return ancestors;
}
