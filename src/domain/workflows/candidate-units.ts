/*
 * Collects the unit types that the flows ask for and returns the active units of those types. It
 * returns early when there are no flows or no types, which spares reading the units.
 */
import { Util_unique } from "../../base/util/collections.ts";
import { type CandidateUnit, Flow_flowUnitTypeIds } from "../../engine/candidate-units.ts";
import type { FlowSection } from "../../engine/model.ts";
import { IDB_unitTypesReadAll } from "../../storage/legacy-db/repositories.ts";
import { fetchActiveUnits } from "./active-units.ts";

/** The units that the flows' questions offer, and those above them: one type after the other. */
export async function fetchCandidateUnits(flows: readonly FlowSection[]): Promise<CandidateUnit[]> {
  if (flows.length === 0) return [];
  const unitTypes = await IDB_unitTypesReadAll();
  const wanted = Util_unique(flows.flatMap((flow) => Flow_flowUnitTypeIds(flow, unitTypes)));
  if (wanted.length === 0) return [];
  const units = await fetchActiveUnits();
  // Types 5 and 2 give all units of type 5 by id, then those of type 2. As the types are unique,
  // no unit comes twice.
  return wanted.flatMap((wantedType) => units.filter(({ type }) => type === wantedType));
}
