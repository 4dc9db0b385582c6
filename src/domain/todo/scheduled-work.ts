import type { Logger } from "../../base/log/logger.ts";
import type { Procedure } from "../../storage/rows/procedure.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { Rpts_fetchWorkflowSubjectUnits, type SubjectCandidates } from "../reports/report-subjects.ts";
import { hasLapsed } from "./due-work.ts";
import { type ScheduledInstanceView, Todo_loadScheduledInstance } from "./scheduled-instances.ts";

/** Due work that can be started from its own page. */
export type ScheduledWork = {
  scheduledInstance: ScheduledInstanceView;
  workflow: Workflow;
  procedure: Procedure;
  /** What it can be about, if its workflow asks for that and the work does not say. */
  possibleUnitSubjects: SubjectCandidates | null;
};

/** Whether it can still be begun: it may have been done or begun meanwhile, or its time may be over. */
export const isToBeDone = (work: ScheduledInstanceView): boolean =>
  work.remainingOccurences > 0 && !hasLapsed(work);

/** Whether the person is asked for the same: the office may have changed the work meanwhile. */
export const isSameWork = (one: ScheduledInstanceView, other: ScheduledInstanceView): boolean =>
  one.workflow?.id === other.workflow?.id &&
  one.procedure?.id === other.procedure?.id &&
  one.subjectUnitId === other.subjectUnitId &&
  one.description === other.description;

/** Where every team has its own share, the work is that team's. Nothing when it was taken back or is not to be done. */
export async function loadScheduledWork(
  logger: Logger,
  instanceId: string,
  teamId: number | null,
): Promise<ScheduledWork | null> {
  const loaded = await Todo_loadScheduledInstance(logger, instanceId, teamId);
  if (!loaded) return null;
  const scheduledInstance = loaded.oncePer === "oncePerTeam" ? forTeam(loaded, teamId) : loaded;
  if (!isToBeDone(scheduledInstance)) return null;
  const { workflow, procedure, subjectUnitId } = scheduledInstance;
  if (!workflow) throw new Error("The scheduled work has no workflow");
  if (!procedure) throw new Error("The scheduled work has no procedure");
  const possibleUnitSubjects = subjectUnitId === null ? await Rpts_fetchWorkflowSubjectUnits(workflow) : null;
  return { scheduledInstance, workflow, procedure, possibleUnitSubjects };
}

function forTeam(instance: ScheduledInstanceView, teamId: number | null): ScheduledInstanceView {
  if (!teamId) throw new Error("No team selected");
  const teams = instance.teams.filter(({ id }) => id === teamId);
  if (teams.length === 0) throw new Error("Invalid team selected");
  return { ...instance, teams };
}
