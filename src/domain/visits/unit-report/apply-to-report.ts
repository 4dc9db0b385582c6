import { isDeepEqual } from "../../../engine/deep-equal.ts";
import type { ProcessFlow, ProcessFlowStep } from "../../../storage/rows/process-flow.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { saveCollectedAnswers } from "../forms/collected-answers.ts";
import { PF_currentTrail, ReportState } from "../report-state.ts";
import { Acti_reopenStep } from "../steps.ts";
import { withAddedAfter } from "./added.ts";
import { PF_LocationTarget, PF_UnitsTarget } from "./answer-target.ts";
import { PF_applyAnswer } from "./apply-answer.ts";
import { copyFormAnswers } from "./exhaustive-answers.ts";
import { type GivenAnswer, nextOf, nextQuestion } from "./process-flow/routes.ts";
import { PF_replaceUnits } from "./process-flow/sections.ts";
import { isAnsweredAt } from "./process-flow/trail.ts";
import { isFormOpenAgain, PF_refillForm } from "./refill-form.ts";
import { Rpts_cacheFixes } from "./report-caches.ts";
import type { ReportLocation } from "./report-location.ts";
import { takeBackLocation } from "./revert/location.ts";
import { forgetReplacedPhotos } from "./revert/replaced-photos.ts";
import { takeBackUnits } from "./revert/units.ts";

type Answered = Pick<UnitInstance, "processFlow" | "forms">;

// Both answer the current question of the open report. Another answer takes the place of the one that was there and of
// all since; the same answer changes nothing. They give what became of the selected units or of the location, or
// nothing when another report was opened meanwhile.

export async function applyToUnits(
  flow: ProcessFlow,
  question: number,
  answer: GivenAnswer,
  asked: readonly UnitInstance[] = ReportState.actionUnits.get(),
  position = PF_currentTrail().length - 1,
): Promise<UnitInstance[] | undefined> {
  const step = ReportState.actionType.get()!;
  const isOver = isFinished();
  const isSame = isGiven(flow, position, answer, asked[0]?.processFlow);
  const isOther = (unit: UnitInstance) => !isSame(unit, isOver(unit));
  if (!asked.some(isOther)) return [...asked];
  await openAgain(flow, question, answer, asked, position);
  if (answer?.type === "form") await tellOfForm(asked, isOther, position);
  const refilled = asked.map((unit) => (isOther(unit) ? PF_refillForm(flow, unit, position, answer) : unit));
  const changed = refilled.filter(isOther);
  const isStillOpen = () => !!ReportState.report.get() && ReportState.actionType.get() === step;
  if (changed.length === 0) return isStillOpen() ? refilled : undefined;

  const [before, open] = [true, false].map((wasAnswered) =>
    changed.filter((unit) => (isAnsweredAt(unit.processFlow, position) || isOver(unit)) === wasAnswered),
  );
  const takenBack = before!.length > 0 ? await takeBackUnits(before!, position) : [];
  if (!takenBack) return undefined;
  const target = new PF_UnitsTarget([...open!, ...takenBack], step);
  const answered = await PF_applyAnswer(flow, Rpts_cacheFixes.get(), target, question, answer);
  const units = answered.map((unit) => withAddedAfter(unit, position));
  await forgetReplacedPhotos(step.id, before!, units);
  return isStillOpen() ? PF_replaceUnits(refilled, units) : undefined;
}

/** The form on show is that of the first unit. Its page tells the office only what is filled in there, and not before. */
async function tellOfForm(
  [shown, ...others]: readonly UnitInstance[],
  isGetting: (unit: UnitInstance) => boolean,
  position: number,
): Promise<void> {
  const getting = others.filter(isGetting);
  if (!shown || getting.length === 0) return;
  await saveCollectedAnswers();
  await copyFormAnswers(ReportState.actionType.get()!.id, shown, getting, position);
}

export async function applyToLocation(
  flow: ProcessFlow,
  question: number,
  answer: GivenAnswer,
  position = PF_currentTrail().length - 1,
): Promise<ReportLocation | undefined> {
  const step = ReportState.actionType.get()!;
  const before = ReportState.location.get();
  if (!before || isGiven(flow, position, answer, before.processFlow)(before)) return before;
  await openAgain(flow, question, answer, [before], position);
  const refilled = PF_refillForm(flow, before, position, answer);
  if (refilled !== before) return ReportState.location.get() === before ? refilled : undefined;
  const asked = isAnsweredAt(before.processFlow, position) ? await takeBackLocation(position) : before;
  if (!asked) return undefined;
  const target = new PF_LocationTarget({ ...asked }, step);
  const location = await PF_applyAnswer(flow, Rpts_cacheFixes.get(), target, question, answer);
  return ReportState.location.get() === asked ? location : undefined;
}

/**
 * Whether a unit or the location has that answer there. One that has led elsewhere than it does now counts as another.
 * When nobody has changed the form on show, which is that of the first unit, each unit keeps the one that was submitted
 * about it.
 */
function isGiven(
  flow: ProcessFlow,
  position: number,
  answer: GivenAnswer,
  shown: readonly ProcessFlowStep[] = [],
) {
  const isShownForm = answer?.type === "form" && isDeepEqual(answer, shown[position]?.answer);
  return ({ processFlow: trail, forms }: Answered, isOver = true): boolean => {
    const [given, next] = trail.slice(position);
    const isSubmitted = !!next || !!given?.isPassed || isOver;
    const keepsOwn = isShownForm && isSubmitted && given?.answer?.type === "form";
    const isSame = keepsOwn || isDeepEqual(given?.answer, answer ?? null);
    if (!given || !isSame || !isAnsweredAt(trail, position)) return false;
    const leadsTo = nextOf(flow, given.question, answer);
    if (next) return next.question === nextQuestion(leadsTo);
    // Older versions kept the answer of a question that somebody had gone back to, but not what it had brought about.
    if (given.answer?.type === "form") return forms.some((one) => isDeepEqual(one, given.answer?.value));
    return nextQuestion(leadsTo) === undefined && (isOver || leadsTo.type !== "end-of-process");
  };
}

/** Whether something is to be answered after that answer, be it in the same form. */
export const isToBeAnswered = (
  flow: ProcessFlow,
  question: number,
  answer: GivenAnswer,
  asked: readonly Answered[],
  position: number,
): boolean =>
  nextQuestion(nextOf(flow, question, answer)) !== undefined || isFormOpenAgain(asked, position, answer);

/** Opens the step again before the answer is stored: if the app ends in between, it must not count as done. */
async function openAgain(...given: Parameters<typeof isToBeAnswered>): Promise<void> {
  if (isToBeAnswered(...given)) await Acti_reopenStep(ReportState.actionType.get()!.id);
}

function isFinished(): (unit: UnitInstance) => boolean {
  const finished = (ReportState.report.get()?.sections ?? []).filter(({ type }) => type === "finished");
  const ids = new Set(finished.flatMap(({ sectionProducts }) => sectionProducts));
  return ({ instanceId }) => ids.has(instanceId);
}
