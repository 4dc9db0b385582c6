import type { Table } from "dexie";
import type { Credentials } from "../../../../api/server-methods.ts";
import { deviceCompletedData, deviceInProgressData } from "../../../../storage/device-db/device-db.ts";
import type { CalendarEvent } from "../../../../storage/rows/calendar-event.ts";
import { Cale_addEvent, Cale_deleteEvent, Cale_updateEvent } from "../../../planner/calendar-calls.ts";

/** Sends what was done to an event. One that was deleted before it was ever sent only goes. */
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
): Promise<CalendarEvent> {
  const added = await Cale_addEvent(event, credentials);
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

/** The record with the event as it now is, if it holds it. Its id was made here: nothing else has the same. */
function withEvent<Kept extends { value: any }>(record: Kept, event: CalendarEvent): Kept[] {
  const { value } = record;
  if (value.id === event.id) return [{ ...record, value: event }];
  const field = ["calendarEvent", "event"].find((name) => value[name]?.id === event.id);
  return field ? [{ ...record, value: { ...value, [field]: event } }] : [];
}
