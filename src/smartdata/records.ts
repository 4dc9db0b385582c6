import { notBuilt } from "../shell/not-built.ts";
import type { SmartDataItem, SmartDataReference, SmartDataSpec } from "../storage/legacy-db/records.ts";

export type ServerSmartData = SmartDataItem & { targets: SmartDataSpec[] };

/** The downloaded items as they are stored. */
export const SD_toSmartDataRecords: (items: ServerSmartData[]) => SmartDataItem[] = notBuilt(
  "SD_toSmartDataRecords",
  [],
);

/** The references with the items' ids added under each of their targets. */
export const SD_mergeReferences: (
  items: ServerSmartData[],
  references: SmartDataReference[],
) => SmartDataReference[] = notBuilt("SD_mergeReferences", []);
