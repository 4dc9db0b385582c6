import { Plat_vibrate } from "../../../base/device/vibration.ts";
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { err } from "../../../base/log/crash-report.ts";
import { fromHere, type GoOn } from "../../../router/from-here.ts";
import { Rout_replaceReportSelectProduct } from "../../../router/routes/report.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { PF_currentTrail, PF_showPosition, ReportState, Rpts_emitChange } from "../report-state.ts";
import { Acti_finishTask } from "../steps.ts";
import { ActivityStore } from "../visit-store.ts";
import { applyToLocation, applyToUnits, isToBeAnswered } from "./apply-to-report.ts";
import { PF_nextStep } from "./process-flow/next-step.ts";
import { type GivenAnswer, nextOf } from "./process-flow/routes.ts";
import { PF_replaceUnits } from "./process-flow/sections.ts";
import { PF_appendQuestion, PF_passForm, PF_setDraft } from "./process-flow/trail.ts";
import type { ReportLocation } from "./report-location.ts";
import { Rpts_leaveReport, saveResult } from "./save-report.ts";
import { inTurn } from "./turns.ts";

/**
 * Answers the current question, and tells whether the answer counts. It does not when another one has led on by the
 * time that it is its turn: then it was a second tap. An answer that no route matches fails, and leaves no trace.
 */
export function Rpts_selectAnswer(question: number, answer: GivenAnswer): Promise<boolean> {
  Plat_vibrate(50);
  const goOn = fromHere();
  return whileAsked(question, () =>
    ReportState.processFlowType.get() === "units"
      ? answerForUnits(question, answer, goOn)
      : answerForLocation(question, answer, goOn),
  );
}

/** Keeps the answer to the current question without moving on. */
export function Rpts_saveWithoutContinue(question: number, answer: GivenAnswer): Promise<boolean> {
  Logg_trackEvent("Start", { label: "report.saveWithoutContinue" });
  Plat_vibrate(50);
  return whileAsked(question, () => keepAnswer(question, answer));
}

/** Keeps what somebody is still writing with the current question. Nothing comes of it before it is submitted. */
export async function Rpts_keepDraft(question: number, draft: string): Promise<void> {
  if (!isAsked(question)) return;
  const askedAbout = noteAsked();
  await inTurn(async () => {
    const asked = askedAbout();
    if (!asked) return;
    await changeAsked(asked.units, (subject) => ({
      ...subject,
      processFlow: PF_setDraft(subject.processFlow, asked.position, draft),
    }));
  });
}

type Subject = Pick<UnitInstance, "processFlow" | "reportedIssues">;

/** Changes what is kept of those units, or of the location, without another answer. */
export async function changeAsked(
  units: readonly UnitInstance[],
  change: <One extends Subject>(subject: One) => One,
): Promise<void> {
  const location = ReportState.location.get();
  if (ReportState.processFlowType.get() === "units") showUnits(units.map((unit) => change(unit)));
  else if (location) ReportState.location.set(change(location));
  Rpts_emitChange();
  await saveResult();
}

/**
 * Keeps an answer without moving on, for work that has its turn already. `asked` are the units of the question: others
 * may be selected by now.
 */
export async function keepAnswer(
  question: number,
  answer: GivenAnswer,
  asked: readonly UnitInstance[] = ReportState.actionUnits.get(),
  position = PF_currentTrail().length - 1,
): Promise<void> {
  const flow = ReportState.processFlow.get()!;
  if (ReportState.processFlowType.get() === "units") {
    const { sections } = ReportState.report.get()!;
    const isOpen = isToBeAnswered(flow, question, answer, asked, position);
    const units = await applyToUnits(flow, question, answer, asked, position);
    if (!units) return;
    showUnits(units, isOpen ? undefined : sections); // finished ones stay finished
  } else {
    const location = await applyToLocation(flow, question, answer, position);
    if (!location) return;
    ReportState.location.set(location);
  }
  Rpts_emitChange();
  await saveResult();
}

async function whileAsked(question: number, answer: () => Promise<void>): Promise<boolean> {
  const asked = currentStep();
  return inTurn(async () => {
    if (!isAsked(question) || currentStep() !== asked) return false;
    await answer();
    return true;
  });
}

