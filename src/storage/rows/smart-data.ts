import type { AsSent, RecordMeta } from "./as-sent.ts";

export type SmartDataSpec = AsSent[];

export type SmartDataItem = {
  id: number | string;
  type: string;
  key: string;
  value?: any;
  source: string;
  date?: any;
  meta?: RecordMeta & { targets?: SmartDataSpec[] };
} & AsSent;

export type SmartDataReference = { reference: string; ids: (number | string)[] };

export type SmartDataOrdering = { source: string; rank: number };
