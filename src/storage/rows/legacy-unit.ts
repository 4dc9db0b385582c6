import type { AsSent } from "./as-sent.ts";

export type LegacyUnit = { id: number } & AsSent;

export type UnitType = { id: number; name: string; parents: number[] } & AsSent;

export type UnitList = { id: number; units: ({ endDate?: any } & AsSent)[] } & AsSent;
