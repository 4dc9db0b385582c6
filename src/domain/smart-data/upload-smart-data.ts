/*
 * Sends every stored item that carries `meta` as an add, an edit or a delete. An add first looks
 * for a copy that has already come down. Failing that, it notes the text on the row, sends it and
 * swaps the local id for the server's. A person can go on working during a call, so adds and edits
 * look at the stored row again after the answer and leave later changes marked for the next sync.
 */
import { Serv_send } from "../../api/server-methods.ts";
import { IDB_smartDataReferenceRead, IDB_smartDatasReadAll } from "../../storage/legacy-db/repositories.ts";
import type { SmartDataItem, SmartDataSpec } from "../../storage/rows/smart-data.ts";
import { IDB_change } from "../../storage/transaction.ts";
import { Devi_forgetOlderChanges } from "../../sync/older-changes.ts";
import type { SyncSession } from "../../sync/session.ts";
import { isUnchanged } from "../../sync/unchanged.ts";
import { changeIds, changeSmartData } from "./change-smart-data.ts";
import { SD_referenceKey, SD_toSmartDataRecords, sentTextOf, textOf } from "./records.ts";
import { rememberUploaded } from "./uploaded-ids.ts";

/** Sends the changes made here, all at once. A failed one goes again with the next sync. */
export async function Sync_uploadSmartData(session: SyncSession, { send = Serv_send } = {}): Promise<void> {
  const stored = await IDB_smartDatasReadAll();
  const changed = stored.filter(({ meta }) => meta);
  await Devi_forgetOlderChanges(
    session,
    "smart-data",
    changed.map(({ id }) => id),
  );
  session.check();
  const copies = new Set(stored.filter(({ meta }) => !meta));
  // Waits for every upload, also when one fails, so no call is still running when the error is
  // thrown. Of several failures only the first in the list is reported.
  const uploads = await Promise.allSettled(changed.map((item) => upload(item, copies, session, send)));
  const failed = uploads.find((upload) => upload.status === "rejected");
  if (failed) throw failed.reason;
}

async function upload(
  item: SmartDataItem,
  copies: Set<SmartDataItem>,
  session: SyncSession,
  send: typeof Serv_send,
): Promise<void> {
  const { id, key, value, meta } = item;
  // Tested before `updated` and `delete`: a new item has no server id yet that an edit or delete
  // call could name.
  if (meta?.new && meta.targets) {
    await uploadNew(item, meta.targets, copies, session, send);
  } else if (meta?.updated) {
    await send("v2.smartData.edit", { id, key, value });
    session.check();
    // The mark is cleared only if the row still equals what was sent. If "2" was sent and "later"
    // is stored by now, the row stays as it is and goes again.
    await IDB_change<SmartDataItem>("smart_data", id, (stored) =>
      stored && isUnchanged(item, stored) ? SD_toSmartDataRecords([stored])[0] : undefined,
    );
  } else if (meta?.delete) {
    await send("v2.smartData.delete", { id });
    session.check();
    await forget(id, meta.targets);
  }
}

async function uploadNew(
  item: SmartDataItem,
  targets: SmartDataSpec[],
  copies: Set<SmartDataItem>,
  session: SyncSession,
  send: typeof Serv_send,
): Promise<void> {
  const taken = await takeCopy(item, targets[0]!, copies);
  session.check();
  // Passes on the text that the server has, so storeAdded can compare: with "2" there and "3"
  // here, the row becomes an edit under the server's id.
  if (taken) return storeAdded({ ...item, ...textOf(taken) }, taken.id, targets);
  if (item.meta?.delete) return forget(item.id, targets); // it has never arrived

  // Must be stored before the call, as a lost answer leaves nothing else to recognise the item by.
  // It also reads the row afresh, so an edit made since the list was read is sent too.
  const sent = await noteSending(item.id);
  session.check();
  if (!sent || sent.meta?.delete) return;
  const { id } = await send<{ id: number }>("v2.smartData.add", { ...textOf(sent), targets: targets[0] });
  session.check();
  await storeAdded(sent, id, targets);
}

/** The server may have taken a new item though its answer was lost: its copy has come down before this. */
async function takeCopy(
  item: SmartDataItem,
  targets: SmartDataSpec,
  copies: Set<SmartDataItem>,
): Promise<SmartDataItem | undefined> {
  const sent = sentTextOf(item);
  if (!sent) return undefined;
  // Equal text is not enough: the copy must also be listed under the item's first target.
  const ids = (await IDB_smartDataReferenceRead(SD_referenceKey(targets)))?.ids ?? [];
  const taken = [...copies].find((copy) => ids.includes(copy.id) && isUnchanged(sent, textOf(copy)));
  // The uploads run side by side and share this set. No await stands between finding and removing,
  // so two new items with equal text cannot take the same copy.
  if (taken) copies.delete(taken);
  return taken;
}

/** From now on the server may have the item as it is, whatever is made of it here before an answer comes. */
const noteSending = (id: SmartDataItem["id"]) =>
  IDB_change<SmartDataItem>("smart_data", id, (stored) => {
    if (!stored || stored.meta?.delete) return undefined;
    const { neverSent: _, ...meta } = stored.meta ?? {};
    return { ...stored, meta: { ...meta, sent: textOf(stored) } };
  });

const forget = (id: SmartDataItem["id"], targets: SmartDataSpec[] | undefined) =>
  changeSmartData(async (items, references) => {
    await items.delete(id);
    await changeIds(references, targets, (ids) => ids.filter((one) => one !== id));
  });

/** From now on the item has the server's id. What was changed since it was sent goes with the next sync. */
async function storeAdded(
  sent: SmartDataItem,
  id: SmartDataItem["id"],
  targets: SmartDataSpec[],
): Promise<void> {
  await changeSmartData(async (items, references) => {
    const stored: SmartDataItem | undefined = await items.get(sent.id);
    // If the row was deleted during the call, `sent` stands in for it, so that there is a record
    // to mark for deletion.
    const [item] = SD_toSmartDataRecords([{ ...(stored ?? sent), id }]);
    const isDeleted = !stored || stored.meta?.delete;
    const isAsSent = isUnchanged(textOf(sent), textOf(item!));
    // The targets stay with a deletion because `forget` needs them later to take the id out of the
    // references.
    const meta = isDeleted ? { delete: true, targets } : isAsSent ? undefined : { updated: true };
    await items.put(meta ? { ...item, meta } : item);
    await items.delete(sent.id);
    rememberUploaded(sent.id, id);
    // A copy that came down may already be listed: ["local", 98] becomes [98, 98], and the set
    // leaves one 98.
    await changeIds(references, targets, (ids) => [
      ...new Set(ids.map((one) => (one === sent.id ? id : one))),
    ]);
  });
}
