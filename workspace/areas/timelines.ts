/*
 * Keeps events by location and hands out those that changed since a given moment, grouped by the
 * locations asked for. A location without such events still gets an entry, with an empty list.
 */
import type { TimelineEvent } from "../records.ts";
import type { Area } from "./area.ts";
import { momentOf } from "./syncing.ts";

export const timelines = {
  "v2.timeline.getAll": ({ workspace, body }) => {
    const { items } = workspace.tables.timelineEvents.changedSince(momentOf(body.spec.since));
    // The group around the events already names the location.
    const toSend = ({ location: _, ...event }: TimelineEvent) => event;
    return {
      timelines: body.locations.map((location: number) => ({
        location,
        events: items.filter((event) => event.location === location).map(toSend),
      })),
    };
  },

  "timeline.set": ({ workspace, person, body: { date, type, item, location } }) => {
    const { timelineEvents } = workspace.tables;
    const author = { name: person.name };
    timelineEvents.put({ id: timelineEvents.nextId(), date, type, item, location, author });
  },
} satisfies Area;
