import type { SmartDataItem, SmartDataReference } from "../../storage/rows/smart-data.ts";
import { putAccepted } from "../../sync/put-rows.ts";
import { isUnchanged } from "../../sync/unchanged.ts";
import { changeSmartData } from "./change-smart-data.ts";
import { SD_mergeReferences, SD_toSmartDataRecords, type ServerSmartData } from "./records.ts";

/** Stores what the server sent. An item with a change that waits to be sent stays as the person left it. */
export async function Sync_storeSmartData({
  smartData = [],
  deletedSmartData = [],
}: {
  smartData?: ServerSmartData[];
  deletedSmartData?: number[];
}): Promise<void> {
  if (smartData.length + deletedSmartData.length === 0) return;
  const deleted = new Set<SmartDataItem["id"]>(deletedSmartData);
  await changeSmartData(async (items, references) => {
    const stored: SmartDataItem[] = await items.getAll();
    const changedHere = new Set(stored.flatMap(({ id, meta }) => (meta ? [id] : [])));
    const received = SD_toSmartDataRecords(smartData).filter(({ id }) => !changedHere.has(id));
    // Side by side: one after another, thousands would take many times as long.
    await Promise.all(received.map((item) => putAccepted(items, item)));
    for (const id of deleted) await items.delete(id);

    const before: SmartDataReference[] = await references.getAll();
    const merged = SD_mergeReferences(smartData, before);
    await Promise.all(
      merged.map(async ({ reference, ids }, index) => {
        const left = ids.filter((id) => !deleted.has(id));
        if (left.length === 0 && ids.length > 0) await references.delete(reference);
        else if (!isUnchanged(left, before[index]?.ids)) await references.put({ reference, ids: left });
      }),
    );
  });
}
