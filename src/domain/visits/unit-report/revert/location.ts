/*
 * Rewinds a location report to an earlier question. What the later answers did outside the report
 * is undone first; then the answers before that position are replayed on a blank location, so that
 * its issues and forms are just what those answers produce. The new location is set once, at the
 * end.
 */
import { saveCollectedAnswers } from "../../forms/collected-answers.ts";
import { ReportState } from "../../report-state.ts";
import { Rpts_reportStatusDeleteForStep } from "../../report-statuses.ts";
import { Acti_withdrawChanges } from "../../steps.ts";
import { PF_LocationTarget } from "../answer-target.ts";
import { removeAnswersAfter } from "../exhaustive-answers.ts";
import { routesTaken } from "../process-flow/routes.ts";
import { answeredSteps, askedAt } from "../process-flow/trail.ts";
import type { ReportLocation } from "../report-location.ts";
import { replay, stepsStay } from "./replay.ts";

/**
 * Takes back what was answered about the location at that position and since. Gives the location as it was asked
 * there, or nothing when another report was opened meanwhile.
 */
export async function takeBackLocation(position: number): Promise<ReportLocation | undefined> {
  const location = ReportState.location.get()!;
  const step = ReportState.actionType.get()!;
  const flow = ReportState.processFlow.get()!;
  const trail = location.processFlow;
  await saveCollectedAnswers();
  await Rpts_reportStatusDeleteForStep(step.id);
  await removeAnswersAfter(step.id, [{ trail, position }]);
  const takenBack = routesTaken(flow, answeredSteps(trail).slice(position));
  await Acti_withdrawChanges(
    location,
    { step: step.id, position },
    takenBack.flatMap(({ route }) => route.activity ?? []),
  );

  // Starts without issues and forms, as replaying adds them again. For position 2, the answers at
  // 0 and 1 are replayed.
  const unanswered = { ...location, processFlow: trail.slice(0, 1), reportedIssues: [], forms: [] };
  const target = new PF_LocationTarget(unanswered, step, stepsStay);
  const replayed = await replay(flow, routesTaken(flow, trail.slice(0, position)), target);
  // Compares the object itself: if anything else was set during the awaits, that stays and this
  // result is dropped.
  if (ReportState.location.get() !== location) return undefined;
  const asked = { ...replayed, processFlow: askedAt(trail, position) };
  ReportState.location.set(asked);
  return asked;
}
