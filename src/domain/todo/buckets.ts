/*
 * Reads a person's work from the device's database and sorts it into overdue, available and
 * upcoming. Finished and begun reports are counted per instance, `dueWork` turns the counts into
 * shares with work left, and each share becomes a view in the bucket of its status.
 */
import type { Logger } from "../../base/log/logger.ts";
import { User_get, User_teamIds } from "../../session/user.ts";
import { doneReports, flowReports, scheduledInstances } from "../../storage/main-db/main-db.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import { dueWork, type InstanceStatus } from "./due-work.ts";
import { Todo_workByInstance } from "./remaining-work.ts";
import {
  type ScheduledInstanceView,
  Todo_fetchInstanceRelations,
  Todo_scheduledInstanceView,
} from "./scheduled-instances.ts";

/** Due work in the order in which it is to be done; what is upcoming, in the order in which it can begin. */
export type TodoBuckets = Record<InstanceStatus, ScheduledInstanceView[]>;

export async function Todo_fetchTodoBuckets(logger: Logger): Promise<TodoBuckets> {
  // `dueWork` needs the instances by due date, because it keeps the first upcoming one it meets of
  // a schedule. Done reports whose instance is null are absent from the index used here, which
  // changes nothing: they count for no instance.
  const [done, openReport, instances, openFlowReports] = await Promise.all([
    doneReports().orderBy("scheduledInstance").toArray(),
    Rpts_openReportRead(),
    scheduledInstances().orderBy("dueDate").toArray(),
    flowReports().where({ status: "open" }).toArray(),
  ]);
  const work = Todo_workByInstance({
    userId: User_get()?.id,
    doneReports: done,
    openReport,
    openFlowReports,
  });
  const due = dueWork(instances, work, User_teamIds());
  const relations = await Todo_fetchInstanceRelations(
    logger,
    due.map(({ instance }) => instance),
    { withUnits: false },
  );
  const withStatus = (wanted: InstanceStatus) =>
    due
      .filter(({ status }) => status === wanted)
      .map(({ instance, remaining }) => Todo_scheduledInstanceView(logger, instance, remaining, relations));
  // Filtering keeps the due-date order for the first two. The third is a new array, so sorting it
  // in place leaves `due` alone.
  return {
    overdue: withStatus("overdue"),
    available: withStatus("available"),
    upcoming: withStatus("upcoming").sort((one, other) => Number(one.startDate) - Number(other.startDate)),
  };
}
