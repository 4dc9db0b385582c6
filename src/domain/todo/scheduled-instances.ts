import type { ServerInstance } from "../../api/wire.ts";
import type { Logger } from "../../base/log/logger.ts";
import { Util_compact, Util_mapBy } from "../../base/util/collections.ts";
import { User_get } from "../../session/user.ts";
import { doneReports, flowReports, procedures, scheduledInstances } from "../../storage/main-db/main-db.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import type { Procedure } from "../../storage/rows/procedure.ts";
import type { ScheduledInstance } from "../../storage/rows/scheduled-instance.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { fetchUnitsByIds } from "../workflows/units.ts";
import { WF_getWorkflows } from "../workflows/workflow-store.ts";
import { namedIds } from "./named-ids.ts";
import { Todo_remainingOccurrences, Todo_workByInstance } from "./remaining-work.ts";

/** Due work with everything that a screen shows of it. */
export type ScheduledInstanceView = Pick<
  ScheduledInstance,
  "id" | "frequency" | "showOverdue" | "description" | "origin" | "createdBy" | "oncePer" | "teams" | "users"
> & {
  /**
   * Null both when the instance names no workflow and when the named one was not found;
   * `workflowIsMissing` tells the two apart.
   */
  workflow: Workflow | null;
  /** It names one that is not on the device, or deleted. */
  workflowIsMissing: boolean;
  procedure: Procedure | null;
  /**
   * Stays filled when `subjectUnit` is null, so a screen can still tell that the work concerns a
   * unit.
   */
  subjectUnitId: number | null;
  /** Lists leave it out: of thousands of units few are on show. The device may not have it yet, either. */
  subjectUnit: Unit | null;
  startDate: Date;
  dueDate: Date;
  /**
   * Can be 0 or less for a single loaded instance, when enough or too much was done. The buckets
   * pass on only shares above 0.
   */
  remainingOccurences: number;
};

type InstanceRelations = {
  workflows: ReadonlyMap<number, Workflow>;
  procedures: ReadonlyMap<number, Procedure>;
  units: ReadonlyMap<number, Unit>;
};

/**
 * Stored in place of null. `namedIds` skips exactly this value, and the view turns it back into
 * null.
 */
const none = -1;

export function Todo_scheduledInstanceFromServer(row: ServerInstance): ScheduledInstance {
  return {
    id: row.id,
    schedule: row.schedule,
    workflow: row.workflow || none,
    subjectUnitId: row.subjectUnitId || none,
    procedure: row.procedure || none,
    startDate: row.startDate.getTime(),
    dueDate: row.dueDate.getTime(),
    isDeleted: row.isDeleted,
    lastModifiedAt: row.lastModifiedAt,
    occurrences: row.occurrences,
    frequency: row.frequency,
    showOverdue: row.showOverdue,
    description: row.description,
    origin: row.origin ?? null,
    createdBy: row.createdBy,
    oncePer: row.oncePer,
    teams: row.teams,
    users: row.users,
  };
}

/** Each kind is read at once, however many instances name it. */
export async function Todo_fetchInstanceRelations(
  logger: Logger,
  instances: readonly ScheduledInstance[],
  { withUnits }: { withUnits: boolean },
): Promise<InstanceRelations> {
  // Without units the map stays empty and each view gets a null `subjectUnit`, but the other two
  // reads are unaffected.
  const [workflows, procedureRows, units] = await Promise.all([
    WF_getWorkflows(logger, namedIds(instances, "workflow"), false),
    procedures().bulkGet(namedIds(instances, "procedure")),
    withUnits ? fetchUnitsByIds(namedIds(instances, "subjectUnitId")) : [],
  ]);
  return {
    workflows: Util_mapBy(Util_compact(workflows), "id"),
    procedures: Util_mapBy(Util_compact(procedureRows), "id"),
    units: Util_mapBy(units, "id"),
  };
}

/**
 * Reads nothing itself: whatever is absent from the given maps shows as null. The count is taken
 * as it comes, so it must already match the instance, which for work split by team is a copy
 * holding one team.
 */
export function Todo_scheduledInstanceView(
  logger: Logger,
  instance: ScheduledInstance,
  remainingOccurences: number,
  { workflows, procedures, units }: InstanceRelations,
): ScheduledInstanceView {
  const { workflow: workflowId, procedure, subjectUnitId, startDate, dueDate } = instance;
  const workflow = workflows.get(workflowId) ?? null;
  // An id of -1 names no workflow and is not missing. Id 6 without an entry in the map is, and
  // gets logged.
  const workflowIsMissing = workflowId >= 0 && !workflow;
  if (workflowIsMissing) logger.warn("workflow missing for scheduled instance", { workflowId });
  return {
    id: instance.id,
    workflow,
    workflowIsMissing,
    procedure: procedures.get(procedure) ?? null,
    subjectUnitId: subjectUnitId < 0 ? null : subjectUnitId,
    subjectUnit: units.get(subjectUnitId) ?? null,
    startDate: new Date(startDate),
    dueDate: new Date(dueDate),
    frequency: instance.frequency,
    showOverdue: instance.showOverdue,
    description: instance.description,
    origin: instance.origin,
    createdBy: instance.createdBy,
    oncePer: instance.oncePer,
    teams: instance.teams,
    users: instance.users,
    remainingOccurences,
  };
}

/** Null when the device does not have it, or it was taken back. With a team, only that team's work counts. */
export async function Todo_loadScheduledInstance(
  logger: Logger,
  scheduledInstanceId: string,
  teamId?: number | null,
): Promise<ScheduledInstanceView | null> {
  // Finished reports are narrowed to this instance, but open ones are read for all. That does no
  // harm, since the count below looks up this instance's id alone.
  const [instance, done, openReport, openFlowReports] = await Promise.all([
    scheduledInstances().get(scheduledInstanceId),
    doneReports().where({ scheduledInstance: scheduledInstanceId }).toArray(),
    Rpts_openReportRead(),
    flowReports().where({ status: "open" }).toArray(),
  ]);
  // A deleted instance can still be stored as a row with its flag set, so finding a row is not
  // enough.
  if (!instance || instance.isDeleted) {
    logger.warn("could not find scheduled instance", { scheduledInstanceId });
    return null;
  }
  // With nobody signed in the id is undefined and no finished report counts as the person's own,
  // though the visit in progress still does.
  const work = Todo_workByInstance({
    userId: User_get()?.id,
    doneReports: done,
    openReport,
    openFlowReports,
  });
  // Asked for three times, with one report done and the visit in progress for it, this gives 3 - 2
  // = 1. With a `teamId`, reports for another team or for none are not subtracted.
  const remaining = Todo_remainingOccurrences(instance, work, teamId);
  // A single instance names at most one unit, so loading it is cheap here, unlike for a list.
  const relations = await Todo_fetchInstanceRelations(logger, [instance], { withUnits: true });
  return Todo_scheduledInstanceView(logger, instance, remaining, relations);
}
