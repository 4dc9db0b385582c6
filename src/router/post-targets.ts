/*
 * Sorts a post's target into exactly one of three kinds by the ids present: a unit comes first,
 * then a location, and a procedure is what remains.
 */
import { Util_isNil } from "../base/util/functions.ts";

type Id = number;

export type UnitTarget = { unit: Id; location?: Id | null; workflow?: Id | null; procedure?: Id | null };
type LocationTarget = { unit?: null; location: Id; workflow?: Id | null; procedure?: Id | null };
type ProcedureTarget = { unit?: null; location?: null; workflow?: Id | null; procedure: Id };

/** What a post belongs to. */
export type PostTarget = UnitTarget | LocationTarget | ProcedureTarget;

export function Post_isUnitTarget(target: PostTarget): target is UnitTarget {
  return !Util_isNil(target.unit);
}

export function Post_isLocationTarget(target: PostTarget): target is LocationTarget {
  return Util_isNil(target.unit) && !Util_isNil(target.location);
}

export function Post_isProcedureTarget(target: PostTarget): target is ProcedureTarget {
  // The procedure id is not looked at: by the union, a target with neither unit nor location must
  // have one.
  return Util_isNil(target.unit) && Util_isNil(target.location);
}
