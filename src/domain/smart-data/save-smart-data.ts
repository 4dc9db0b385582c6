/*
 * Carries smart data between server and device in both directions. Sync_storeSmartData writes
 * downloaded items and deletions; Sync_uploadSmartData sends each item that has a meta, as an add,
 * an edit or a delete. The session is checked again after each answer, before its outcome is
 * stored. An item added here keeps its local id until storeAdded replaces it with the server's, in
 * the items and in the references.
 */
import { Serv_send } from "../../api/server-methods.ts";
import { IDB_smartDataReferenceRead, IDB_smartDatasReadAll } from "../../storage/legacy-db/repositories.ts";
import type { SmartDataItem, SmartDataReference, SmartDataSpec } from "../../storage/rows/smart-data.ts";
import { IDB_change } from "../../storage/transaction.ts";
import { Devi_forgetOlderChanges } from "../../sync/older-changes.ts";
import { putAccepted } from "../../sync/put-rows.ts";
import type { SyncSession } from "../../sync/session.ts";
import { isUnchanged } from "../../sync/unchanged.ts";
import { changeIds, changeSmartData } from "./change-smart-data.ts";
import {
  SD_mergeReferences,
  SD_referenceKey,
  SD_toSmartDataRecords,
  type ServerSmartData,
} from "./records.ts";
import { rememberUploaded } from "./uploaded-ids.ts";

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
    // Deleting after the puts means that an id in both lists ends up gone.
    for (const id of deleted) await items.delete(id);

    const before: SmartDataReference[] = await references.getAll();
    // The merged list begins with the stored references in their old order, as a Map keeps the
    // order of insertion. So before[index] is the same row, and undefined for a new one.
    const merged = SD_mergeReferences(smartData, before);
    await Promise.all(
      merged.map(async ({ reference, ids }, index) => {
        const left = ids.filter((id) => !deleted.has(id));
        // A row that loses its last id goes, and one that ends up the same is not written. With 5
        // deleted, [4, 5] is stored as [4], while [5] removes the row.
        if (left.length === 0 && ids.length > 0) await references.delete(reference);
        else if (!isUnchanged(left, before[index]?.ids)) await references.put({ reference, ids: left });
      }),
    );
  });
}

/** Sends the changes made here, all at once. A failed one goes again with the next sync. */
export async function Sync_uploadSmartData(session: SyncSession, { send = Serv_send } = {}): Promise<void> {
  const stored = await IDB_smartDatasReadAll();
  const changed = stored.filter(({ meta }) => meta);
  await Devi_forgetOlderChanges(
    "smart-data",
    changed.map(({ id }) => id),
  );
  session.check();
  // One failed upload does not stop the others: all of them end before the first failure is
  // thrown.
  const uploads = await Promise.allSettled(changed.map((item) => upload(item, stored, session, send)));
  const failed = uploads.find((upload) => upload.status === "rejected");
  if (failed) throw failed.reason;
}

async function upload(
  item: SmartDataItem,
  stored: readonly SmartDataItem[],
  session: SyncSession,
  send: typeof Serv_send,
): Promise<void> {
  const { id, key, value, type, source, meta } = item;
  // An item that is edited before its first upload keeps its new flag, so it still goes as an add
  // with its latest text.
  if (meta?.new && meta.targets) {
    const [targets] = meta.targets;
    const taken = await findTaken(item, stored, targets!);
    session.check();
    const added =
      taken ?? (await send<{ id: number }>("v2.smartData.add", { key, value, type, source, targets }));
    session.check();
    await storeAdded(item, added.id, meta.targets);
  } else if (meta?.updated) {
    await send("v2.smartData.edit", { id, key, value });
    session.check();
    // The row loses its meta only if it still equals what was sent. One edited during the call
    // differs, and without the mark that edit would never be sent.
    await IDB_change<SmartDataItem>("smart_data", id, (stored) =>
      stored && isUnchanged(item, stored) ? SD_toSmartDataRecords([stored])[0] : undefined,
    );
  } else if (meta?.delete) {
    await send("v2.smartData.delete", { id });
    session.check();
    await changeSmartData(async (items, references) => {
      await items.delete(id);
      // Without targets changeIds works on an empty list, and only the item itself goes.
      await changeIds(references, meta.targets, (ids) => ids.filter((one) => one !== id));
    });
  }
}

/** The server may have taken an added item though its answer was lost: its copy has come down before this. */
async function findTaken(
  { type, key, value, source }: SmartDataItem,
  stored: readonly SmartDataItem[],
  targets: SmartDataSpec,
): Promise<SmartDataItem | undefined> {
  const ids = (await IDB_smartDataReferenceRead(SD_referenceKey(targets)))?.ids ?? [];
  // The date is not compared, so a copy with another date still counts as the same item.
  const said = { type, key, value, source };
  return stored.find(
    ({ id, type, key, value, source, meta }) =>
      !meta && ids.includes(id) && isUnchanged(said, { type, key, value, source }),
  );
}

/** From now on the item has the server's id. What was changed during the call goes with the next sync. */
async function storeAdded(
  sent: SmartDataItem,
  id: SmartDataItem["id"],
  targets: SmartDataSpec[],
): Promise<void> {
  await changeSmartData(async (items, references) => {
    const stored: SmartDataItem | undefined = await items.get(sent.id);
    const [item] = SD_toSmartDataRecords([{ ...(stored ?? sent), id }]);
    // Three outcomes: an item deleted here during the call comes back under the server's id,
    // marked for deletion there; an untouched one becomes plain; an edited one is marked as
    // updated, since the server now knows it.
    const meta = !stored
      ? { delete: true, targets }
      : isUnchanged(sent, stored)
        ? undefined
        : { updated: true };
    await items.put(meta ? { ...item, meta } : item);
    await items.delete(sent.id);
    // A page may still hold the first id; SD_editLocalItem and SD_storeShownItem look it up
    // through presentId.
    rememberUploaded(sent.id, id);
    await changeIds(references, targets, (ids) => [
      ...new Set(ids.map((one) => (one === sent.id ? id : one))),
    ]);
  });
}
