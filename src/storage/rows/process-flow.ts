import type { AsSent } from "./as-sent.ts";
import type { Form } from "./form.ts";
import type { InfoPill } from "./unit-report.ts";

type StepFlag = { id: number; value: boolean };

/** Where the answered units or the location go on. */
export type ProcessFlowNext =
  | { type: "question"; id: number }
  | {
      type: "new-section";
      name: string;
      display?: { color?: string };
      then?: { type: string; id?: number };
    }
  | { type: "end-of-process" };

/** What one answer brings about. */
export type ProcessFlowRoute = {
  type: "any" | "equals";
  value?: unknown;
  next?: ProcessFlowNext;
  add?: { issues?: number[]; fixes?: { id: number; target: { type: string; id: number } }[] };
  remove?: { issues?: number[] };
  display?: InfoPill[];
  /** Hands the answered units to another step. */
  move?: { activity: number; section: string };
  activity?: { complete?: StepFlag[]; lock?: StepFlag[] };
  /** The id of a report status. */
  setStatus?: number;
};

export type ProcessFlowQuestion = {
  id: number;
  type: string;
  label?: string;
  /** The first of the routes that match an answer counts. */
  options: { routes?: ProcessFlowRoute[] } & AsSent;
} & AsSent;

export type ProcessFlow = { id: number; questions: ProcessFlowQuestion[] } & AsSent;

export type ProcessFlowAnswer =
  | { type: "number"; value: number }
  | { type: "boolean"; value: boolean }
  | { type: "text"; value: string }
  | { type: "form"; value: Form[] }
  /** Ids of issues, or of fixes. */
  | { type: "choice"; value: number[] }
  /** Ids of files. */
  | { type: "photo"; value: number[] };

/** A visited question. */
export type ProcessFlowStep = {
  question: number;
  answer: ProcessFlowAnswer | null;
  /**
   * Somebody has gone on from it. Where a next question does not say so, this tells a submitted form from one that is
   * only kept, which it is in visits of older versions, and what only shows something from an open question.
   */
  isPassed?: true;
  /** What somebody has begun to write, and not submitted: it answers nothing yet. */
  draft?: string;
};
