import type { Logger } from "../../../base/log/logger.ts";
import { Cale_addLocalEvent, Plan_updateLocalEvent } from "../../../domain/planner/calendar-events.ts";
import type { CalendarEvent } from "../../../storage/rows/calendar-event.ts";

type Visit = {
  /** The planned visit to change. Without it a new one is planned. */
  event?: CalendarEvent;
  date: Date;
  location: number;
  workflow: number;
  campaign?: number;
};

export async function saveVisit(logger: Logger, visit: Visit): Promise<CalendarEvent> {
  const { event, date, location, workflow, campaign } = visit;
  if (!event) return Cale_addLocalEvent(logger, date, location, workflow, campaign);
  const { id, recurring, createdDate, author, complete, onlineId, template, meta } = event;
  const day = date.toISOString();
  // The form's event also has what is worked out from other records, which is not to be stored. So a new field of planned
  // visits has to be added here: what is not listed is lost as soon as somebody moves the visit.
  const moved = {
    ...{ id, recurring, location: event.location, createdDate, author, complete, onlineId, template, meta },
    ...{ campaign: event.campaign, data: { activity: workflow }, startDate: day, endDate: day },
  };
  await Plan_updateLocalEvent(moved);
  return moved;
}
