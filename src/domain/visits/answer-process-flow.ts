import { IDB_taskReportRead } from "../../storage/legacy-db/repositories.ts";
import type { ProcessFlowAnswer } from "../../storage/rows/process-flow.ts";
import type { ActionType } from "../../storage/rows/workflow.ts";
import { openQuestions } from "./open-step/open-questions.ts";
import { Rpts_selectStore } from "./open-step/select-location.ts";
import { PF_showPosition, ReportState, Rpts_loadCaches } from "./report-state.ts";
import { Rpts_selectAnswer } from "./unit-report/select-answer.ts";
import { ActivityStore } from "./visit-store.ts";

/** Gives what a step itself says to the first question of its process flow, if there is one to answer. */
export async function answerProcessFlow(step: ActionType, answer: ProcessFlowAnswer): Promise<void> {
  if (step.options?.processFlow == null) return;
  await Rpts_loadCaches();
  await openQuestions(step, "location");
  const [first] = ReportState.processFlow.get()?.questions ?? [];
  const saved = (await IDB_taskReportRead(step.id))?.report;
  const isAnswered = saved?.type === "location-issue" && saved.processFlow[0]?.question === first?.id;
  await Rpts_selectStore(ActivityStore.get().selectedStore!.id, isAnswered ? saved : undefined);
  if (!first) return;
  PF_showPosition(0); // what the answer before has brought about is taken back
  await Rpts_selectAnswer(first.id, answer);
}
