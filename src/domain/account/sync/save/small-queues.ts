import { httpClient } from "../../../../api/service.ts";
import { err } from "../../../../base/log/crash-report.ts";
import { User_setTotalPoints } from "../../../../session/user.ts";
import { pointsAwardedEvents, unsyncedConfirmedActions } from "../../../../storage/main-db/main-db.ts";
import type { SyncSession } from "../../../../sync/session.ts";

/** Empties a queue that nothing fills any more: old versions of the app may have left something in it. */
export async function Sync_uploadConfirmedActions(session: SyncSession): Promise<void> {
  for (const row of await unsyncedConfirmedActions().toArray()) {
    const { clientId, coordinates, scheduledInstance } = row;
    session.check();
    try {
      const date = new Date(row.startDate.value);
      await httpClient.confirmAction({
        startDate: date,
        coordinates,
        endDate: date,
        clientId,
        scheduledInstance,
      });
      session.check();
      await unsyncedConfirmedActions().delete(clientId);
    } catch (error) {
      session.check();
      err(error, { extra: { clientId } });
    }
  }
}

/** Asks also when there are none to send: the answer renews the person's total. */
export async function Sync_uploadPoints(session: SyncSession): Promise<void> {
  const events = await pointsAwardedEvents().toArray();
  session.check();
  const { totalPoints } = await httpClient.awardPoints(events);
  session.check();
  User_setTotalPoints(totalPoints);
  await pointsAwardedEvents().bulkDelete(events.map(({ time }) => time));
}
