import type { ProcessFlow, ProcessFlowStep } from "../../../../storage/rows/process-flow.ts";
import type { UnitInstance, UnitReport } from "../../../../storage/rows/unit-report.ts";
import { ReportState } from "../../report-state.ts";
import { Rpts_reportStatusRemoveUnits } from "../../report-statuses.ts";
import { PF_UnitsTarget } from "../answer-target.ts";
import { removeAnswersAfter } from "../exhaustive-answers.ts";
import { PF_nextStep } from "../process-flow/next-step.ts";
import { routesTaken, type TakenRoute } from "../process-flow/routes.ts";
import { PF_placeUnitsInSections, PF_replaceUnits } from "../process-flow/sections.ts";
import { Rpts_resetUnitInstance, withAdded } from "../unit-instances.ts";
import { takeBackHandOvers, unitsAsAnswered } from "./hand-overs.ts";
import { replay, stepsAsTheyAre } from "./replay.ts";

type Find = (trail: readonly ProcessFlowStep[]) => number;

/**
 * Units whose answers are the same up to the question that they go back to, and which got something besides them at
 * the same position, if they did.
 */
type Group = {
  trail: ProcessFlowStep[];
  earlier: TakenRoute[];
  addedAt: number;
  units: UnitInstance[];
};

/** Undoes what the selected units were answered from a position on; the answer there stays to be seen. */
export async function takeBackUnits(find: Find): Promise<void> {
  const step = ReportState.actionType.get()!;
  const flow = ReportState.processFlow.get()!;
  const selected = ReportState.actionUnits.get();
  const withAnswersLeft = (unit: UnitInstance): UnitInstance => {
    const position = find(unit.processFlow);
    return position < 0 ? unit : { ...unit, processFlow: unit.processFlow.slice(0, position) };
  };
  const all = PF_replaceUnits(unitsAsAnswered(), selected.map(withAnswersLeft));
  const groups: Group[] = [];
  for (const group of groupByAnswers(flow, selected, find)) {
    const { trail, addedAt, units } = group;
    const takenBack = units.flatMap(({ processFlow }) =>
      routesTaken(flow, processFlow.slice(trail.length - 1)),
    );
    await forgetElsewhere(step.id, group, takenBack, all);
    const targetOf = (subjects: UnitInstance[]) =>
      new PF_UnitsTarget(subjects, step, stepsAsTheyAre(takenBack));
    const answersOf = (from: number, to: number) => routesTaken(flow, trail.slice(from, to));
    const before = targetOf(units.map(Rpts_resetUnitInstance));
    const added = (await replay(flow, answersOf(0, addedAt), before)).map(withAdded);
    const replayed = await replay(flow, answersOf(addedAt, -1), targetOf(added));
    const reverted = replayed.map((unit) => ({
      ...unit,
      processFlow: trail,
      added: unit.added && { ...unit.added, steps: addedAt + 1 },
    }));
    groups.push({ ...group, units: reverted });
  }

  const report = ReportState.report.get();
  if (!report || ReportState.actionType.get() !== step) return; // another step was opened meanwhile
  const reverted = groups.flatMap(({ units }) => units);
  const { sections } = groups.reduce(
    (placed, group) => placeByAnswers(flow, placed, group),
    PF_placeUnitsInSections(report, reverted),
  );
  ReportState.actionUnits.set(PF_replaceUnits(ReportState.actionUnits.get(), reverted));
  ReportState.report.set({ ...report, sections, units: PF_replaceUnits(report.units, reverted) });
  ReportState.isAnswered.clear();
}

function groupByAnswers(flow: ProcessFlow, units: readonly UnitInstance[], find: Find): Group[] {
  const groups = new Map<string, Group>();
  for (const unit of units) {
    const trail = unit.processFlow.slice(0, find(unit.processFlow) + 1);
    if (trail.length === 0) continue;
    const addedAt = Math.min(unit.added?.steps ?? trail.length, trail.length) - 1;
    const key = JSON.stringify([addedAt, trail]);
    const group = groups.get(key);
    if (group) group.units.push(unit);
    else {
      const earlier = routesTaken(flow, trail.slice(0, -1));
      groups.set(key, { trail, earlier, addedAt, units: [unit] });
    }
  }
  return [...groups.values()];
}

/** What the answers did outside of the report. What a unit was answered in a step that it stays in is not touched. */
async function forgetElsewhere(
  stepId: number,
  { trail, units }: Group,
  takenBack: readonly TakenRoute[],
  all: readonly UnitInstance[],
): Promise<void> {
  const destinations = takenBack.flatMap(({ route }) => route.move?.activity ?? []);
  if (destinations.length > 0) await takeBackHandOvers(stepId, units, { destinations, all });
  await Rpts_reportStatusRemoveUnits(
    stepId,
    units.map(({ instanceId }) => instanceId),
  );
  await removeAnswersAfter(
    stepId,
    units.map(({ instanceId, processFlow }) => ({
      trail: processFlow,
      position: trail.length - 1,
      instance: instanceId,
    })),
  );
}

const placeByAnswers = (flow: ProcessFlow, report: UnitReport, { earlier, units }: Group): UnitReport =>
  earlier.reduce(
    (placed, { question, answer }) => PF_nextStep(flow, placed, units, question, answer).report ?? placed,
    report,
  );
