import { err } from "../../base/log/crash-report.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { IDB_taskReportsReadAll } from "../../storage/legacy-db/repositories.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import type { OpenReport } from "../../storage/rows/open-report.ts";
import type { TaskReport } from "../../storage/rows/visit-results.ts";
import { Acti_copyFlowAnswersToOpenReport } from "./copy-flow-answers.ts";
import { WF_isFlowType } from "./step-types.ts";
import { Acti_reopenFinishedStep, Acti_unlockSteps } from "./steps.ts";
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
    const begun = await stepsOfBegunForms(visit?.begunForms);
    for (const { id, isIncomplete } of visit?.workflow.activities ?? []) {
      if (isIncomplete || begun.has(id)) await Acti_reopenFinishedStep(id);
    }
    await Acti_unlockSteps();
  });
}

/** Forms that an earlier version has kept do not name their step: it is the one that has their unit. */
async function stepsOfBegunForms(begunForms: OpenReport["begunForms"] = {}): Promise<Set<unknown>> {
  const begun = Object.entries(begunForms);
  const isNamed = begun.every(([, { step }]) => step !== undefined);
  const results = isNamed ? [] : await IDB_taskReportsReadAll();
  return new Set(begun.map(([unit, { step }]) => step ?? results.find((one) => hasUnit(one, unit))?.id));
}

const hasUnit = ({ report }: TaskReport, unit: string) =>
  report.type === "unit-form" && report.displayUnits.some(({ instanceId }) => instanceId === unit);
