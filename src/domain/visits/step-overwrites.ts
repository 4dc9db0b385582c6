import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_clear, IDB_transaction } from "../../storage/legacy-db/raw.ts";
import type { ActivityOverwrite } from "../../storage/rows/visit-results.ts";

const storeName = "activity_overwrite";

/**
 * Sets a flag of a step that outlasts what the steps' order says. Of several the last one counts: one that takes the
 * place of an earlier one of the same location is a new row, too.
 */
export function Acti_addActivitiesOverwrite(
  origin: ActivityOverwrite["origin"],
  activity: number,
  field: ActivityOverwrite["field"],
  value: boolean,
): Promise<void> {
  Logg_trackEvent("Start", { label: "activity.addActivitiesOverwrite" });
  return changeOverwrites((earlier) => {
    const isReplaced = (row: ActivityOverwrite) =>
      origin.type === "location" &&
      row.origin.type === "location" &&
      row.origin.data === origin.data &&
      row.activity === activity &&
      row.field === field;
    return { remove: earlier.filter(isReplaced), add: { origin, activity, field, value } };
  });
}

/** For a step that is begun again: what was said about its end is over. */
export function Acti_forgetCompletion(stepId: number): Promise<void> {
  return changeOverwrites((rows) => ({
    remove: rows.filter(({ activity, field }) => activity === stepId && field === "completed"),
  }));
}

function changeOverwrites(
  change: (rows: ActivityOverwrite[]) => { remove: ActivityOverwrite[]; add?: ActivityOverwrite },
): Promise<void> {
  return IDB_transaction(IDB_connection(), [storeName], "readwrite", async (transaction) => {
    const overwrites = transaction.objectStore(storeName);
    const { remove, add } = change(await overwrites.getAll());
    for (const { id } of remove) await overwrites.delete(id!);
    if (add) await overwrites.add(add);
  });
}

export function Acti_deleteActivitiesOverwrite(): Promise<void> {
  Logg_trackEvent("Start", { label: "activity.deleteActivitiesOverwrite" });
  return IDB_clear(IDB_connection(), storeName);
}
