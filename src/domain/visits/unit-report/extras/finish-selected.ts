import type { UnitInstance } from "../../../../storage/rows/unit-report.ts";
import { ReportState, Rpts_emitChange } from "../../report-state.ts";
import { PF_finishUnits } from "../process-flow/sections.ts";
import { saveResult } from "../save-report.ts";
import { inTurn } from "../turns.ts";

/** Gives the selected units something besides their answers: with that they are finished, and no longer selected. */
export function finishSelected(
  change: (unit: UnitInstance) => UnitInstance,
  tellOffice: (stepId: number, units: readonly UnitInstance[]) => Promise<void>,
): Promise<void> {
  return inTurn(async () => {
    const step = ReportState.actionType.get();
    const report = ReportState.report.get();
    if (!step || !report) return;
    const units = ReportState.actionUnits.get().map(change);
    ReportState.report.set(PF_finishUnits(units, report));
    ReportState.actionUnits.set(units);
    Rpts_emitChange();
    await saveResult();
    await tellOffice(step.id, units);
    // The selection is over, unless somebody has selected other units meanwhile.
    if (ReportState.actionUnits.get() === units) ReportState.actionUnits.clear();
    Rpts_emitChange();
  });
}
