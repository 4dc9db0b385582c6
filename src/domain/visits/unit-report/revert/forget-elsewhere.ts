/*
 * Undoes what unit answers from a position on caused outside the report: hand-overs to other
 * steps, changed activities, report statuses and separately kept answers. The units must come with
 * their uncut trails, because the routes to undo are worked out from them.
 */
import type { UnitInstance } from "../../../../storage/rows/unit-report.ts";
import { ReportState } from "../../report-state.ts";
import { Rpts_reportStatusRemoveUnits } from "../../report-statuses.ts";
import { Acti_withdrawChanges } from "../../steps.ts";
import { removeAnswersAfter } from "../exhaustive-answers.ts";
import { routesTaken } from "../process-flow/routes.ts";
import { PF_replaceUnits } from "../process-flow/sections.ts";
import { answeredSteps } from "../process-flow/trail.ts";
import { takeBackHandOvers } from "./hand-overs.ts";

/** Takes back what the answers about units, from that position on, did outside of their report. */
export async function forgetElsewhere(
  stepId: number,
  units: readonly UnitInstance[],
  position: number,
): Promise<void> {
  const flow = ReportState.processFlow.get();
  // With position 1 and three answered steps, this collects the routes of the second and the
  // third. Without a flow there are none.
  const takenBack = units.flatMap(({ processFlow }) =>
    flow ? routesTaken(flow, answeredSteps(processFlow).slice(position)) : [],
  );
  if (takenBack.some(({ route }) => route.move)) {
    // The trails as they will be after the cut, put among the other units of the report, so that a
    // hand-over which a remaining answer still asks for is kept.
    const left = units.map((unit) => ({ ...unit, processFlow: unit.processFlow.slice(0, position) }));
    await takeBackHandOvers(stepId, units, PF_replaceUnits(ReportState.report.get()?.units ?? [], left));
  }
  await Acti_withdrawChanges(
    units,
    { step: stepId, position },
    takenBack.flatMap(({ route }) => route.activity ?? []),
  );
  await Rpts_reportStatusRemoveUnits(
    stepId,
    units.map(({ instanceId }) => instanceId),
  );
  await removeAnswersAfter(
    stepId,
    units.map(({ instanceId, processFlow }) => ({ trail: processFlow, position, instance: instanceId })),
  );
}
