import type { AsSent } from "./as-sent.ts";

export type LegacyUnit = { id: number } & AsSent;

export type UnitType = {
  id: number;
  name: string;
  parents: number[];
  /** `lookup` names the fields of a unit that hold a code to scan. */
  options?: { lookup?: { type?: string; target: string; keyName: string }[] } & AsSent;
} & AsSent;

export type UnitList = { id: number; units: ({ endDate?: any } & AsSent)[] } & AsSent;
