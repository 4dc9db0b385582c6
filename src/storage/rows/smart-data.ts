import type { AsSent, RecordMeta } from "./as-sent.ts";

export type SmartDataSpec = AsSent[];

/** What an item tells, whatever its id. */
export type SmartDataText = Pick<SmartDataItem, "type" | "key" | "value" | "source">;

export type SmartDataItem = {
  id: number | string;
  type: string;
  key: string;
  value?: any;
  source: string;
  date?: any;
  meta?: RecordMeta & {
    targets?: SmartDataSpec[];
    /** What the server may have taken of a new item without its answer coming through. Without it: the present text. */
    sent?: SmartDataText;
  };
} & AsSent;

export type SmartDataReference = { reference: string; ids: (number | string)[] };

export type SmartDataOrdering = { source: string; rank: number };
