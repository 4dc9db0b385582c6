import { Util_findById, Util_mapBy } from "../../../../base/util/collections.ts";
import { IDB_unitsReadMany } from "../../../../storage/legacy-db/repositories.ts";
import type { LegacyUnit, UnitList } from "../../../../storage/rows/legacy-unit.ts";
import type { ReportSection } from "../../../../storage/rows/unit-report.ts";
import { ReportState } from "../../report-state.ts";
import { Rpts_cacheUnitLists } from "../report-caches.ts";

/** Names the field of a unit that holds a code. */
export type UnitLookupOption = { type?: string; target: string; keyName: string };

/** The unit of the section's list that has the code, or else whose code stands in it as the location's format says. */
export async function Rpts_findUnitByCode(
  { unitListId }: Pick<ReportSection, "unitListId">,
  { target, keyName }: UnitLookupOption,
  typed: string,
): Promise<LegacyUnit | undefined> {
  const code = typed.trim();
  if (!code || unitListId === undefined) return undefined;
  const list = Util_findById(Rpts_cacheUnitLists.get(), unitListId);
  const units = list && (await unitsOf(list));
  const candidates = (list?.units ?? []).flatMap(({ id }) => {
    const unit = units?.get(id);
    const value: unknown = unit?.[target]?.[keyName];
    return unit?.type && value != null && value !== "" ? { unit, value } : [];
  });
  const format = ReportState.location.get()?.barcodeFormat;
  const found =
    candidates.find(({ value }) => value === code) ??
    candidates.find(({ value }) => isSameCode(String(value), code)) ??
    (format ? candidates.find(({ value }) => matches(format, String(value), code)) : undefined);
  return found?.unit;
}

const unitsOfLists = new WeakMap<UnitList, Promise<Map<number, LegacyUnit>>>();

/** Read for the first code, and forgotten with the list: people scan one unit after the other. */
function unitsOf(list: UnitList): Promise<Map<number, LegacyUnit>> {
  const read = async () => Util_mapBy(await IDB_unitsReadMany(list.units.map(({ id }) => id)), "id");
  const known = unitsOfLists.get(list);
  if (known) return known;
  const units = read();
  unitsOfLists.set(list, units);
  units.catch(() => unitsOfLists.delete(list)); // the next code reads them again
  return units;
}

const isSameCode = (one: string, other: string) => one.trim().toLowerCase() === other.toLowerCase();

/** The customer's format is a pattern, and so may the unit's code be. One that cannot be read matches nothing. */
function matches(format: string, value: string, code: string): boolean {
  try {
    return new RegExp(format.replace("CODE", () => value)).test(code);
  } catch {
    return false;
  }
}
