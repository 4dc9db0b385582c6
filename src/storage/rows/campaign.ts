import type { AsSent } from "./as-sent.ts";

export type Campaign = {
  id: number;
  name: string;
  /** The workflows run under the campaign; without it, every one is allowed. */
  activityTemplates?: number[];
  focusLists?: number[];
  startDate?: string;
  endDate?: string;
  unitLists?: number[];
} & AsSent;
