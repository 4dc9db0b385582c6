import { err } from "../../base/log/crash-report.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import { Acti_copyFlowAnswersToOpenReport } from "./copy-flow-answers.ts";
import { WF_isFlowType } from "./step-types.ts";
import { Acti_reopenStep } from "./steps.ts";
import { inTurn } from "./unit-report/turns.ts";
import { ActivityStore } from "./visit-store.ts";

/**
 * For people who come back to the steps: one that was done, and has been left with something missing since, is open
 * again. That waits until now, as forms lack this and that while somebody fills them in; the app may have ended then.
 */
export function Acti_reopenLeftSteps(): Promise<void> {
  return inTurn(async () => {
    if (ActivityStore.get().actionTypes.some(WF_isFlowType)) {
      await Acti_copyFlowAnswersToOpenReport(createLogger("Acti_reopenLeftSteps")).catch(err);
    }
    const visit = await Rpts_openReportRead();
    const begun = new Set(Object.values(visit?.begunForms ?? {}).map(({ step }) => step));
    for (const { id, finished, isIncomplete } of visit?.workflow.activities ?? []) {
      // One that only an answer has ticked stays so: nobody may be able to finish it.
      if (finished && (isIncomplete || begun.has(id))) await Acti_reopenStep(id);
    }
  });
}
