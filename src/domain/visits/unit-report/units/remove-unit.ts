/*
 * Removes a unit from the sections, the unit list and the selection of the open report, all inside
 * one turn of the queue. Step and report are read in the turn, so earlier turns are taken into
 * account. The page hears of the change before anything is saved.
 */
import { Logg_trackEvent } from "../../../../base/log/analytics.ts";
import type { UnitInstance } from "../../../../storage/rows/unit-report.ts";
import { ReportState, Rpts_emitChange } from "../../report-state.ts";
import { removeUnitAnswers } from "../exhaustive-answers.ts";
import { PF_removeUnitsFromSections } from "../process-flow/sections.ts";
import { forgetElsewhere } from "../revert/forget-elsewhere.ts";
import { saveResult } from "../save-report.ts";
import { inTurn } from "../turns.ts";

/** Takes a unit out of the report, with all that was said about it. */
export function Rpts_removeUnitFromReport(unit: UnitInstance): Promise<void> {
  Logg_trackEvent("Start", { label: "report.removeUnitFromReport" });
  return inTurn(async () => {
    const step = ReportState.actionType.get();
    const report = ReportState.report.get();
    if (!step || !report) return;
    // Compared by instance id, since the unit handed in may be an older copy of the one in the
    // report.
    const isOther = ({ instanceId }: UnitInstance) => instanceId !== unit.instanceId;
    const sections = PF_removeUnitsFromSections(report.sections, [unit]);
    ReportState.report.set({ ...report, sections, units: report.units.filter(isOther) });
    ReportState.actionUnits.set(ReportState.actionUnits.get().filter(isOther));
    Rpts_emitChange();
    await saveResult();
    await forgetElsewhere(step.id, [unit], 0);
    await removeUnitAnswers(step.id, [unit.instanceId]);
  });
}
