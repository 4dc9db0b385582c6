import type { AsSent, RecordMeta } from "./as-sent.ts";

export type Form = {
  id: number;
  questions: ({ endDate?: any } & AsSent)[];
  /** Ids of the locations at which the form is used. */
  locations: number[];
  meta?: RecordMeta;
} & AsSent;

/** Forms that are being filled in. With `warning`, what is missing is marked. */
export type FormState = { forms: Form[]; warning: boolean };
