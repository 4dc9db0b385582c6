import type { AsSent } from "./as-sent.ts";

export type ProcessFlowQuestion = { id: number; type: string; label?: string; options: AsSent } & AsSent;

export type ProcessFlow = { id: number; questions: ProcessFlowQuestion[] } & AsSent;
