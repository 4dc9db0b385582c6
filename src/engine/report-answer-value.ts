import type { ExtensibleFile, NO_UNITS_AVAILABLE } from "./answer-model.ts";

/** What a finished report holds of its answers, for whoever reads it without its workflow. */
type ReportAnswerValues = {
  boolean: boolean;
  date: string;
  number: number;
  calculation: number;
  string: string;
  section: string;
  select: string[];
  /** By file id or by file name. */
  photos: string[];
  "extensible-files": ExtensibleFile[];
  files: string[];
  units: number[] | typeof NO_UNITS_AVAILABLE;
  reports: (string | number)[];
};

export type ReportAnswerType = keyof ReportAnswerValues;
export type ReportAnswerValue<Type extends ReportAnswerType = ReportAnswerType> = {
  [Each in Type]: { type: Each; value: ReportAnswerValues[Each] };
}[Type];
