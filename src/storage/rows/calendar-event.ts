import type { AsSent, RecordMeta } from "./as-sent.ts";

export type CalendarEvent = {
  /** Made on the device, or the server's id for an event first seen in a download. It never changes. */
  id: string | number;
  onlineId?: number;
  data?: { activity?: number } & AsSent;
  author?: number;
  startDate: Date | string;
  endDate: Date | string;
  recurring?: boolean;
  location: number;
  template: number;
  campaign?: number;
  complete?: boolean;
  createdDate?: Date | string;
  meta?: RecordMeta;
} & AsSent;
