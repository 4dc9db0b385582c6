/*
 * Looks up units and the name of a unit type. Each function passes notBuilt its own name and an
 * empty result, then calls what it gets back: null for one unit, an empty list for several,
 * undefined for a name.
 */
import type { Logger } from "../base/log/logger.ts";
import { notBuilt } from "../base/not-built.ts";
import type { Unit } from "../storage/rows/unit.ts";

export function fetchUnit(_logger: Logger, _unitId: number): Promise<Unit | null> {
  return notBuilt("fetchUnit", Promise.resolve(null))();
}

/** Deleted ones, too. */
export function fetchUnitsByIds(_unitIds: readonly number[]): Promise<Unit[]> {
  return notBuilt("fetchUnitsByIds", Promise.resolve([]))();
}

/** Without deleted ones. */
export function fetchUnitsByType(_unitTypeIds: readonly number[]): Promise<Unit[]> {
  return notBuilt("fetchUnitsByType", Promise.resolve([]))();
}

export function fetchUnitTypeName(_unitTypeId: number): Promise<string | undefined> {
  return notBuilt("fetchUnitTypeName", Promise.resolve(undefined))();
}
