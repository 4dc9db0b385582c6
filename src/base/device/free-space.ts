import type { ServerPrefs } from "../config/server-prefs.ts";
import { queryUsageAndQuota } from "./quota.ts";

const defaultMinimum = 30_000_000;

/** Whether the device has the room for another report. When nobody can tell, it may start. */
export async function Plat_hasSpaceForReport(
  { minSpaceForReport }: ServerPrefs,
  queryQuota: typeof queryUsageAndQuota = queryUsageAndQuota,
): Promise<boolean> {
  try {
    const { usedBytes, grantedBytes } = await queryQuota();
    return grantedBytes - usedBytes >= (minSpaceForReport || defaultMinimum);
  } catch {
    return true;
  }
}
