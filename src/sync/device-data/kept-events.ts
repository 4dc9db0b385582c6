/*
 * Sends a kept calendar event to the server as a deletion, an addition or an update, whichever its
 * state asks for. An event that was added comes back from the server and then replaces the old
 * copy in the finished and unfinished work of its owner. The two replace functions find the
 * records that hold it, by its id, and return changed copies.
 */
import type { Credentials } from "../../api/server-methods.ts";
import { Cale_addEvent, Cale_deleteEvent, Cale_updateEvent } from "../../locations/calendar-calls.ts";
import { deviceCompletedData, deviceInProgressData } from "../../storage/device-db/device-db.ts";
import type { CompletedDataRecord, InProgressDataRecord } from "../../storage/device-db/records.ts";
import type { CalendarEvent } from "../../storage/legacy-db/records.ts";

/** Sends what was done to an event. One that was deleted before it was ever sent only goes. */
export async function Devi_sendCalendarEvent(
  event: CalendarEvent,
  record: CompletedDataRecord,
  credentials: Credentials,
): Promise<CalendarEvent> {
  const { onlineId, meta } = event;
  // Asked first: a deleted event without an onlineId would otherwise fall to the next branch and
  // be added.
  if (meta?.delete) {
    if (onlineId != null) await Cale_deleteEvent(event, credentials);
  } else if (onlineId == null) {
    return Devi_addCalendarEvent(event, record, credentials);
  } else if (meta?.updated) {
    await Cale_updateEvent(event, credentials);
  }
  return event;
}

/** Adds an event on the server, and gives its id there to every record of the same person that holds it. */
export async function Devi_addCalendarEvent(
  event: CalendarEvent,
  { userId, customer }: CompletedDataRecord,
  credentials: Credentials,
): Promise<CalendarEvent> {
  // Comes before the transaction, which would not outlast a wait for the server. If it fails, no
  // record is touched.
  const added = await Cale_addEvent(event, credentials);
  const tables = [deviceCompletedData(), deviceInProgressData()] as const;
  const [completed, inProgress] = tables;
  // Both tables change or neither: a record left without the onlineId would have its event added
  // again when it is sent.
  await completed.db.transaction("rw", tables, async () => {
    const changed: CompletedDataRecord[] = [];
    await completed.each((record) => {
      const isOwn = record.userId === userId && record.customer.id === customer.id;
      const withEvent = isOwn && replaceInCompleted(record, added);
      if (withEvent) changed.push(withEvent);
    });
    await completed.bulkPut(changed);
    const own = await inProgress.where({ customerId: customer.id, userId }).toArray();
    // A record that does not hold the event gives an empty list and so drops out of the write.
    await inProgress.bulkPut(own.flatMap((record) => replaceInProgress(record, added) ?? []));
  });
  return added;
}

function replaceInCompleted(
  record: CompletedDataRecord,
  event: CalendarEvent,
): CompletedDataRecord | undefined {
  if (record.type === "report" && record.value.calendarEvent?.id === event.id) {
    return { ...record, value: { ...record.value, calendarEvent: event } };
  }
  if (record.type === "calendar-event" && record.value.id === event.id) return { ...record, value: event };
  return undefined;
}

function replaceInProgress(
  record: InProgressDataRecord,
  event: CalendarEvent,
): InProgressDataRecord | undefined {
  if (record.type === "activityReport" && record.value.calendarEvent?.id === event.id) {
    return { ...record, value: { ...record.value, calendarEvent: event } };
  }
  // Rows of other stores may carry the same id, so the store's name has to match too.
  const isEvent = record.type === "legacyRow" && record.store === "calendar_events";
  return isEvent && record.value.id === event.id ? { ...record, value: event } : undefined;
}
