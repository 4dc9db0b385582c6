import { ActivityStore } from "../activities/activity-store.ts";
import { Acti_finishTask } from "../activities/steps.ts";
import { Plat_vibrate } from "../base/device/vibration.ts";
import { Logg_trackEvent } from "../base/log/analytics.ts";
import { err } from "../base/log/crash-report.ts";
import { Rout_toReportSelectProduct } from "../router/routes/report.ts";
import { PF_LocationTarget, PF_UnitsTarget } from "./answer-target.ts";
import { PF_applyAnswer } from "./apply-answer.ts";
import { PF_nextStep } from "./process-flow/next-step.ts";
import { type GivenAnswer, nextOf } from "./process-flow/routes.ts";
import { PF_replaceUnits } from "./process-flow/sections.ts";
import { PF_appendQuestion } from "./process-flow/trail.ts";
import { Rpts_cacheFixes } from "./report-caches.ts";
import type { ReportLocation } from "./report-location.ts";
import { PF_currentTrail, ReportState, Rpts_emitChange } from "./report-state.ts";
import { takeBackLocation } from "./revert/location.ts";
import { takeBackUnits } from "./revert/units.ts";
import { Rpts_leaveReport, saveResult } from "./save-report.ts";
import { inTurn } from "./turns.ts";

/**
 * Answers the current question. When another answer has led on by the time that it is this one's turn, it does not
 * count: it was a second tap. An answer that no route matches fails, and leaves no trace.
 */
export function Rpts_selectAnswer(question: number, answer: GivenAnswer): Promise<void> {
  Plat_vibrate(50);
  const asked = currentStep();
  return inTurn(async () => {
    if (currentStep() !== asked || PF_currentTrail().at(-1)?.question !== question) return;
    if (ReportState.processFlowType.get() === "units") await answerForUnits(question, answer);
    else await answerForLocation(question, answer);
  });
}

/** Names the step that the page shows, and the units that it is about. */
function currentStep(): string {
  const units = ReportState.actionUnits.get().map(({ instanceId }) => instanceId);
  return [ReportState.actionType.get()?.id, PF_currentTrail().length, ...units].join();
}

async function answerForUnits(question: number, answer: GivenAnswer): Promise<void> {
  Logg_trackEvent("Start", { label: "report.selectAnswerUnit" });
  const selected = ReportState.actionUnits.get();
  if (selected.length === 0) return; // the page is about to close
  const step = ReportState.actionType.get()!;
  const flow = ReportState.processFlow.get()!;
  nextOf(flow, question, answer); // fails before anything is changed
  if (ReportState.isAnswered.get()) await takeBackUnits((trail) => trail.length - 1);
  const target = new PF_UnitsTarget(ReportState.actionUnits.get(), step);
  const units = await PF_applyAnswer(flow, Rpts_cacheFixes.get(), target, question, answer);

  const report = ReportState.report.get();
  if (!report || ReportState.actionType.get() !== step) return; // another step was opened meanwhile
  const next = PF_nextStep(flow, report, units, question, answer);
  if (next.type === "question") {
    ReportState.actionUnits.set(PF_replaceUnits(ReportState.actionUnits.get(), next.actionUnits));
    ReportState.report.set({ ...report, units: PF_replaceUnits(report.units, next.actionUnits) });
  } else {
    ReportState.actionUnits.clear();
    ReportState.report.set(next.report);
    Rout_toReportSelectProduct();
  }
  Rpts_emitChange();
  await saveResult().catch(err); // the next answer saves it, too
}

async function answerForLocation(question: number, answer: GivenAnswer): Promise<void> {
  Logg_trackEvent("Start", { label: "report.selectAnswerLocation" });
  const visitId = ActivityStore.getVisitId();
  const step = ReportState.actionType.get()!;
  const flow = ReportState.processFlow.get()!;
  const next = nextOf(flow, question, answer);
  if (ReportState.isAnswered.get()) await takeBackLocation(PF_currentTrail().length - 1);
  const before = ReportState.location.get()!;
  const target = new PF_LocationTarget({ ...before }, step);
  const location = await PF_applyAnswer(flow, Rpts_cacheFixes.get(), target, question, answer);
  if (ReportState.location.get() !== before) return;

  switch (next.type) {
    case "question": {
      const trail = PF_appendQuestion(next, location.processFlow);
      const saved = saveLocation({ ...location, processFlow: trail }, before);
      Rpts_emitChange();
      return saved;
    }
    case "end-of-process":
      await saveLocation(location, before);
      Acti_finishTask(step.id, visitId).catch(err);
      Rpts_leaveReport();
      return;
    case "new-section":
      // A location has no sections: the question stays, with its answer.
      ReportState.location.set(location);
      ReportState.isAnswered.set(true);
  }
}

/** What cannot be written has not been answered. */
async function saveLocation(location: ReportLocation, before: ReportLocation): Promise<void> {
  ReportState.location.set(location);
  try {
    await saveResult();
  } catch (error) {
    if (ReportState.location.get() === location) ReportState.location.set(before);
    Rpts_emitChange();
    throw error;
  }
}