export function isAsked(question: number): boolean {
  const isAboutNothing =
    ReportState.processFlowType.get() === "units" && !ReportState.actionUnits.get().length;
  return !isAboutNothing && PF_currentTrail().at(-1)?.question === question;
}

/** The units of a question, and its position in their trails. */
export type Asked = { units: UnitInstance[]; position: number };

/**
 * For what is kept of the question on show when it has its turn: by then people may have selected other units. Gives
 * those of the question as they are then, or nothing once another report is open.
 */
export function noteAsked(): () => Asked | undefined {
  const visitId = ActivityStore.get().visitId;
  const step = ReportState.actionType.get();
  const units = ReportState.actionUnits.get();
  const position = PF_currentTrail().length - 1;
  return () => {
    if (ActivityStore.get().visitId !== visitId || ReportState.actionType.get() !== step) return undefined;
    return { units: PF_replaceUnits(units, ReportState.report.get()?.units ?? []), position };
  };
}

/** Names the step that the page shows, and the units that it is about. */
function currentStep(): string {
  const units = ReportState.actionUnits.get().map(({ instanceId }) => instanceId);
  return [ReportState.actionType.get()?.id, PF_currentTrail().length, ...units].join();
}

async function answerForUnits(question: number, answer: GivenAnswer, goOn: GoOn): Promise<void> {
  Logg_trackEvent("Start", { label: "report.selectAnswerUnit" });
  const flow = ReportState.processFlow.get()!;
  nextOf(flow, question, answer); // fails before anything is changed
  const position = PF_currentTrail().length;
  const units = await applyToUnits(flow, question, answer);
  if (!units) return;
  // Only units for which this was the last question move on: those that had the answer already may have come further.
  const last = units
    .filter(({ processFlow }) => processFlow.length === position)
    .map((unit) => ({ ...unit, processFlow: PF_passForm(unit.processFlow) }));
  const next = last.length > 0 && PF_nextStep(flow, ReportState.report.get()!, last, question, answer);
  if (!next || next.type === "question") {
    showUnits(next ? next.actionUnits : []);
    PF_showPosition(position);
  } else {
    ReportState.actionUnits.clear();
    ReportState.position.clear();
    ReportState.report.set(next.report);
    // The questions are over: nobody comes back to them without a new start.
    goOn(Rout_replaceReportSelectProduct);
  }
  Rpts_emitChange();
  await saveResult().catch(err); // the next answer saves it, too
}

function showUnits(units: readonly UnitInstance[], sections = ReportState.report.get()!.sections): void {
  const report = ReportState.report.get()!;
  ReportState.actionUnits.set(PF_replaceUnits(ReportState.actionUnits.get(), units));
  ReportState.report.set({ ...report, sections, units: PF_replaceUnits(report.units, units) });
}

async function answerForLocation(question: number, answer: GivenAnswer, goOn: GoOn): Promise<void> {
  Logg_trackEvent("Start", { label: "report.selectAnswerLocation" });
  const visitId = ActivityStore.get().visitId;
  const step = ReportState.actionType.get()!;
  const flow = ReportState.processFlow.get()!;
  const position = PF_currentTrail().length;
  const next = nextOf(flow, question, answer);
  const location = await applyToLocation(flow, question, answer);
  if (!location) return;

  switch (next.type) {
    case "question": {
      const { processFlow } = location;
      const isLast = processFlow.length === position;
      const saved = saveLocation(
        isLast ? { ...location, processFlow: PF_appendQuestion(next, processFlow) } : location,
      );
      PF_showPosition(position);
      Rpts_emitChange();
      return saved;
    }
    case "end-of-process":
      await saveLocation({ ...location, processFlow: PF_passForm(location.processFlow) });
      await Acti_finishTask(step.id, visitId);
      goOn(Rpts_leaveReport);
      return;
    case "new-section":
      ReportState.location.set(location); // it has no sections: the question stays, with its answer
  }
}

/** When it cannot be written, the question shows again, with the answer: the same one leads on from there. */
async function saveLocation(location: ReportLocation): Promise<void> {
  const asked = PF_currentTrail().length - 1;
  ReportState.location.set(location);
  try {
    await saveResult();
  } catch (error) {
    if (ReportState.location.get() === location) PF_showPosition(asked);
    Rpts_emitChange();
    throw error;
  }
}
