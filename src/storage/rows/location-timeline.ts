import type { AsSent, RecordMeta } from "./as-sent.ts";

export type LocationTimelineEvent = { type: string; meta?: RecordMeta } & AsSent;

/** The timeline of the location that `id` names. */
export type LocationTimeline = { id: number; events: LocationTimelineEvent[] };
