/*
 * Prepares the choice of units to add to a report and opens its page, then lets single units be
 * switched on and off there. The filter tree in ReportState.addUnitsData is shared by both steps,
 * so it has to be built before a toggle.
 */
import { Logg_trackEvent } from "../../../../base/log/analytics.ts";
import { Util_mapBy } from "../../../../base/util/collections.ts";
import { fromHere } from "../../../../router/from-here.ts";
import { Rout_toReportAddUnits } from "../../../../router/routes/report.ts";
import { ReportState, Rpts_emitChange } from "../../report-state.ts";
import { Unit_buildFilterTree, Unit_toggleFilterUnit } from "../../unit-filter-tree.ts";
import { readUnitsToAdd } from "../../units-to-add.ts";

/** Opens the page on which people pick units of the list. */
export async function Rpts_readyAddUnits(unitListId: number): Promise<void> {
  Logg_trackEvent("Start", { label: "report.readyAddUnits" });
  const goOn = fromHere();
  const step = ReportState.actionType.get();
  const units = await readUnitsToAdd(unitListId);
  if (ReportState.actionType.get() !== step) return; // the person has left
  // A step that names no type takes what the list holds.
  const known = Util_mapBy(units.allUnits, "id");
  // Ids that allUnits does not know are skipped: with 7 and 9 in the first list and only 9 known,
  // the type of 9 is taken. The step's own option wins over it, and null remains when neither
  // gives a type.
  const [first] = (units.allUnitLists[0]?.units ?? []).flatMap(({ id }) => known.get(id) ?? []);
  const targetUnitTypeId: number | null = step?.options?.targetUnitTypeId ?? first?.type ?? null;
  const tree = { ...ReportState.addUnitsData.get(), targetUnitTypeId };
  goOn(() => {
    ReportState.addUnitsData.set(Unit_buildFilterTree(tree, units));
    Rpts_emitChange();
    Rout_toReportAddUnits();
  });
}

export function toggleUnitToAdd(unitId: number): void {
  // The result of the call is not stored, so the toggle relies on the shared tree being changed in
  // place.
  Unit_toggleFilterUnit(ReportState.addUnitsData.get(), unitId);
  Rpts_emitChange();
}
