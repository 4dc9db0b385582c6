/*
 * Flips the yes-or-no answer of one unit in a turn of the queue. Its old answers are cleared
 * elsewhere, the flow is applied to a blank copy, and the result is put into the report, shown,
 * saved and merged into the exhaustive answers. Because step, flow and unit are read inside the
 * turn, a second quick tap sees the answer that the first one left.
 */
import { Logg_trackEvent } from "../../../../base/log/analytics.ts";
import { err } from "../../../../base/log/crash-report.ts";
import type { UnitInstanceId } from "../../../../storage/rows/unit-report.ts";
import { ReportState, Rpts_emitChange } from "../../report-state.ts";
import { PF_UnitsTarget } from "../answer-target.ts";
import { PF_applyAnswer } from "../apply-answer.ts";
import { Rpts_mergeExhaustiveAnswers } from "../exhaustive-answers.ts";
import { PF_replaceUnits } from "../process-flow/sections.ts";
import { Rpts_cacheFixes } from "../report-caches.ts";
import { forgetElsewhere } from "../revert/forget-elsewhere.ts";
import { saveResult } from "../save-report.ts";
import { inTurn } from "../turns.ts";
import { Rpts_resetUnitInstance } from "../unit-instances.ts";
import { simpleAnswers } from "./simple-answers.ts";

/** Turns the answer about a unit round. Every tap counts, however quickly they come. */
export function Rpts_toggleSimpleUnit(instanceId: UnitInstanceId): Promise<void> {
  Logg_trackEvent("Start", { label: "report.toggleSimpleUnit" });
  return inTurn(async () => {
    const step = ReportState.actionType.get();
    const flow = ReportState.processFlow.get();
    const unit = ReportState.report.get()?.units.find((one) => one.instanceId === instanceId);
    const [first] = unit?.processFlow ?? [];
    if (!step || !flow || !unit || !first) return;

    await forgetElsewhere(step.id, [unit], 0);
    // The blank copy starts at question 1 without issues or forms, so nothing that followed from
    // the old answer is carried over.
    const target = new PF_UnitsTarget([Rpts_resetUnitInstance(unit)], step);
    // No answer yet becomes true, true becomes false, and false becomes true.
    const answer = { type: "boolean", value: !first.answer?.value } as const;
    const answered = await PF_applyAnswer(flow, Rpts_cacheFixes.get(), target, 1, answer);

    // Read again after the waits, so that the new units are put into the report as it is now.
    const report = ReportState.report.get();
    if (!report || ReportState.actionType.get() !== step) return; // another step was opened meanwhile
    ReportState.report.set({ ...report, units: PF_replaceUnits(report.units, answered) });
    Rpts_emitChange();
    await saveResult().catch(err); // the next tap saves it, too
    await Rpts_mergeExhaustiveAnswers(simpleAnswers(step.id, answered)); // the step may be finished already
  });
}
