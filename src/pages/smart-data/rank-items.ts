import { Util_sorted } from "../../base/util/collections.ts";
import type { SmartDataItem, SmartDataOrdering } from "../../storage/rows/smart-data.ts";

/** What comes from a better source goes first; sources without a rank go last. */
export function rankItems(
  items: readonly SmartDataItem[],
  ordering: readonly SmartDataOrdering[],
): SmartDataItem[] {
  const sources = Util_sorted(ordering, (a, b) => a.rank - b.rank).map(({ source }) => source);
  const position = ({ source }: SmartDataItem) => {
    const index = sources.indexOf(source);
    return index === -1 ? sources.length : index;
  };
  return Util_sorted(items, (a, b) => position(a) - position(b));
}
