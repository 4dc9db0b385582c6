import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import { Acti_reopenStep } from "./steps.ts";
import { inTurn } from "./unit-report/turns.ts";

/**
 * For people who come back to the steps: one that was done, and has been left with something missing since, is open
 * again. That waits until now, as forms lack this and that while somebody fills them in; the app may have ended then.
 */
export function Acti_reopenLeftSteps(): Promise<void> {
  return inTurn(async () => {
    const visit = await Rpts_openReportRead();
    const begun = new Set(Object.values(visit?.begunForms ?? {}).map(({ step }) => step));
    for (const { id, finished, isIncomplete } of visit?.workflow.activities ?? []) {
      // One that only an answer has ticked stays so: nobody may be able to finish it.
      if (finished && (isIncomplete || begun.has(id))) await Acti_reopenStep(id);
    }
  });
}
