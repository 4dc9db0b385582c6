import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_transaction } from "../../storage/legacy-db/raw.ts";
import { isUnuploadedReport, reportedEventId } from "../../storage/legacy-db/report-ids.ts";
import { IDB_calendarEventsReadAll } from "../../storage/legacy-db/repositories.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import { Rpts_openReportChange, Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import type { LegacyReport } from "../../storage/rows/legacy-report.ts";
import { isUnchanged } from "../../sync/unchanged.ts";

export type ReceivedEvent = CalendarEvent & { id: number };

/** Whether the server may have taken the new event though its answer was lost. */
export const isPerhapsAdded = ({ onlineId, meta }: CalendarEvent) =>
  onlineId == null && !!meta && !meta.neverSent;

/** Gives their ids to new events that the server has taken though its answer was lost. */
export async function recogniseAdded(received: readonly ReceivedEvent[]): Promise<void> {
  const stored = await IDB_calendarEventsReadAll();
  const copies = new Set(stored.filter(isPlainCopy).map(({ onlineId }) => onlineId));
  const known = new Set(stored.flatMap((event) => (isPlainCopy(event) ? [] : event.onlineId)));
  for (const event of stored.filter(isPerhapsAdded)) {
    const taken = received.find((candidate) => !known.has(candidate.id) && isSamePlan(event, candidate));
    if (!taken) continue;
    known.add(taken.id);
    if (event.meta?.delete && copies.has(taken.id)) continue; // the person saw both, and has kept one
    const meta = event.meta?.delete ? event.meta : { updated: true }; // it may have been moved since
    await storeAdded(event, { ...event, onlineId: taken.id, meta });
  }
}

/** Nobody has changed it here. It may be the server's copy of an event of this device: earlier versions kept both. */
const isPlainCopy = ({ id, onlineId, meta }: CalendarEvent) =>
  id === onlineId && !meta?.updated && !meta?.delete;

export const isSamePlan = (one: CalendarEvent, other: CalendarEvent) =>
  !!one.createdDate &&
  one.location === other.location &&
  one.template === other.template &&
  timeOf(one.createdDate) === timeOf(other.createdDate);

const timeOf = (date: Date | string | undefined) => date && new Date(date).getTime();

/**
 * Gives the server's id to everything that holds the event, so that its report can follow. A copy that came down under
 * that id goes.
 */
export async function storeAdded(sent: CalendarEvent, added: CalendarEvent): Promise<void> {
  const stores = ["calendar_events", "reports"];
  await IDB_transaction(IDB_connection(), stores, "readwrite", async (transaction) => {
    const [events, reports] = stores.map((name) => transaction.objectStore(name));
    await events!.delete(added.onlineId!);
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
