import { AppDispatcher } from "../../base/dispatcher.ts";
import { err } from "../../base/log/crash-report.ts";
import { Util_newId } from "../../base/util/new-id.ts";
import { Util_hasMetaNew } from "../../storage/legacy-db/meta-flags.ts";
import type { SmartDataItem, SmartDataReference, SmartDataSpec } from "../../storage/rows/smart-data.ts";
import { isUnchanged } from "../../sync/unchanged.ts";
import { changeSmartData } from "./change-smart-data.ts";
import { SD_referenceKey, sentTextOf, textOf } from "./records.ts";
import { presentId, rememberUploaded } from "./uploaded-ids.ts";

type Fields = Pick<SmartDataItem, "key" | "value" | "type" | "source" | "date">;

const asNew = (spec: SmartDataSpec) => ({ new: true, neverSent: true, targets: [spec] });

/** Adds an item on the device; the sync sends it. A failure is reported, never thrown: tells whether it is stored. */
export async function SD_addLocalItem(spec: SmartDataSpec, fields: Fields): Promise<boolean> {
  const reference = SD_referenceKey(spec);
  const item = { ...fields, id: Util_newId() };
  try {
    await changeSmartData(async (items, references) => {
      await items.put({ ...item, meta: asNew(spec) });
      const linked: SmartDataReference | undefined = await references.get(reference);
      await references.put({ reference, ids: [...(linked?.ids ?? []), item.id] });
    });
    AppDispatcher.dispatch({ actionType: "ADD", data: { target: spec, data: item } });
    return true;
  } catch (error) {
    err(error);
    return false;
  }
}

/**
 * Sees to it that an item on show can be changed here, also when only the server's answer brought it, or when another
 * tab has sent it since. Failures are reported.
 */
export async function SD_storeShownItem(spec: SmartDataSpec, item: SmartDataItem): Promise<void> {
  const reference = SD_referenceKey(spec);
  try {
    await changeSmartData(async (items, references) => {
      if ((await items.get(item.id)) ?? (await items.get(presentId(item.id)))) return;
      const linked: SmartDataReference | undefined = await references.get(reference);
      const ids = linked?.ids ?? [];
      const wasAddedHere = typeof item.id === "string";
      if (wasAddedHere) {
        const stored: (SmartDataItem | undefined)[] = await Promise.all(ids.map((id) => items.get(id)));
        const sent = stored.find((one) => one && isUnchanged(textOf(item), textOf(one)));
        if (sent) return rememberUploaded(item.id, sent.id);
      }
      await items.put(wasAddedHere ? { ...item, meta: asNew(spec) } : item);
      await references.put({ reference, ids: [...ids, item.id] });
    });
  } catch (error) {
    err(error);
  }
}

/** Changes an item on the device; the sync sends it. A failure is reported, never thrown: tells whether it is stored. */
export async function SD_editLocalItem(id: SmartDataItem["id"], changes: Partial<Fields>): Promise<boolean> {
  // Callers may hand in the whole item as it was shown: its id and its flags can be older than the stored ones.
  const { id: _id, meta: _meta, ...fields }: Partial<SmartDataItem> = changes;
  try {
    await changeSmartData(async (items) => {
      const stored: SmartDataItem | undefined = (await items.get(id)) ?? (await items.get(presentId(id)));
      if (!stored) return;
      const meta = Util_hasMetaNew(stored) ? { ...stored.meta, sent: sentTextOf(stored) } : { updated: true };
      await items.put({ ...stored, ...fields, meta });
    });
    AppDispatcher.dispatch({ actionType: "EDIT", data: { id, data: fields } });
    return true;
  } catch (error) {
    err(error);
    return false;
  }
}
