import type { AreaMessageKey } from "../../i18n/translate.ts";
import type {
  SmartDataItem,
  SmartDataReference,
  SmartDataSpec,
  SmartDataText,
} from "../../storage/rows/smart-data.ts";

export type ServerSmartData = SmartDataItem & { targets: SmartDataSpec[] };

/** Pages show what they asked for under its title, forms find it by its name. */
export type SmartDataRequest = { title?: AreaMessageKey; name?: string; spec: SmartDataSpec };

export type SmartDataGroup = SmartDataRequest & { data: SmartDataItem[] };

/** The text that names a combination of subjects, whatever their order. */
export function SD_referenceKey(spec: SmartDataSpec): string {
  const pairs = spec.map(({ target, id }) => [target, id] as const);
  return JSON.stringify(pairs.sort((a, b) => compare(a[0], b[0]) || compare(a[1], b[1])));
}

const compare = (a: string | number, b: string | number) => (a === b ? 0 : a < b ? -1 : 1);

/** The references with the items' ids under each of their targets, each id once. */
export function SD_mergeReferences(
  items: readonly ServerSmartData[],
  references: readonly SmartDataReference[],
): SmartDataReference[] {
  const ids = new Map(references.map((one) => [one.reference, new Set(one.ids)]));
  for (const { id, targets } of items) {
    for (const key of targets.map(SD_referenceKey)) ids.set(key, (ids.get(key) ?? new Set()).add(id));
  }
  return [...ids].map(([reference, own]) => ({ reference, ids: [...own] }));
}

/** The downloaded items as they are stored. */
export function SD_toSmartDataRecords(items: readonly SmartDataItem[]): SmartDataItem[] {
  return items.map(({ id, type, key, value, source, date }) => ({ id, type, key, value, source, date }));
}

export function textOf({ type, key, value, source }: SmartDataItem): SmartDataText {
  return { type, key, value, source };
}

/** What a new item says at the server, if that has taken it without an answer. Nothing when it cannot have it yet. */
export function sentTextOf(item: SmartDataItem): SmartDataText | undefined {
  return item.meta?.neverSent ? undefined : (item.meta?.sent ?? textOf(item));
}
