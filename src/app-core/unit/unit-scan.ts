import type { Unit } from "../../storage/rows/unit.ts";

/** How the scan of a barcode among some units ended. */
export type UnitScanResult = { type: "Success"; unit: Unit } | { type: "NotFound" } | { type: "Cancelled" };
