import { Flow_allElements } from "./all-elements.ts";
import { Flow_isUnitSelectElement } from "./element-kinds.ts";
import type { FlowSection } from "./model.ts";
import { unitTypeAncestors } from "./unit-type-ancestors.ts";

type InHierarchy = { id: number; parents: number[] };
export type CandidateUnit = InHierarchy & { type: number };

/** For each unit-select element the units that it offers, followed by the units above them. */
type FlowUnitIds = Record<string, number[]>;

export function Flow_flowUnitIds(units: CandidateUnit[], flow: FlowSection): FlowUnitIds {
  const byId = withKnownParents(units);
  const entries = Flow_allElements(flow)
    .filter(Flow_isUnitSelectElement)
    .map(({ id, unitTypes }) => {
      const candidates = units.filter((unit) => unitTypes.includes(unit.type)).map((unit) => unit.id);
      return [id, [...candidates, ...ancestorsOf(candidates, byId)]];
    });
  return Object.fromEntries(entries);
}

export function Flow_allFlowUnitIds(flowUnitIds: FlowUnitIds): number[] {
  return [...new Set(Object.values(flowUnitIds).flat())];
}

/** The unit types that the flow's unit-select elements name, and the types above them. */
export function Flow_flowUnitTypeIds(flow: FlowSection, unitTypes: InHierarchy[]): number[] {
  const byId = withKnownParents(unitTypes);
  const named = new Set(
    Flow_allElements(flow)
      .filter(Flow_isUnitSelectElement)
      .flatMap((element) => element.unitTypes),
  );
  const known = [...named].filter((id) => byId.has(id));
  return [...new Set([...named, ...ancestorsOf(known, byId)])];
}

function ancestorsOf(ids: number[], byId: Map<number, InHierarchy>): Set<number> {
  const found = new Set<number>();
  for (const id of ids) unitTypeAncestors(byId.get(id)!, byId, found);
  return found;
}

/** Leaves out parents that are not on the device: a deleted one must not keep anyone from starting a report. */
function withKnownParents(records: InHierarchy[]): Map<number, InHierarchy> {
  const byId = new Map(records.map((record) => [record.id, record]));
  const missing = new Set<number>();
  for (const record of records) {
    const unknown = record.parents.filter((parent) => !byId.has(parent));
    if (!unknown.length) continue;
    for (const parent of unknown) missing.add(parent);
    byId.set(record.id, { ...record, parents: record.parents.filter((parent) => byId.has(parent)) });
  }
  if (missing.size) console.warn("Left out parents that are not on the device:", [...missing]);
  return byId;
}
