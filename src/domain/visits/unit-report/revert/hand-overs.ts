import type { UnitInstance } from "../../../../storage/rows/unit-report.ts";
import { ReportState } from "../../report-state.ts";
import { Unit_removeRoutedUnits } from "../../routed-units.ts";
import { routesTaken } from "../process-flow/routes.ts";

/**
 * Takes units back from every step that this one handed them to, or only from the named ones. A unit can be in the
 * report several times: where another copy was handed over, too, it stays.
 */
export async function takeBackHandOvers(
  stepId: number,
  units: readonly UnitInstance[],
  {
    destinations,
    all = unitsAsAnswered(),
  }: { destinations?: readonly number[]; all?: readonly UnitInstance[] } = {},
): Promise<void> {
  const taken = new Set(units.map(({ instanceId }) => instanceId));
  const unitIds = new Set(units.map(({ unit }) => unit.id));
  const copies = all.filter(({ unit, instanceId }) => unitIds.has(unit.id) && !taken.has(instanceId));
  const kept = new Set(copies.flatMap((copy) => handOversOf(copy).map((to) => nameOf(copy.unit.id, to))));
  await Unit_removeRoutedUnits(
    stepId,
    [...unitIds],
    (unitId, to) => (destinations?.includes(to) ?? true) && !kept.has(nameOf(unitId, to)),
  );
}

/** The units with the answers that hold. One that went back to a question still shows its answer there. */
export function unitsAsAnswered(): UnitInstance[] {
  const { units = [], sections = [] } = ReportState.report.get() ?? {};
  const finished = new Set(sections.flatMap((one) => (one.type === "finished" ? one.sectionProducts : [])));
  const isTurned = ReportState.actionType.get()?.type === "simple-unit";
  return units.map((unit) =>
    isTurned || finished.has(unit.instanceId)
      ? unit
      : { ...unit, processFlow: unit.processFlow.slice(0, -1) },
  );
}

const nameOf = (unitId: number, destination: number) => `${unitId} ${destination}`;

function handOversOf({ processFlow }: UnitInstance): number[] {
  const flow = ReportState.processFlow.get();
  return flow ? routesTaken(flow, processFlow).flatMap(({ route }) => route.move?.activity ?? []) : [];
}
