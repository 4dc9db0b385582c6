import { isOnlineForSync } from "../../api/is-online.ts";
import { Serv_isRefused, Serv_isTurnedDown } from "../../api/refusals.ts";
import { Serv_send } from "../../api/server-methods.ts";
import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import type { Logger } from "../../base/log/logger.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_transaction } from "../../storage/legacy-db/raw.ts";
import {
  IDB_calendarEventRead,
  IDB_calendarEventsDelete,
  IDB_calendarEventsReadAll,
} from "../../storage/legacy-db/repositories.ts";
import type { Without } from "../../storage/rows/as-sent.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import { IDB_change } from "../../storage/transaction.ts";
import { Devi_forgetOlderChanges } from "../../sync/older-changes.ts";
import { holdSession, type SyncSession } from "../../sync/session.ts";
import { isUnchanged } from "../../sync/unchanged.ts";
import {
  isPerhapsAdded,
  isSamePlan,
  type ReceivedEvent,
  recogniseAdded,
  storeAdded,
} from "./added-events.ts";
import { Cale_addEvent, Cale_deleteEvent, Cale_updateEvent } from "./calendar-calls.ts";

const collaborators = {
  online: isOnlineForSync,
  send: Serv_send,
  addEvent: Cale_addEvent,
  updateEvent: Cale_updateEvent,
  deleteEvent: Cale_deleteEvent,
};

type Deps = typeof collaborators;

/** Sends the planned visits that were made or changed here, and brings down the others. Never fails. */
export async function Cale_sync(deps: Partial<Deps> = {}): Promise<void> {
  const use = { ...collaborators, ...deps };
  const session = holdSession();
  if (!(await use.online())) return;
  const logger = createLogger("Cale_sync");
  try {
    const events = await IDB_calendarEventsReadAll();
    const changed = events.filter(
      ({ onlineId, meta }) => onlineId != null && (meta?.updated || meta?.delete),
    );
    await Devi_forgetOlderChanges(
      session,
      "calendar-event",
      changed.map(({ onlineId }) => onlineId),
      (kept: CalendarEvent) => isPerhapsAdded(kept) && changed.some((event) => isSamePlan(kept, event)),
    );
    const canTell = !events.some(isPerhapsAdded) || (await recogniseSent(session, use));
    for (const event of events) {
      if (event.meta && (canTell || !isPerhapsAdded(event))) await push(event.id, session, logger, use);
    }
    if (!Cust_isSingleLocationMode()) await pull(session, use);
  } catch (error) {
    if (session.isCurrent()) logger.error(error);
  }
}

/**
 * An event that went out without an answer may be on the server: sent again, the visit would be planned twice. False
 * when nobody can tell, and such events had better wait.
 */
async function recogniseSent(session: SyncSession, use: Deps): Promise<boolean> {
  try {
    await download(session, use);
    const missing = (await IDB_calendarEventsReadAll()).filter(isPerhapsAdded);
    for (const { id } of missing) await noteNotTaken(id);
    return true;
  } catch (error) {
    session.check();
    return Serv_isRefused(error);
  }
}

async function push(id: CalendarEvent["id"], session: SyncSession, logger: Logger, use: Deps): Promise<void> {
  const event = await IDB_calendarEventRead(id);
  if (!event?.meta) return;
  const { onlineId, meta } = event;
  const isOnServer = onlineId != null;
  session.check();
  if (meta.delete) {
    if (isPerhapsAdded(event)) return; // until the server tells whether it has it
    // One that the server turned out not to have only goes.
    if (isOnServer && (await fails(use.deleteEvent(event)))) return;
    session.check();
    await IDB_calendarEventsDelete([id]);
  } else if (meta.new || !isOnServer) {
    try {
      const sent = await noteSending(id);
      session.check();
      if (!sent || sent.meta?.delete) return; // the person has deleted it this very moment
      const added = await use.addEvent(sent).catch(async (error) => {
        session.check();
        // The refusal of a later try says nothing about the first one.
        if (meta.neverSent && Serv_isTurnedDown(error)) await noteNotTaken(id);
        throw error;
      });
      session.check();
      await storeAdded(sent, added);
    } catch (error) {
      session.check();
      logger.error(error, { eventId: id });
    }
  } else if (meta.updated) {
    if (await fails(use.updateEvent(event))) return;
    session.check();
    await IDB_change<CalendarEvent>("calendar_events", id, (stored) =>
      stored && isUnchanged(event, stored) ? { ...stored, meta: {} } : undefined,
    );
  }
}

/** From now on the server may have the event, whatever becomes of its answer. */
const noteSending = (id: CalendarEvent["id"]) =>
  IDB_change<CalendarEvent>("calendar_events", id, (stored) =>
    stored?.meta?.neverSent ? { ...stored, meta: { new: true } } : undefined,
  );

/** The server does not have the event after all: the next sync need not look for it there. */
const noteNotTaken = (id: CalendarEvent["id"]) =>
  IDB_change<CalendarEvent>("calendar_events", id, (stored) => {
    const change = stored?.meta?.delete ? { delete: true } : { new: true };
    return stored && { ...stored, meta: { ...change, neverSent: true } };
  });

/** The request has reported its failure; the event goes again with the next sync. */
const fails = (sending: Promise<unknown>): Promise<boolean> =>
  sending.then(
    () => false,
    () => true,
  );

export type ServerEvent = Without<CalendarEvent, "author"> & { id: number; author?: { id: number } };

/** The events that the server has. Its own new ones among them are known by their ids from then on. */
async function download(session: SyncSession, { send }: Deps): Promise<Map<unknown, ReceivedEvent>> {
  session.check();
  const answer: { events?: ServerEvent[] | null } = await send("v2.calendar.get", {});
  session.check();
  const received = (answer.events ?? []).map(
    (event) => ({ ...event, author: event.author?.id }) as ReceivedEvent,
  );
  await recogniseAdded(received);
  return new Map(received.map((event) => [event.id, event]));
}

/** The server's events take the place of the stored ones, but for those with a change that waits. */
async function pull(session: SyncSession, use: Deps): Promise<void> {
  const fromServer = await download(session, use);
  session.check();
  await IDB_transaction(IDB_connection(), ["calendar_events"], "readwrite", async (transaction) => {
    const events = transaction.objectStore("calendar_events");
    const changes: Promise<unknown>[] = [];
    for (const stored of (await events.getAll()) as CalendarEvent[]) {
      const { id, onlineId, meta } = stored;
      if (onlineId == null) continue;
      const event = fromServer.get(onlineId);
      fromServer.delete(onlineId);
      if (!event) changes.push(events.delete(id));
      else if (!meta?.updated) {
        const renewed = { ...stored, ...event, id };
        if (!isUnchanged(renewed, stored)) changes.push(events.put(renewed));
      }
    }
    for (const [onlineId, event] of fromServer) changes.push(events.put({ ...event, onlineId }));
    await Promise.all(changes);
  });
}
