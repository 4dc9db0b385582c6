import type { Logger } from "../../base/log/logger.ts";
import { Util_taskQueue } from "../../base/util/async.ts";
import { type ExhaustiveAnswer, Flow_toExhaustiveAnswers } from "../../engine/exhaustive-answers.ts";
import { Flow_sectionFailures, Flow_sectionSummary } from "../../engine/summary.ts";
import { Rpts_openReportChange, Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import { Flow_getSubTaskReportMap } from "../reports/load-report.ts";
import { Flow_getReportAnswers } from "../reports/report-answers.ts";
import { WF_isFlowType } from "./step-types.ts";
import { ActivityStore } from "./visit-store.ts";

type Entries = Record<string, ExhaustiveAnswer>;

/** Copies are made one at a time: an older one must not be written over a newer one. */
const inTurn = Util_taskQueue();

/** Brings what the flow steps of the open visit now say among its other answers, and notes which lack something. */
export function Acti_copyFlowAnswersToOpenReport(
  logger: Logger,
  visitId = ActivityStore.get().visitId,
): Promise<void> {
  return inTurn(async () => {
    const visit = await Rpts_openReportRead();
    if (!visit || visit.clientId !== visitId) return;
    const answers = await Flow_getReportAnswers(visit.clientId);
    const subTasks = await Flow_getSubTaskReportMap(logger, answers);
    const isOpen = (id: string) => subTasks.get(id)?.status === "open";
    const startDate = new Date(visit.startDate.value);
    const steps = new Map<unknown, { isIncomplete: boolean }>();
    const entries: Entries = {};
    for (const step of visit.actionTypes) {
      if (!WF_isFlowType(step) || !step.flow) continue;
      try {
        const summary = Flow_sectionSummary(step.flow, answers, startDate, {}, isOpen);
        Object.assign(entries, Flow_toExhaustiveAnswers(step.flow, summary, step.id));
        steps.set(step.id, { isIncomplete: Flow_sectionFailures(step.flow.id, summary).length > 0 });
      } catch (error) {
        logger.error(error, { step: step.id }); // its answers lead in a circle: the other steps still count
      }
    }
    await Rpts_openReportChange(visitId, (stored) => {
      const present = Object.entries((stored.exhaustiveAnswers ?? {}) as Entries);
      const others = present.filter(([, { activityIds }]) => !steps.has(activityIds?.activity));
      const activities = stored.workflow.activities.map((step) => ({ ...step, ...steps.get(step.id) }));
      return {
        ...stored,
        workflow: { ...stored.workflow, activities },
        exhaustiveAnswers: { ...Object.fromEntries(others), ...entries },
      };
    });
  });
}
