import { isOnline } from "../../api/is-online.ts";
import { Serv_send } from "../../api/server-methods.ts";
import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import type { Logger } from "../../base/log/logger.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_transaction } from "../../storage/legacy-db/raw.ts";
import { isUnuploadedReport, reportedEventId } from "../../storage/legacy-db/report-ids.ts";
import {
  IDB_calendarEventRead,
  IDB_calendarEventsDelete,
  IDB_calendarEventsReadAll,
} from "../../storage/legacy-db/repositories.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import { Rpts_openReportChange, Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import type { LegacyReport } from "../../storage/rows/legacy-report.ts";
import { IDB_change } from "../../storage/transaction.ts";
import { Devi_forgetOlderChanges } from "../../sync/older-changes.ts";
import { holdSession, type SyncSession } from "../../sync/session.ts";
import { isUnchanged } from "../../sync/unchanged.ts";
import { Cale_addEvent, Cale_deleteEvent, Cale_updateEvent } from "./calendar-calls.ts";

const collaborators = {
  online: isOnline,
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
      "calendar-event",
      changed.map(({ onlineId }) => onlineId),
    );
    for (const { id, meta } of events) if (meta) await push(id, session, logger, use);
    if (!Cust_isSingleLocationMode()) await pull(session, use);
  } catch (error) {
    if (session.isCurrent()) logger.error(error);
  }
}

async function push(id: CalendarEvent["id"], session: SyncSession, logger: Logger, use: Deps): Promise<void> {
  const event = await IDB_calendarEventRead(id);
  if (!event?.meta) return;
  const { onlineId, meta } = event;
  const isOnServer = onlineId != null;
  session.check();
  if (meta.delete) {
    // One that was never sent only goes.
    if (isOnServer && (await fails(use.deleteEvent(event)))) return;
    session.check();
    await IDB_calendarEventsDelete([id]);
  } else if (meta.new || !isOnServer) {
    try {
      const added = await use.addEvent(event);
      session.check();
      await storeAdded(event, added);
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

/** The request has reported its failure; the event goes again with the next sync. */
const fails = (sending: Promise<unknown>): Promise<boolean> =>
  sending.then(
    () => false,
    () => true,
  );

/** Gives the server's id to everything that holds the event, so that its report can follow. */
async function storeAdded(sent: CalendarEvent, added: CalendarEvent): Promise<void> {
  const stores = ["calendar_events", "reports"];
  await IDB_transaction(IDB_connection(), stores, "readwrite", async (transaction) => {
    const [events, reports] = stores.map((name) => transaction.objectStore(name));
    await events!.put(afterAdding(sent, added, await events!.get(sent.id)));
    for (const report of (await reports!.getAll()) as LegacyReport[]) {
      const isItsReport = isUnuploadedReport(report) && reportedEventId(report) === sent.id;
      if (isItsReport) await reports!.put({ ...report, event: added });
    }
  });
  const open = await Rpts_openReportRead();
  const visit = await Rpts_openReportChange(open?.clientId, (visit) =>
    visit.calendarEvent?.id === sent.id ? { ...visit, calendarEvent: added } : undefined,
  );
  if (visit) store.dispatch({ type: "activity_SET_REPORT_EVENT", event: added });
}

function afterAdding(
  sent: CalendarEvent,
  added: CalendarEvent,
  stored: CalendarEvent | undefined,
): CalendarEvent {
  if (!stored) return { ...added, meta: { delete: true } }; // deleted here while it was being sent
  if (isUnchanged(sent, stored)) return added;
  return { ...stored, onlineId: added.onlineId, meta: stored.meta?.delete ? stored.meta : { updated: true } };
}

type ServerEvent = Omit<CalendarEvent, "author"> & { id: number; author?: { id: number } };

/** The server's events take the place of the stored ones, but for those with a change that waits. */
async function pull(session: SyncSession, { send }: Deps): Promise<void> {
  session.check();
  const { events: received = [] }: { events?: ServerEvent[] } = await send("v2.calendar.get", {});
  session.check();
  const fromServer = new Map(received.map((event) => [event.id, { ...event, author: event.author?.id }]));
  await IDB_transaction(IDB_connection(), ["calendar_events"], "readwrite", async (transaction) => {
    const events = transaction.objectStore("calendar_events");
    for (const stored of (await events.getAll()) as CalendarEvent[]) {
      const { id, onlineId, meta } = stored;
      if (onlineId == null) continue;
      const event = fromServer.get(onlineId);
      fromServer.delete(onlineId);
      if (!event) await events.delete(id);
      else if (!meta?.updated) await events.put({ ...stored, ...event, id });
    }
    for (const [onlineId, event] of fromServer) await events.put({ ...event, onlineId });
  });
}
