import { doneReports } from "../../storage/main-db/main-db.ts";

/** Whether this device lists the work as done, and whether the server still has to hear of it. */
export async function doneHere(scheduledInstance = ""): Promise<"sent" | "waits" | null> {
  const done = await doneReports().where({ scheduledInstance }).toArray();
  if (done.length === 0) return null;
  return done.some(({ isSyncing }) => isSyncing) ? "waits" : "sent";
}
