import type { ScheduledInstance } from "../../storage/rows/scheduled-instance.ts";
import { sharesOf, type WorkByInstance } from "./remaining-work.ts";

export type InstanceStatus = "overdue" | "available" | "upcoming";

type DueWork = { status: InstanceStatus; instance: ScheduledInstance; remaining: number };
type Times = { startDate: number | Date; dueDate: number | Date };

export function Todo_instanceStatus({ startDate, dueDate }: Times, now = Date.now()): InstanceStatus {
  if (now >= Number(dueDate)) return "overdue";
  return now < Number(startDate) ? "upcoming" : "available";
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
    if (instance.isDeleted) return [];
    const status = Todo_instanceStatus(instance, now);
    if (status === "overdue" && !instance.showOverdue) return [];
    if (status === "upcoming") {
      if (upcomingSchedules.has(instance.schedule)) return [];
      upcomingSchedules.add(instance.schedule);
    }
    return sharesOf(instance, work, teamIds)
      .filter(({ remaining }) => remaining > 0)
      .map((share) => ({ status, ...share }));
  });
}
