/*
 * Rewinds units to a question that they were asked before. Units with equal earlier answers and
 * additions form a group; each group is reset and given those answers again, and the sections are
 * then worked out by following the same routes. Selection and report are set at the end, with no
 * await between them.
 */
import type { ProcessFlow, ProcessFlowStep } from "../../../../storage/rows/process-flow.ts";
import type { UnitInstance, UnitReport } from "../../../../storage/rows/unit-report.ts";
import type { ActionType } from "../../../../storage/rows/workflow.ts";
import { saveCollectedAnswers } from "../../forms/collected-answers.ts";
import { ReportState } from "../../report-state.ts";
import { withAddedAt } from "../added.ts";
import { PF_UnitsTarget } from "../answer-target.ts";
import { PF_nextStep } from "../process-flow/next-step.ts";
import { routesTaken } from "../process-flow/routes.ts";
import { PF_placeUnitsInSections, PF_replaceUnits } from "../process-flow/sections.ts";
import { askedAt } from "../process-flow/trail.ts";
import { Rpts_resetUnitInstance } from "../unit-instances.ts";
import { forgetElsewhere } from "./forget-elsewhere.ts";
import { replay, stepsStay } from "./replay.ts";

/** Units with the same answers up to a question, which got what they got besides them at the same places. */
type Group = { earlier: ProcessFlowStep[]; units: UnitInstance[] };

/**
 * Takes back what units were answered at that position and since. Gives them as they were asked there, or nothing when
 * another step was opened meanwhile.
 */
export async function takeBackUnits(
  units: readonly UnitInstance[],
  position: number,
): Promise<UnitInstance[] | undefined> {
  const step = ReportState.actionType.get()!;
  const flow = ReportState.processFlow.get()!;
  await saveCollectedAnswers();
  // Needs the trails as they are now, so it runs before the units are rebuilt.
  await forgetElsewhere(step.id, units, position);

  const groups: Group[] = [];
  for (const group of groupByAnswers(units, position)) {
    const replayed = await answerAgain(flow, step, group);
    // The whole group gets the trail of its first unit; what comes before the position is equal by
    // the grouping.
    const processFlow = askedAt(group.units[0]!.processFlow, position);
    groups.push({ ...group, units: replayed.map((unit) => ({ ...unit, processFlow })) });
  }

  const report = ReportState.report.get();
  // Another step may have been opened during the awaits; its units and report must not be
  // overwritten with these.
  if (!report || ReportState.actionType.get() !== step) return undefined;
  const asked = groups.flatMap((group) => group.units);
  // Each group is placed on the report that the group before it left, so that their moves add up.
  const { sections } = groups.reduce(
    (placed, group) => placeByAnswers(flow, placed, group),
    PF_placeUnitsInSections(report, asked),
  );
  ReportState.actionUnits.set(PF_replaceUnits(ReportState.actionUnits.get(), asked));
  ReportState.report.set({ ...report, sections, units: PF_replaceUnits(report.units, asked) });
  return asked;
}

/**
 * With position 1, units that began with yes, yes and no make two groups, whatever they answered
 * later.
 */
function groupByAnswers(units: readonly UnitInstance[], position: number): Group[] {
  const groups = new Map<string, Group>();
  for (const unit of units) {
    const earlier = unit.processFlow.slice(0, position);
    // Compared as text, because equal trails of two units are separate objects. Units without
    // additions match each other as well.
    const key = JSON.stringify([unit.added?.steps, unit.added?.photoSteps, earlier]);
    const group = groups.get(key);
    if (group) group.units.push(unit);
    else groups.set(key, { earlier, units: [unit] });
  }
  return [...groups.values()];
}

async function answerAgain(flow: ProcessFlow, step: ActionType, group: Group): Promise<UnitInstance[]> {
  // Counts the answers given so far: with two earlier answers, withAddedAt runs for 0, then for 1
  // and 2 after each replay.
  let units = group.units.map((unit) => withAddedAt(Rpts_resetUnitInstance(unit), 0));
  for (const [index, answered] of group.earlier.entries()) {
    // A new target for each answer, as the units change between two answers.
    const target = new PF_UnitsTarget(units, step, stepsStay);
    const replayed = await replay(flow, routesTaken(flow, [answered]), target);
    units = replayed.map((unit) => withAddedAt(unit, index + 1));
  }
  return units;
}

/**
 * PF_nextStep is asked just for the report here; a step that gives none leaves the placing as it
 * was.
 */
const placeByAnswers = (flow: ProcessFlow, report: UnitReport, { earlier, units }: Group): UnitReport =>
  routesTaken(flow, earlier).reduce(
    (placed, { question, answer }) => PF_nextStep(flow, placed, units, question, answer).report ?? placed,
    report,
  );
