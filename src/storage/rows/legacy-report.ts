import type { AsSent } from "./as-sent.ts";
import type { CalendarEvent } from "./calendar-event.ts";

/** A visit report, a single-user flow report handed over for upload, or a report of the server. */
export type LegacyReport = {
  reportId?: number;
  clientId?: string;
  onlineId?: number;
  location?: number;
  event?: CalendarEvent | string | number | null;
  uploaded?: boolean;
  startDate?: string;
  endDate?: string;
  /** Only reports that came from the server have it. */
  date?: string | number | Date;
} & AsSent;
