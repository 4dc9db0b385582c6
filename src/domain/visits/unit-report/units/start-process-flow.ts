/*
 * Compares the trails of the selected units from the start and looks back to the last position
 * where they still agree.
 */
import { Logg_trackEvent } from "../../../../base/log/analytics.ts";
import { ReportState } from "../../report-state.ts";
import { Rpts_lookBack } from "../look-back.ts";

/** Opens the last question that all selected units have come to. */
export async function Rpts_startProcessFlow(): Promise<void> {
  Logg_trackEvent("Start", { label: "report.startProcessFlow" });
  const [first, ...others] = ReportState.actionUnits.get().map(({ processFlow }) => processFlow);
  if (!first || !ReportState.processFlow.get()) return;
  const isShared = (at: number) => others.every((trail) => trail[at]?.question === first[at]?.question);
  let last = 0;
  // Trails of questions 1, 2, 5 and 1, 2, 7 stop at index 1, question 2. A single unit goes to its
  // own last question.
  while (first[last + 1] && isShared(last + 1)) last += 1;
  await Rpts_lookBack(last);
}
