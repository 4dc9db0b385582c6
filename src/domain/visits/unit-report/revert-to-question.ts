import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import type { ProcessFlowStep } from "../../../storage/rows/process-flow.ts";
import { saveCollectedAnswers } from "../forms/collected-answers.ts";
import { ReportState, Rpts_emitChange } from "../report-state.ts";
import { takeBackLocation } from "./revert/location.ts";
import { takeBackUnits } from "./revert/units.ts";
import { saveResult } from "./save-report.ts";
import { inTurn } from "./turns.ts";

/**
 * Goes back to an earlier question, which then shows its answer again. What was answered since is undone. A question
 * can occur several times: without its position in the trail, the first one is meant.
 */
export function Rpts_revertToQuestion(question: number, position?: number): Promise<void> {
  Logg_trackEvent("Start", { label: "report.revertToQuestion" });
  const find = (trail: readonly ProcessFlowStep[]) =>
    position !== undefined && trail[position]?.question === question
      ? position
      : trail.findIndex((step) => step.question === question);
  return inTurn(async () => {
    await saveCollectedAnswers();
    if (ReportState.processFlowType.get() === "units") await takeBackUnits(find);
    else {
      const trail = ReportState.location.get()?.processFlow ?? [];
      const found = find(trail);
      if (found < 0) return;
      if (found === trail.length - 1) {
        // Who only looks at the last answer takes nothing back: another answer does.
        ReportState.isAnswered.set(trail[found]!.answer !== null);
        return;
      }
      await takeBackLocation(found);
    }
    Rpts_emitChange();
    await saveResult();
  });
}
