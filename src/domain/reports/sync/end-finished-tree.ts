import { flowAnswers, flowReports } from "../../../storage/main-db/main-db.ts";
import { descendantsOf } from "../life/descendants.ts";
import { fetchChanges } from "./fetch-changes.ts";
import type { SyncRun } from "./run.ts";
import { areSent } from "./sent-reports.ts";
import { isFollowed } from "./upload-states.ts";

/** A report that has ended, and of which nothing is left to send, is not asked about again, nor are its sub-tasks. */
export async function endFinishedTree(run: SyncRun, id: string): Promise<void> {
  const root = await finishedRoot(id);
  if (!root) return;
  // They were synced before the root ended: somebody may have answered in between.
  for (const subTask of await descendantsOf(root)) {
    const isBehind = isFollowed(subTask) && subTask.lastSyncTime < root.lastSyncTime;
    if (isBehind) await fetchChanges(run, subTask.id);
  }
  await run.change([flowReports(), flowAnswers()], async () => {
    const stillFinished = await finishedRoot(id);
    if (!stillFinished) return;
    const tree = [stillFinished, ...(await descendantsOf(stillFinished))];
    await flowReports()
      .where(":id")
      .anyOf(tree.map((report) => report.id))
      .modify({ doesNotNeedUpdates: true });
  });
}

async function finishedRoot(id: string) {
  const root = await flowReports().get(id);
  if (!root || root.parentClientId || root.status === "open" || root.status === "unassigned") return null;
  return (await areSent([root, ...(await descendantsOf(root))])) ? root : null;
}
