import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { err } from "../../../base/log/crash-report.ts";
import { Util_sleep } from "../../../base/util/async.ts";
import type { ActionType, Activity } from "../../../storage/rows/workflow.ts";
import { answerProcessFlow } from "../answer-process-flow.ts";
import { keepStepAnswer } from "../step-answer.ts";
import { Acti_changeStep, Acti_finishTask } from "../steps.ts";
import { ActivityStore } from "../visit-store.ts";

/** A tick counts once its step is done: the app may have ended before, or a route has set the step back. */
export const isTicked = ({ checked, completed }: Activity): boolean => !!checked && !!completed;

/** Ticks the step, or takes the tick back. It is done a moment later, so that the person sees the tick. */
export async function beginSimpleStep(step: ActionType, checked: boolean): Promise<void> {
  const visitId = ActivityStore.get().visitId;
  Logg_trackEvent("Start", { label: "activity.readySimpleTask" });
  await answerProcessFlow(step, { type: "boolean", value: checked });
  Logg_trackEvent("Start", { label: "activity.saveSimpleTask" });
  await Acti_changeStep(step.id, { checked }, visitId);
  await keepStepAnswer(step, { type: "boolean", value: checked }, visitId);
  Util_sleep(1000)
    .then(() => Acti_finishTask(step.id, visitId))
    .catch(err);
}
