import type { IDBPObjectStore } from "idb";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import type { Logger } from "../../base/log/logger.ts";
import { Util_newId } from "../../base/util/new-id.ts";
import { User_get } from "../../session/user.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { Util_hasMetaNew } from "../../storage/legacy-db/meta-flags.ts";
import { IDB_transaction } from "../../storage/legacy-db/raw.ts";
import { IDB_calendarEventsWrite } from "../../storage/legacy-db/repositories.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import { IDB_change } from "../../storage/transaction.ts";

const noCampaign = -1;

/** A visit that is planned for a day starts in the hour from eleven. */
export function plannedTime(date: Date): Date {
  const planned = new Date(date);
  planned.setHours(11);
  return planned;
}

/** A planned visit that is not stored yet. */
export function Cale_newEvent(
  date: Date,
  location: number,
  template: number,
  campaign: number | undefined,
): CalendarEvent {
  const planned = plannedTime(date);
  return {
    id: Util_newId(),
    data: {},
    author: User_get()!.id,
    startDate: planned,
    endDate: planned,
    recurring: false,
    campaign: campaign === noCampaign ? undefined : campaign,
    template,
    location,
    complete: false,
    createdDate: newCreationDate(),
    meta: { new: true, neverSent: true },
  };
}

const creationTimes = new Set<number>();

/** No two are the same: the server's copies of events that were made at once, one for each report, are told apart by it. */
function newCreationDate(): Date {
  let time = Date.now();
  while (creationTimes.has(time)) time++;
  creationTimes.add(time);
  return new Date(time);
}

export async function Cale_addLocalEvent(
  logger: Logger,
  date: Date,
  locationId: number,
  activityId: number,
  campaignId: number | undefined,
): Promise<CalendarEvent> {
  logger.log("adding calendar event", { date, locationId, activityId, campaignId });
  const event = Cale_newEvent(date, locationId, activityId, campaignId);
  await IDB_calendarEventsWrite([event]);
  logger.log("saved calendar event", { eventId: event.id });
  Cale_showEvents();
  logger.log("requested the events to be read again", { eventId: event.id });
  return event;
}

export async function Plan_updateLocalEvent(event: CalendarEvent): Promise<void> {
  Logg_trackEvent("Start", { label: "planner.editEvent" });
  await IDB_change<CalendarEvent>("calendar_events", event.id, (stored) => {
    if (!stored) return undefined;
    const { onlineId } = stored; // it may have come since the event was read for editing
    return { ...event, onlineId, meta: changed(stored) };
  });
  Cale_showEvents();
}

/** Gives the changed event, or nothing when it has been deleted meanwhile. */
export async function Cale_setCampaign(
  id: CalendarEvent["id"],
  campaign: number,
): Promise<CalendarEvent | undefined> {
  const event = await IDB_change<CalendarEvent>(
    "calendar_events",
    id,
    (stored) => stored && { ...stored, campaign, meta: changed(stored) },
  );
  Cale_showEvents();
  return event;
}

/** The flags of a changed event. A new one stays new. */
const changed = (stored: CalendarEvent) => (Util_hasMetaNew(stored) ? stored.meta : { updated: true });

export async function Plan_deleteEvent(id: CalendarEvent["id"]): Promise<void> {
  Logg_trackEvent("Start", { label: "planner.deleteEvent" });
  await IDB_transaction(IDB_connection(), ["calendar_events"], "readwrite", (transaction) =>
    deleteStoredEvent(transaction.objectStore("calendar_events"), id),
  );
  Cale_showEvents();
}

/** For a transaction. An event that the server may have is only marked: the sync deletes it there first, and then here. */
export async function deleteStoredEvent(
  events: Pick<IDBPObjectStore<unknown, string[], string, "readwrite">, "get" | "put" | "delete">,
  id: CalendarEvent["id"],
): Promise<void> {
  const stored: CalendarEvent | undefined = await events.get(id);
  if (stored?.meta?.neverSent) await events.delete(id);
  else if (stored) await events.put({ ...stored, meta: { delete: true } });
}

/** Has the lists of planned visits read again what is stored. */
export const Cale_showEvents = () => store.dispatch({ type: "SYNC_CALENDAR_EVENTS" });
