/*
 * The steps that build the device database, in rising order, as `declareDatabase` expects them.
 */
import type { Version } from "../declare-database.ts";
import { copyCachedImages, copyUploads, deleteStaleUploads, uploadSavedWorkAgain } from "./upgrade-steps.ts";

/**
 * Steps 1 and 3 only add stores, so `inFewerSteps` joins them to 2 and 4. Step 4 has to follow 2,
 * whose copied uploads it thins out.
 */
export const deviceVersions: readonly Version[] = [
  { version: 1, stores: { deviceLookup: "", deviceInProgressData: "++id, [customerId+userId]" } },
  {
    version: 2,
    stores: { uploads: ", groupId", fileChunks: "", deviceCompletedData: "++id" },
    upgrade: copyUploads,
  },
  { version: 3, stores: { recentUsers: "&id" } },
  { version: 4, upgrade: deleteStaleUploads },
  { version: 5, upgrade: uploadSavedWorkAgain },
  { version: 6, stores: { cachedImages: "" }, upgrade: copyCachedImages },
];
