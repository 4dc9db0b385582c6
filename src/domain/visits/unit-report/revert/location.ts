import { ReportState } from "../../report-state.ts";
import { Rpts_reportStatusDeleteForStep } from "../../report-statuses.ts";
import { PF_LocationTarget } from "../answer-target.ts";
import { removeAnswersAfter } from "../exhaustive-answers.ts";
import { routesTaken } from "../process-flow/routes.ts";
import { replay, stepsAsTheyAre } from "./replay.ts";

/** Undoes what was answered about the location from that position on; the answer there stays to be seen. */
export async function takeBackLocation(position: number): Promise<void> {
  const location = ReportState.location.get()!;
  const step = ReportState.actionType.get()!;
  const flow = ReportState.processFlow.get()!;
  const trail = location.processFlow;
  await Rpts_reportStatusDeleteForStep(step.id);
  await removeAnswersAfter(step.id, [{ trail, position }]);

  const unanswered = { ...location, processFlow: trail.slice(0, 1), reportedIssues: [], forms: [] };
  const target = new PF_LocationTarget(
    unanswered,
    step,
    stepsAsTheyAre(routesTaken(flow, trail.slice(position))),
  );
  const reverted = await replay(flow, routesTaken(flow, trail.slice(0, position)), target);
  if (ReportState.location.get() !== location) return; // another step was opened meanwhile
  ReportState.location.set({ ...reverted, processFlow: trail.slice(0, position + 1) });
  ReportState.isAnswered.clear();
}
