/*
 * Lets callers treat units that the device holds and those known only by id alike. `kind` tells
 * them apart, and the name and picture functions check it themselves.
 */
import { I18N_pick } from "../../i18n/inline-texts.ts";
import type { Unit } from "../../storage/rows/unit.ts";

export type KnownUnit = Unit;
/** A unit that this device does not hold. */
export type UnknownUnit = { kind: "UnknownUnit"; id: number };
export type UnitRef = KnownUnit | UnknownUnit;

export function Unit_isKnown(unit: UnitRef): unit is KnownUnit {
  return unit.kind === "KnownUnit";
}

export function Unit_toUnknown(id: number): UnknownUnit {
  return { kind: "UnknownUnit", id };
}

export function Unit_displayName({ language }: { language: string }, unit: UnitRef): string {
  return Unit_isKnown(unit) ? unit.name : I18N_pick(language, { enGB: "Unrecognised unit" });
}

/** The address of its picture. */
export function Unit_image(unit: UnitRef): string | undefined {
  // An empty image text becomes undefined too, so that a caller's `??` puts its own picture there.
  return Unit_isKnown(unit) ? unit.data?.image || undefined : undefined;
}
