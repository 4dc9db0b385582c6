import type { Logger } from "../../base/log/logger.ts";
import type { Procedure } from "../../storage/rows/procedure.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { Rpts_fetchWorkflowSubjectUnits, type SubjectCandidates } from "../reports/report-subjects.ts";
import { type ScheduledInstanceView, Todo_loadScheduledInstance } from "./scheduled-instances.ts";

/** Due work that can be started from its own page. */
export type ScheduledWork = {
  scheduledInstance: ScheduledInstanceView;
  workflow: Workflow;
  procedure: Procedure;
  /** What it can be about, if its workflow asks for that and the work does not say. */
  possibleUnitSubjects: SubjectCandidates | null;
};

/**
 * Where every team has its own share, the work is that team's. Nothing when there is none left: it was done, begun or
 * taken back.
 */
export async function loadScheduledWork(
  logger: Logger,
  instanceId: string,
  teamId: number | null,
): Promise<ScheduledWork | null> {
  const loaded = await Todo_loadScheduledInstance(logger, instanceId, teamId);
  if (!loaded) return null;
  const scheduledInstance = loaded.oncePer === "oncePerTeam" ? forTeam(loaded, teamId) : loaded;
  if (scheduledInstance.remainingOccurences <= 0) return null;
  const { workflow, procedure, subjectUnit } = scheduledInstance;
  if (!workflow) throw new Error("The scheduled work has no workflow");
  if (!procedure) throw new Error("The scheduled work has no procedure");
  const possibleUnitSubjects = subjectUnit ? null : await Rpts_fetchWorkflowSubjectUnits(workflow);
  return { scheduledInstance, workflow, procedure, possibleUnitSubjects };
}

function forTeam(instance: ScheduledInstanceView, teamId: number | null): ScheduledInstanceView {
  if (!teamId) throw new Error("No team selected");
  const teams = instance.teams.filter(({ id }) => id === teamId);
  if (teams.length === 0) throw new Error("Invalid team selected");
  return { ...instance, teams };
}
