import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { PF_showPosition, Rpts_emitChange } from "../report-state.ts";
import { inTurn } from "./turns.ts";

/** Shows an earlier question with its answer. Nothing is changed by that: only by another answer there. */
export function Rpts_lookBack(position: number): Promise<void> {
  Logg_trackEvent("Start", { label: "report.revertToQuestion" });
  return inTurn(() => {
    PF_showPosition(position);
    Rpts_emitChange();
  });
}
