import { err } from "../../base/log/crash-report.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { User_get, User_isLoggedIn, User_teamIds } from "../../session/user.ts";
import { DB_syncParams } from "../../storage/main-db/lookup.ts";
import { DB_isWiped, doneReports, scheduledInstances } from "../../storage/main-db/main-db.ts";
import type { ScheduledInstance } from "../../storage/rows/scheduled-instance.ts";
import { sharesOf, Todo_workByInstance } from "./remaining-work.ts";

const keptAdHocReports = 50;
const keptDays = 7;

/** Forgets finished work that the list has no use for any more. Never fails. */
export async function Todo_doneReportsPrune({ now = new Date() } = {}): Promise<void> {
  if (DB_isWiped()) return;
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

/**
 * Forgets work that was due, unless the person still has to make up for it. What is forgotten comes back with no sync:
 * a device's clock that is ahead does not decide alone. Never fails.
 */
export async function Todo_scheduledInstancesPrune({ now = Date.now(), report = err } = {}): Promise<void> {
  if (DB_isWiped()) return;
  try {
    const { lastSyncTime } = await DB_syncParams("syncParamsTodos").get();
    const limit = Math.min(now, lastSyncTime.getTime());
    await doneReports().db.transaction("rw", doneReports(), scheduledInstances(), async () => {
      const due = await scheduledInstances().where("dueDate").below(limit).toArray();
      const ids = due.map(({ id }) => id);
      const done = await doneReports().where("scheduledInstance").anyOf(ids).toArray();
      const work = Todo_workByInstance({ userId: User_get()?.id, doneReports: done });
      const isOver = (instance: ScheduledInstance) => {
        if (!instance.showOverdue) return true;
        const shares = sharesOf(instance, work, User_teamIds());
        return User_isLoggedIn() && shares.length > 0 && shares.every(({ remaining }) => remaining <= 0);
      };
      await scheduledInstances().bulkDelete(due.filter(isOver).map(({ id }) => id));
    });
  } catch (error) {
    report(error);
  }
}
