import type { ScheduledInstance } from "../../storage/rows/scheduled-instance.ts";
import { sharesOf, type WorkByInstance } from "./remaining-work.ts";

export type InstanceStatus = "overdue" | "available" | "upcoming";

type DueWork = { status: InstanceStatus; instance: ScheduledInstance; remaining: number };
type Timed = { startDate: number | Date; dueDate: number | Date; origin?: ScheduledInstance["origin"] };

/** An action can be done as soon as it is raised: a start that lies ahead comes from a clock that runs ahead. */
export function Todo_instanceStatus(work: Timed, now = Date.now()): InstanceStatus {
  if (now >= Number(work.dueDate)) return "overdue";
  return now < Number(work.startDate) && !work.origin ? "upcoming" : "available";
}

/** Whether its time is over, and nobody is to make up for it. */
export function hasLapsed(work: Timed & { showOverdue: boolean }, now?: number): boolean {
  return !work.showOverdue && Todo_instanceStatus(work, now) === "overdue";
}

/**
 * What a person of these teams has to do. `instances` come in the order of their due dates: of a schedule only the
 * next upcoming one is shown.
 */
export function dueWork(
  instances: readonly ScheduledInstance[],
  work: WorkByInstance,
  teamIds: readonly number[],
  now = Date.now(),
): DueWork[] {
  const upcomingSchedules = new Set<number>();
  return instances.flatMap((instance) => {
    if (instance.isDeleted || hasLapsed(instance, now)) return [];
    const status = Todo_instanceStatus(instance, now);
    if (status === "upcoming") {
      if (upcomingSchedules.has(instance.schedule)) return [];
      upcomingSchedules.add(instance.schedule);
    }
    return sharesOf(instance, work, teamIds)
      .filter(({ remaining }) => remaining > 0)
      .map((share) => ({ status, ...share }));
  });
}
