import { Logg_trackEvent } from "../../../../base/log/analytics.ts";
import { ReportState } from "../../report-state.ts";
import { Rpts_revertToQuestion } from "../revert-to-question.ts";
import { inTurn } from "../turns.ts";

/**
 * Brings the selected units to the last question that all of them have come to. When none has come further, nothing is
 * taken back yet: finished units stay finished while somebody looks at them, and only another answer replaces the last.
 */
export async function Rpts_startProcessFlow(): Promise<void> {
  Logg_trackEvent("Start", { label: "report.startProcessFlow" });
  const trails = ReportState.actionUnits.get().map(({ processFlow }) => processFlow);
  const [first, ...others] = trails;
  if (!first || !ReportState.processFlow.get()) return;
  const isShared = (at: number) => others.every((trail) => trail[at]?.question === first[at]?.question);
  let last = 0;
  while (first[last + 1] && isShared(last + 1)) last += 1;
  if (trails.every(({ length }) => length === last + 1)) {
    await inTurn(async () => ReportState.isAnswered.set(true));
  } else await Rpts_revertToQuestion(first[last]!.question, last);
}
