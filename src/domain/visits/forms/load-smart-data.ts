import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import type { SD_fetchSmartData } from "../../smart-data/fetch-smart-data.ts";
import type { SmartDataGroup } from "../../smart-data/records.ts";
import { ActivityStore } from "../visit-store.ts";
import { SD_formSmartDataRequests, targetSpec } from "./smart-answers.ts";

/** What is known of the units, or else of the visited location. Nothing when it cannot be loaded. */
export async function loadSmartData(
  units: readonly UnitInstance[] | null,
  fetchSmartData: typeof SD_fetchSmartData,
): Promise<SmartDataGroup[] | undefined> {
  const location = ActivityStore.get().selectedStore;
  if (!location) return undefined;
  return fetchSmartData(
    units
      ? SD_formSmartDataRequests(units, location)
      : [{ spec: targetSpec("location", { locationId: location.id }) }],
  );
}
