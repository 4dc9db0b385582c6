import type { ProcessFlow } from "../../../storage/rows/process-flow.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { PF_currentTrail, ReportState } from "../report-state.ts";
import { PF_LocationTarget, PF_UnitsTarget } from "./answer-target.ts";
import { PF_applyAnswer } from "./apply-answer.ts";
import type { GivenAnswer } from "./process-flow/routes.ts";
import { Rpts_cacheFixes } from "./report-caches.ts";
import type { ReportLocation } from "./report-location.ts";
import { takeBackLocation } from "./revert/location.ts";
import { takeBackUnits } from "./revert/units.ts";

// Both answer the current question of the open report, in place of an answer that has had its effects already. They
// give what became of the units or of the location, or nothing when another report was opened meanwhile.

export async function applyToUnits(
  flow: ProcessFlow,
  question: number,
  answer: GivenAnswer,
): Promise<UnitInstance[] | undefined> {
  const step = ReportState.actionType.get()!;
  if (ReportState.isAnswered.get()) await takeBackUnits((trail) => trail.length - 1);
  const target = new PF_UnitsTarget(ReportState.actionUnits.get(), step);
  const units = await PF_applyAnswer(flow, Rpts_cacheFixes.get(), target, question, answer);
  return ReportState.report.get() && ReportState.actionType.get() === step ? units : undefined;
}

export async function applyToLocation(
  flow: ProcessFlow,
  question: number,
  answer: GivenAnswer,
): Promise<ReportLocation | undefined> {
  const step = ReportState.actionType.get()!;
  if (ReportState.isAnswered.get()) await takeBackLocation(PF_currentTrail().length - 1);
  const before = ReportState.location.get();
  if (!before) return undefined;
  const target = new PF_LocationTarget({ ...before }, step);
  const location = await PF_applyAnswer(flow, Rpts_cacheFixes.get(), target, question, answer);
  return ReportState.location.get() === before ? location : undefined;
}
