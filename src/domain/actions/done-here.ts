import { doneReports } from "../../storage/main-db/main-db.ts";
import type { ScheduledInstanceView } from "../todo/scheduled-instances.ts";

/** Whether this device lists the work as done, and whether the server still has to hear of it. */
export async function doneHere(scheduledInstance = ""): Promise<"sent" | "waits" | null> {
  const done = await doneReports().where({ scheduledInstance }).toArray();
  if (done.length === 0) return null;
  return done.some(({ isSyncing }) => isSyncing) ? "waits" : "sent";
}

/** When the work was done, as this device lists it. */
export async function doneAt(scheduledInstance: string): Promise<Date | undefined> {
  const done = await doneReports().where({ scheduledInstance }).first();
  return done && new Date(done.endDate);
}

/** Whether nothing is left to do: begun reports alone do not count. The device forgets overdue work that is done. */
export async function isDone(id: string, instance: ScheduledInstanceView | null): Promise<boolean> {
  return (!instance || instance.remainingOccurences <= 0) && !!(await doneHere(id));
}
