import type { AsSent } from "./as-sent.ts";
import type { Form } from "./form.ts";

export type ProcessFlowQuestion = { id: number; type: string; label?: string; options: AsSent } & AsSent;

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

/** A visited question. The last one of a trail is the current one. */
export type ProcessFlowStep = { question: number; answer: ProcessFlowAnswer | null };
