/*
 * Deletes a noted item within one changeSmartData call: one marked neverSent leaves the device at
 * once, any other stays stored with meta.delete set. The dispatch follows the finished change, and
 * an error on the way gives false.
 */
import { AppDispatcher } from "../../base/dispatcher.ts";
import { err } from "../../base/log/crash-report.ts";
import { Util_hasMetaNew } from "../../storage/legacy-db/meta-flags.ts";
import type { SmartDataItem, SmartDataSpec } from "../../storage/rows/smart-data.ts";
import { changeIds, changeSmartData } from "../smart-data/change-smart-data.ts";
import { presentId } from "../smart-data/uploaded-ids.ts";

/** Deletes what a person noted about a location. What the server may have goes there with the next sync. */
export async function Loca_deleteInfoItem(spec: SmartDataSpec, id: SmartDataItem["id"]): Promise<boolean> {
  try {
    await changeSmartData(async (items, references) => {
      // The caller's id may be outdated, so presentId is tried next; from here on item.id counts.
      const item: SmartDataItem | undefined = (await items.get(id)) ?? (await items.get(presentId(id)));
      if (!item) return;
      if (item.meta?.neverSent) {
        await changeIds(references, [spec], (ids) => ids.filter((one) => one !== item.id));
        await items.delete(item.id);
      } else {
        const meta = Util_hasMetaNew(item) ? item.meta : { targets: [spec] };
        await items.put({ ...item, meta: { ...meta, delete: true } });
      }
    });
    // Reached also when no item was found, which counts as deleted.
    AppDispatcher.dispatch({ actionType: "DELETE", data: id });
    return true;
  } catch (error) {
    err(error);
    return false;
  }
}
