import type { FormQuestionType } from "../../base/value-sets.ts";
import type { AsSent, RecordMeta } from "./as-sent.ts";

export type Form = {
  id: number;
  questions: FormQuestion[];
  /** Ids of the locations at which the form is used. */
  locations: number[];
  meta?: RecordMeta;
} & AsSent;

/** A question, and once the form is filled in, its answer. */
export type FormQuestion = {
  id: number;
  type: FormQuestionType;
  label: string;
  mandatory?: boolean;
  info?: string | null;
  startDate?: string | Date | null;
  endDate?: string | Date | null;
  validation?: {
    range?: { start?: number | null; end?: number | null; step?: number | null } | null;
    minDate?: string | null;
    maxDate?: string | null;
  };
  includeTime?: boolean;
  /** Dates with "now" get the time at which the form is opened. */
  prefill?: string | null;
  /** What people choose from. */
  dataSources?: FormQuestionOption[];
  /** Where the answer is known from, and kept for the next form. */
  smartData?: { key?: string; target?: "location" | "unit" | "location-unit" } | null;
  calcDefinition?: CalcDefinition | null;
  display?: { roundTo?: number | null; prefix?: string; suffix?: string; summary?: string } | null;
  cameraResolution?: string | null;
  barcodeScannable?: boolean;

  /** The answer: a text, the id of an option or a list of them, a date, the number of a file, or a sum. */
  data?: any;
  /** Absent until somebody answered the question or wanted to finish the form. */
  valid?: boolean;
  /** What is wrong, when it is more than a missing answer. */
  errorText?: string[];
  /** A calculation that no answer given here could complete. */
  isUnanswerable?: boolean;
  /** The answer as the question has found or left it in smart data. */
  knownAnswer?: string;
  /** The ids of those units for which smart data lacked the known answer. */
  lackedBy?: number[];
  /** The picture of a signature that is not confirmed yet. */
  tempSigData?: string;
  /** The picture shows so little that only the button takes it for a signature. */
  isTempSigSlight?: boolean;
  /** Only people can tell whether the slight picture is a signature. */
  isTempSigInDoubt?: boolean;
};

export type FormQuestionOption = {
  id: number;
  label: string;
  position: number;
  data?: { checked?: boolean; barcode?: string } | null;
};

/** What a calculation is made of. */
export type CalcDefinition =
  | { type: "operator"; operator: string; left: CalcDefinition; right: CalcDefinition }
  | { type: "unit-property"; unitProperty: string }
  | { type: "question"; questionId: number }
  | { type: "constant"; constant: unknown };

export type FormState = {
  forms: Form[];
  /** Whether missing answers are marked. */
  warning: boolean;
  /** The first question that keeps the forms from being finished. */
  missing?: FormQuestion;
  /** Whether somebody has changed the forms since they were opened or last sent. */
  isChanged?: boolean;
  /** Decides which questions are asked: none appears or goes while the forms are being filled in. */
  openedAt?: number;
  /** A new id each time that forms are opened: what comes late for forms opened before is dropped. */
  opening?: string;
};
