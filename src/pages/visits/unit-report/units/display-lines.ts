import { Util_sorted } from "../../../../base/util/collections.ts";
import type { UnitType } from "../../../../storage/rows/legacy-unit.ts";
import type { UnitInstance } from "../../../../storage/rows/unit-report.ts";

/** What the customer wants to see of each unit of a type. */
type UnitDisplayValue = { key: string; name?: string | null; ordering: number; style?: unknown };

/** The lines on a unit's tile. What the unit lacks has none. */
export function displayLines({ unit, unitListItem }: UnitInstance, unitType: UnitType | undefined) {
  const wanted: Record<string, UnitDisplayValue[] | undefined> = unitType?.display?.displayValues ?? {};
  const linesOf = (list: string, values: Record<string, unknown> | null | undefined) =>
    (wanted[list] ?? []).map((entry) => ({ ...entry, value: values?.[entry.key] }));
  const lines = [
    ...linesOf("data", unit.data),
    ...linesOf("foreignIds", unit.foreignIds),
    ...linesOf("unitListItem", unitListItem?.displayValues),
  ];
  return Util_sorted(lines, (a, b) => a.ordering - b.ordering).flatMap(({ name, style, value }) =>
    value ? { name, style, value: String(value) } : [],
  );
}
