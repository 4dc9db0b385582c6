import { debug } from "../../../../base/log/debug.ts";
import { IDB_connection } from "../../../../storage/legacy-db/connection.ts";
import type { LegacyStore } from "../../../../storage/legacy-db/legacy-store.ts";
import { Util_hasMetaSoftDeleted } from "../../../../storage/legacy-db/meta-flags.ts";
import { IDB_transaction } from "../../../../storage/legacy-db/raw.ts";
import type { SyncData } from "./sync-data.ts";

/** The earliest dates on which something has to go; absent when nothing ever has to. */
type NextDeletion = { unitListItem?: string | Date; formQuestion?: string | Date };
type Dated = { endDate?: string | Date | null };

const storageKey = "nextDeletion";

/**
 * Takes units out of the unit lists, and questions out of the forms, whose last day has passed. `now` is the server's
 * time: with a device's clock that runs ahead, things would go too early.
 */
export async function Sync_purgeExpiredData(
  legacyStore: LegacyStore,
  { response }: { response: SyncData },
  now: number,
): Promise<void> {
  const next: NextDeletion | undefined = legacyStore.getObj(storageKey);
  const isNew = !!response.unitLists?.length || !!response.forms?.length;
  if (next && !isNew && !isOver(next.unitListItem, now) && !isOver(next.formQuestion, now)) return;

  debug("qel:sync")("Clearing old data");
  const unitListItem = await purge("unit_lists", "units", now);
  const formQuestion = await purge("forms", "questions", now);
  legacyStore.setObj(storageKey, { unitListItem, formQuestion } satisfies NextDeletion);
}

/** Gives the earliest date among those that stay. */
function purge(storeName: string, field: string, now: number): Promise<string | Date | undefined> {
  return IDB_transaction(IDB_connection(), [storeName], "readwrite", async (transaction) => {
    const store = transaction.objectStore(storeName);
    const rows: { [field: string]: Dated[] }[] = await store.getAll();
    const kept: Dated[] = [];
    for (const row of rows) {
      if (Util_hasMetaSoftDeleted(row)) continue;
      const items = row[field] ?? [];
      const staying = items.filter(({ endDate }) => !isOver(endDate, now));
      if (staying.length < items.length) await store.put({ ...row, [field]: staying });
      kept.push(...staying);
    }
    return earliest(kept);
  });
}

const isOver = (date: Dated["endDate"], now: number) => !!date && new Date(date).getTime() <= now;

function earliest(items: Dated[]): string | Date | undefined {
  const time = (date: Dated["endDate"]) => (date ? new Date(date).getTime() : Number.NaN);
  const dated = items.map(({ endDate }) => endDate).filter((date) => !Number.isNaN(time(date)));
  return dated.sort((a, b) => time(a) - time(b))[0] ?? undefined;
}
