import type { Table } from "dexie";
import { Serv_isRefused } from "../../../../api/refusals.ts";
import { type Credentials, Serv_send } from "../../../../api/server-methods.ts";
import { deviceCompletedData, deviceInProgressData } from "../../../../storage/device-db/device-db.ts";
import type { CalendarEvent } from "../../../../storage/rows/calendar-event.ts";
import { isSamePlan, type ReceivedEvent } from "../../../planner/added-events.ts";
import { Cale_addEvent, Cale_deleteEvent, Cale_updateEvent } from "../../../planner/calendar-calls.ts";

/** Sends what was done to an event. When it was deleted before the server knew of it, there is nothing to send. */
export async function Devi_sendCalendarEvent(
  event: CalendarEvent,
  credentials: Credentials,
): Promise<CalendarEvent> {
  const { onlineId, meta } = event;
  if (meta?.delete) {
    if (onlineId != null) await Cale_deleteEvent(event, credentials);
  } else if (onlineId == null) {
    return Devi_addCalendarEvent(event, credentials);
  } else if (meta?.updated) {
    await Cale_updateEvent(event, credentials);
  }
  return event;
}

/** Adds an event on the server, and gives its id there to everything kept that holds it. */
export async function Devi_addCalendarEvent(
  event: CalendarEvent,
  credentials: Credentials,
  {
    fetchEvents = requestEvents,
    addEvent = Cale_addEvent,
    updateEvent = Cale_updateEvent,
  }: Partial<Calls> = {},
): Promise<CalendarEvent> {
  // The server may have taken it without its answer coming through: sent again, the visit would be planned twice.
  const taken = (await fetchEvents(credentials)).find((other) => isSameVisit(event, other));
  const added = taken ? { ...event, onlineId: taken.id, meta: {} } : await addEvent(event, credentials);
  if (taken) await updateEvent(added, credentials); // it may have been changed since
  const tables: Table<{ value: any }>[] = [deviceCompletedData(), deviceInProgressData()];
  await tables[0]!.db.transaction("rw", tables, async () => {
    for (const table of tables) {
      const changed: { value: any }[] = [];
      // One by one: a photo is large.
      await table.each((record) => {
        changed.push(...withEvent(record, added));
      });
      await table.bulkPut(changed);
    }
  });
  return added;
}

type Calls = {
  fetchEvents: typeof requestEvents;
  addEvent: typeof Cale_addEvent;
  updateEvent: typeof Cale_updateEvent;
};

async function requestEvents(credentials: Credentials): Promise<ReceivedEvent[]> {
  try {
    return (await Serv_send("v2.calendar.get", {}, credentials)).events ?? [];
  } catch (error) {
    if (Serv_isRefused(error)) return []; // nobody can tell
    throw error;
  }
}

const isSameVisit = (one: CalendarEvent, other: CalendarEvent) =>
  isSamePlan(one, other) && new Date(one.startDate).getTime() === new Date(other.startDate).getTime();

/** The record with the event as it now is, if it holds it. Its id was made here: nothing else has the same. */
function withEvent<Kept extends { value: any }>(record: Kept, event: CalendarEvent): Kept[] {
  const { value } = record;
  if (value.id === event.id) return [{ ...record, value: event }];
  const field = ["calendarEvent", "event"].find((name) => value[name]?.id === event.id);
  return field ? [{ ...record, value: { ...value, [field]: event } }] : [];
}
