/*
 * Serves people's calendars from the workspace's table of events. The table keeps the author as a
 * bare id, which reading wraps in an object.
 */
import type { CalendarEvent } from "../records.ts";
import { existing } from "../refusal.ts";
import type { Area } from "./area.ts";

export const calendar = {
  "v2.calendar.get": ({ workspace, person }) => ({
    events: workspace.tables.calendarEvents
      .all()
      .filter((event) => event.author === person.id)
      .map((event) => ({ ...event, author: { id: event.author } })),
  }),

  "calendar.add": ({ workspace, person, body }) => {
    const { calendarEvents } = workspace.tables;
    const id = calendarEvents.nextId();
    // The fields after the body win, so a request can't choose the id, the author or the
    // completion.
    calendarEvents.put({ ...body, id, author: person.id, complete: false } as CalendarEvent);
    return { id };
  },

  "calendar.update": ({ workspace, body }) => {
    const cleared = { location: undefined, campaign: undefined }; // unless the event still has them
    // The body comes last: a location that it carries replaces the `undefined`.
    const changed = workspace.tables.calendarEvents.change(body.id, { ...cleared, ...body });
    existing(changed, "calendar event");
  },

  "calendar.delete": ({ workspace, body }) => {
    workspace.tables.calendarEvents.delete(body.id);
  },
} satisfies Area;
