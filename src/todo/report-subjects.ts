/*
 * Describes what a report can be about, and passes notBuilt a fixed answer for each question: true
 * for the two checks, null for the units.
 */
import { notBuilt } from "../base/not-built.ts";
import type { FlowSection } from "../engine/model.ts";
import type { Unit } from "../storage/rows/unit.ts";
import type { Workflow } from "../storage/rows/workflow.ts";

/**
 * Taken from the model, so that it changes along with it.
 */
export type SubjectType = FlowSection["subjectType"];
export type SubjectCandidates = { units: Unit[]; ancestors: Unit[] };
/**
 * The subject may be absent as well as null.
 */
type WithSubject = { subjectUnitId?: number | null };

export function Rpts_hasRequiredSubject(_subjectType: SubjectType, _report: WithSubject): boolean {
  return notBuilt("Rpts_hasRequiredSubject", true)();
}

export function Rpts_workflowHasRequiredSubject(_workflow: Workflow | null, _report: WithSubject): boolean {
  return notBuilt("Rpts_workflowHasRequiredSubject", true)();
}

/** The units that a report of the workflow can be about. */
export function Rpts_fetchWorkflowSubjectUnits(
  _workflow: Workflow | null,
): Promise<SubjectCandidates | null> {
  // Callers must be ready for null, which differs from candidates with empty lists.
  return notBuilt("Rpts_fetchWorkflowSubjectUnits", Promise.resolve(null))();
}
