import type { Logger } from "../base/log/logger.ts";
import { notBuilt } from "../base/not-built.ts";
import type { CalendarEvent } from "../storage/rows/calendar-event.ts";
import type { Location } from "../storage/rows/location.ts";
import type { ScheduledInstanceView } from "../todo/scheduled-instances.ts";

/** Starts a visit at the location for one of its planned events, and opens its first page. */
export function Acti_startActivity(
  _logger: Logger,
  _location: Location,
  _eventId: CalendarEvent["id"],
  _scheduledInstance?: ScheduledInstanceView | null,
  _teamDoneFor?: number | null,
  _originReport?: number | null,
): Promise<void> {
  return notBuilt("Acti_startActivity", Promise.resolve())();
}

/** Discards the open visit with everything saved for it. */
export function Acti_cancelCurrentActivity(): Promise<void> {
  return notBuilt("Acti_cancelCurrentActivity", Promise.resolve())();
}
