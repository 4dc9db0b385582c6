import { Util_compact, Util_unique, Util_uniqueWith } from "../../base/util/collections.ts";
import { Util_hasMetaDelete, Util_hasMetaUpdated } from "../../storage/legacy-db/meta-flags.ts";
import type { SmartDataItem } from "../../storage/rows/smart-data.ts";
import type { SmartDataGroup, SmartDataRequest } from "./records.ts";

/** The items on the device, and for each request the ids that are linked to its subjects. */
export type LocalSmartData = {
  items: Map<SmartDataItem["id"], SmartDataItem>;
  linked: SmartDataItem["id"][][];
};

/** What to show for each request: the server's items, but what was changed here as it was left here. */
export function mergeGroups(
  requests: readonly SmartDataRequest[],
  { items, linked }: LocalSmartData,
  received: readonly SmartDataItem[][],
): SmartDataGroup[] {
  const sent = new Map(received.flat().map((item) => [item.id, item]));
  const present = (id: SmartDataItem["id"]) => {
    const own = items.get(id);
    if (own && Util_hasMetaDelete(own)) return undefined;
    return own && Util_hasMetaUpdated(own) ? own : (sent.get(id) ?? own);
  };
  return requests.map((request, index) => {
    const ids = [...(linked[index] ?? []), ...(received[index] ?? []).map(({ id }) => id)];
    return { ...request, data: oneOfEachKey(Util_compact(Util_unique(ids).map(present))) };
  });
}

const oneOfEachKey = Util_uniqueWith<SmartDataItem>((kept, item) => kept.key === item.key);
