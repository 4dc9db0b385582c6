import { createLogger } from "../base/log/create-logger.ts";
import { notBuilt } from "../base/not-built.ts";
import { doneReports, scheduledInstances } from "../storage/main-db/main-db.ts";

const keptAdHocReports = 50;
const keptDays = 7;

/** Forgets finished work that the list has no use for any more. Never fails. */
export async function Todo_doneReportsPrune({ now = new Date() } = {}): Promise<void> {
  const logger = createLogger("Todo_doneReportsPrune");
  try {
    const adHoc = await pruneAdHoc();
    if (adHoc > 0) logger.log("deleted ad hoc done reports", { count: adHoc });
    const scheduled = await pruneScheduled(now);
    if (scheduled > 0) logger.log("deleted scheduled done reports", { count: scheduled });
  } catch (error) {
    logger.error(error);
  }
}

/** Those that the server lists without an instance. The device's own wait for their place in that list. */
function pruneAdHoc(): Promise<number> {
  return doneReports()
    .where("[scheduledInstance+startDate]")
    .between(["ad-hoc", 0], ["ad-hoc", Number.POSITIVE_INFINITY], true, true)
    .reverse()
    .offset(keptAdHocReports)
    .delete();
}

/** An instance that is still listed counts what was done for it. */
function pruneScheduled(now: Date): Promise<number> {
  const daysAgo = new Date(now);
  daysAgo.setDate(daysAgo.getDate() - keptDays);
  const limit = daysAgo.getTime();
  return doneReports().db.transaction("rw", doneReports(), scheduledInstances(), async () => {
    const old = await doneReports()
      .where("dueDate")
      .belowOrEqual(limit)
      .filter(({ startDate }) => startDate <= limit)
      .toArray();
    const listed = new Set(
      await scheduledInstances()
        .where("id")
        .anyOf(old.flatMap(({ scheduledInstance }) => scheduledInstance ?? []))
        .primaryKeys(),
    );
    const obsolete = old.filter(({ scheduledInstance }) => !listed.has(scheduledInstance!));
    await doneReports().bulkDelete(obsolete.map(({ clientId }) => clientId));
    return obsolete.length;
  });
}

export const Todo_scheduledInstancesPrune = notBuilt("Todo_scheduledInstancesPrune", Promise.resolve());
