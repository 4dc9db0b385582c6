import type { Bus } from "../../base/bus.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { Util_taskQueue } from "../../base/util/async.ts";
import { fromHere, type GoOn } from "../../router/from-here.ts";
import { Rout_replaceWithHome } from "../../router/home.ts";
import { Rout_toActivityAddNote, Rout_toFlowActivity } from "../../router/routes/activity.ts";
import type { ActionType, Activity } from "../../storage/rows/workflow.ts";
import { Acti_startFormTask } from "./forms/start-form-task.ts";
import { beginProcessFlowStep } from "./open-step/process-flow-step.ts";
import { Acti_readyReportTask } from "./open-step/ready-report-task.ts";
import { beginSimpleStep, isTicked } from "./open-step/simple-step.ts";
import { beginUnitFormStep } from "./open-step/unit-form-step.ts";
import { Acti_sendReport } from "./send-report.ts";
import { Acti_beginStep } from "./steps.ts";
import { inTurn as inReportTurn } from "./unit-report/turns.ts";
import { Acti_followOpenVisit } from "./visit.ts";
import { ActivityStore, hasOpenVisit } from "./visit-store.ts";

/** Steps start one at a time: they share the state of the report pages, and a report includes the tick before it. */
const inTurn = Util_taskQueue();

/** Does a step of the open visit, or opens the page on which it is done. Tells whether that went well. */
export function Acti_startTask(activity: Activity, bus: Bus): Promise<boolean> {
  Logg_trackEvent("Start", { label: "activity.startTask" });
  const goOn = fromHere();
  return inTurn(async () => {
    await inReportTurn(() => {}); // the last taps on the page before are still about its report
    if (!(await Acti_followOpenVisit())) {
      if (!hasOpenVisit()) void Rout_replaceWithHome();
      return false;
    }
    const isLocked = ActivityStore.get().activity?.activities.find(({ id }) => id === activity.id)?.blocked;
    if (isLocked) return false; // since the tap, as when a step before it was left incomplete
    await Acti_beginStep(activity);
    const step = ActivityStore.get().actionTypes.find(({ id }) => id === activity.id);
    if (step?.type === "send") return Acti_sendReport(bus);
    if (step) await begin(step, activity, goOn);
    return true;
  });
}

async function begin(step: ActionType, activity: Activity, goOn: GoOn): Promise<void> {
  switch (step.type) {
    case "simple":
      return beginSimpleStep(step, !isTicked(activity));
    case "report":
      return Acti_readyReportTask(step, "ADVANCE", goOn);
    case "simple-unit":
      return Acti_readyReportTask(step, "SIMPLE", goOn);
    case "process-flow":
      return beginProcessFlowStep(step, goOn);
    case "unit-form":
      return beginUnitFormStep(step, goOn);
    case "form":
      return Acti_startFormTask(step, goOn);
    case "note":
      Logg_trackEvent("Start", { label: "activity.readyNote" });
      goOn(Rout_toActivityAddNote);
      return;
    case "flow":
      goOn(() => Rout_toFlowActivity(ActivityStore.get().visitId!, step.id, { sectionId: step.flow?.id }));
  }
}
