import { fromHere } from "../../../../router/from-here.ts";
import { ReportState } from "../../report-state.ts";
import { Acti_finishTask } from "../../steps.ts";
import { ActivityStore } from "../../visit-store.ts";
import { Rpts_mergeExhaustiveAnswers, type VisitAnswers } from "../exhaustive-answers.ts";
import { Rpts_leaveReport, Rpts_saveReport } from "../save-report.ts";

// People leave a step only after its report is written: when that fails, they stay on its page.

export async function leaveStep(): Promise<void> {
  const goOn = fromHere();
  await Rpts_saveReport();
  goOn(Rpts_leaveReport);
}

/** `answers` gives what the office reads of the report as it is then. */
export async function finishStep(answers: () => VisitAnswers = () => ({})): Promise<void> {
  const step = ReportState.actionType.get();
  const visitId = ActivityStore.get().visitId;
  if (!step) return;
  const goOn = fromHere();
  await Rpts_saveReport();
  await Rpts_mergeExhaustiveAnswers(answers());
  await Acti_finishTask(step.id, visitId);
  goOn(Rpts_leaveReport);
}
