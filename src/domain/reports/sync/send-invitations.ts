/*
 * Sends the invited user ids of an open report and takes the accepted list from the reply.
 */
import { flowReports } from "../../../storage/main-db/main-db.ts";
import type { SyncRun } from "./run.ts";

/** Tells the server whom the person has asked to help. */
export async function sendInvitations(run: SyncRun, id: string): Promise<void> {
  const report = await flowReports().get(id);
  const sent = report?.collaborators?.invited ?? [];
  if (report?.status !== "open" || sent.length === 0) return;
  const { collaborators: accepted } = await run.api.addReportCollaborators(id, sent);
  await run.change([flowReports()], async () => {
    await flowReports()
      .where({ id })
      .modify((stored) => {
        // Read afresh, since somebody may be invited during the request: with [8] sent and [8, 9]
        // stored by now, [9] stays invited.
        const invited = stored.collaborators?.invited ?? [];
        stored.collaborators = { invited: invited.filter((userId) => !sent.includes(userId)), accepted };
      });
  });
}
