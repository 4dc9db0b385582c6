import type { Table } from "dexie";
import { Serv_isTurnedDown, Serv_unlessRefused } from "../../../../api/refusals.ts";
import { type Credentials, Serv_send } from "../../../../api/server-methods.ts";
import { deviceCompletedData, deviceInProgressData } from "../../../../storage/device-db/device-db.ts";
import type { CalendarEvent } from "../../../../storage/rows/calendar-event.ts";
import { isUnchanged } from "../../../../sync/unchanged.ts";
import { isSamePlan, type ReceivedEvent } from "../../../planner/added-events.ts";
import { Cale_addEvent, Cale_deleteEvent, Cale_updateEvent } from "../../../planner/calendar-calls.ts";

const collaborators = {
  fetchEvents: requestEvents,
  addEvent: Cale_addEvent,
  updateEvent: Cale_updateEvent,
  deleteEvent: Cale_deleteEvent,
};

/** Sends what was done to an event. */
export async function Devi_sendCalendarEvent(
  event: CalendarEvent,
  credentials: Credentials,
  deps: Partial<typeof collaborators> = {},
): Promise<void> {
  const { fetchEvents, updateEvent, deleteEvent } = { ...collaborators, ...deps };
  const { meta } = event;
  if (meta?.delete) {
    const onlineId = event.onlineId ?? findTaken(event, await fetchEvents(credentials))?.id;
    if (onlineId != null) await deleteEvent({ ...event, onlineId }, credentials);
  } else if (event.onlineId == null) {
    await Devi_addCalendarEvent(event, credentials, deps);
  } else if (meta?.updated) {
    await updateEvent(event, credentials);
  }
}

/** Adds an event on the server, and gives its id there to everything kept that holds it. */
export async function Devi_addCalendarEvent(
  event: CalendarEvent,
  credentials: Credentials,
  deps: Partial<typeof collaborators> = {},
): Promise<CalendarEvent> {
  const { fetchEvents, addEvent, updateEvent } = { ...collaborators, ...deps };
  const isNeverSent = event.meta?.neverSent;
  const noted: CalendarEvent = { ...event, meta: { new: true } };
  if (isNeverSent) await replaceKept(noted); // from now on the server may have it
  const received = isNeverSent ? [] : await fetchEvents(credentials);
  const taken = findTaken(event, received);
  const add = () =>
    addEvent(event, credentials).catch(async (error) => {
      // The server had no such event before, and has none now: the next try need not look for it there.
      const isMissing = received && Serv_isTurnedDown(error);
      if (isMissing) await replaceKept({ ...event, meta: { new: true, neverSent: true } }, noted);
      throw error;
    });
  const added = taken ? { ...event, onlineId: taken.id, meta: {} } : await add();
  if (taken) await updateEvent(added, credentials); // it may have been changed since
  await replaceKept(added);
  return added;
}

/** Everything kept that holds the event, or holds it as it was `before`, has it as it now is. */
async function replaceKept(event: CalendarEvent, before?: CalendarEvent): Promise<void> {
  const tables: Table<{ value: any }>[] = [deviceCompletedData(), deviceInProgressData()];
  await tables[0]!.db.transaction("rw", tables, async () => {
    for (const table of tables) {
      const changed: { value: any }[] = [];
      // One by one: a photo is large.
      await table.each((record) => {
        changed.push(...withEvent(record, event, before));
      });
      await table.bulkPut(changed);
    }
  });
}

/** Nothing when the server refuses to tell. */
async function requestEvents(credentials: Credentials): Promise<ReceivedEvent[] | undefined> {
  const answer = await Serv_unlessRefused(Serv_send("v2.calendar.get", {}, credentials));
  return answer && (answer.events ?? []);
}

/**
 * The server may have taken the event without its answer coming through: sent again, the visit would be planned twice.
 * Since then it may have been moved to another day.
 */
const findTaken = (event: CalendarEvent, received: readonly ReceivedEvent[] = []) =>
  received.find((other) => isSamePlan(event, other));

/** The record with the event as it now is, if it holds it. Its id was made here: nothing else has the same. */
function withEvent<Kept extends { value: any }>(
  record: Kept,
  event: CalendarEvent,
  before?: CalendarEvent,
): Kept[] {
  const { value } = record;
  const isMeant = (kept: any) => kept?.id === event.id && (!before || isUnchanged(before, kept));
  if (isMeant(value)) return [{ ...record, value: event }];
  const field = ["calendarEvent", "event"].find((name) => isMeant(value[name]));
  return field ? [{ ...record, value: { ...value, [field]: event } }] : [];
}
