import type { UnitInstance } from "../../../../storage/rows/unit-report.ts";
import { ReportState } from "../../report-state.ts";
import { Unit_removeRoutedUnits } from "../../routed-units.ts";
import { routesTaken } from "../process-flow/routes.ts";
import { answeredSteps } from "../process-flow/trail.ts";

/**
 * Takes units back from the steps that this one handed them to, unless an answer that is left still says so. It may be
 * one about another copy of the unit in the report.
 */
export async function takeBackHandOvers(
  stepId: number,
  units: readonly UnitInstance[],
  left: readonly UnitInstance[],
): Promise<void> {
  const unitIds = new Set(units.map(({ unit }) => unit.id));
  const copies = left.filter(({ unit }) => unitIds.has(unit.id));
  const kept = new Set(copies.flatMap((copy) => handOversOf(copy).map((to) => nameOf(copy.unit.id, to))));
  await Unit_removeRoutedUnits(stepId, [...unitIds], (unitId, to) => !kept.has(nameOf(unitId, to)));
}

const nameOf = (unitId: number, destination: number) => `${unitId} ${destination}`;

function handOversOf({ processFlow }: UnitInstance): number[] {
  const flow = ReportState.processFlow.get();
  if (!flow) return [];
  return routesTaken(flow, answeredSteps(processFlow)).flatMap(({ route }) => route.move?.activity ?? []);
}
