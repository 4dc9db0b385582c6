import type { UnitScanResult } from "../app-core/unit/unit-scan.ts";
import { notBuilt } from "../base/not-built.ts";
import type { Unit } from "../storage/rows/unit.ts";

/** Scans a barcode, and finds the unit that has it. */
export function Unit_lookupByBarcode(_units: readonly Unit[]): Promise<UnitScanResult> {
  return notBuilt("Unit_lookupByBarcode", Promise.resolve<UnitScanResult>({ type: "Cancelled" }))();
}
