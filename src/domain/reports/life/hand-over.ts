/*
 * Fills and empties the legacy queue of finished reports. A report and its calendar event are
 * written or removed in one transaction, so that neither is left without the other. Both functions
 * read all stored reports and match them by clientId, and both leave alone what has already been
 * sent. The calendar is refreshed once the transaction is through.
 */
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import type { Logger } from "../../../base/log/logger.ts";
import { IDB_connection } from "../../../storage/legacy-db/connection.ts";
import { IDB_transaction } from "../../../storage/legacy-db/raw.ts";
import { isUnuploadedReport, reportedEventId } from "../../../storage/legacy-db/report-ids.ts";
import type { CalendarEvent } from "../../../storage/rows/calendar-event.ts";
import type { LegacyReport } from "../../../storage/rows/legacy-report.ts";
import { Cale_showEvents, deleteStoredEvent } from "../../planner/calendar-events.ts";

/**
 * Puts finished reports, each with its calendar event, where the next sync sends them from. One that is there from
 * an earlier, interrupted attempt is replaced, unless it has been sent.
 */
export async function handOver(
  logger: Logger,
  reports: readonly (LegacyReport & { event: CalendarEvent })[],
): Promise<void> {
  // Happens when the whole tree is shared, as finaliseReport passes on only reports without
  // collaborators.
  if (reports.length === 0) return;
  const stores = ["reports", "calendar_events"];
  await IDB_transaction(IDB_connection(), stores, "readwrite", async (transaction) => {
    const [stored, events] = stores.map((name) => transaction.objectStore(name));
    // Keyed by clientId, because a newly finished report does not know the reportId under which an
    // earlier attempt stored it.
    const earlier = new Map<string | undefined, LegacyReport>(
      (await stored!.getAll()).map((report) => [report.clientId, report]),
    );
    for (const report of reports) {
      const known = earlier.get(report.clientId);
      if (!known) {
        await events!.put(report.event);
        await stored!.put(report);
      } else if (isUnuploadedReport(known)) {
        // With the known reportId the put overwrites the earlier row instead of adding a second
        // one. The known event stays too: its row is already in the calendar, and the newly made
        // event is dropped.
        await stored!.put({ ...report, reportId: known.reportId, event: known.event });
      }
    }
  });
  for (const { clientId } of reports) {
    Logg_trackEvent("LegacyFinalizeReport");
    logger.log("handed the report over to be sent", { reportClientId: clientId });
  }
  Cale_showEvents();
}

/** Takes back what an interrupted Done handed over of these reports, unless it has been sent. */
export async function takeBack(reportIds: readonly string[]): Promise<void> {
  const stores = ["reports", "calendar_events"];
  await IDB_transaction(IDB_connection(), stores, "readwrite", async (transaction) => {
    const [stored, events] = stores.map((name) => transaction.objectStore(name));
    for (const report of (await stored!.getAll()) as LegacyReport[]) {
      if (!reportIds.includes(report.clientId!) || !isUnuploadedReport(report)) continue;
      await stored!.delete(report.reportId!);
      const eventId = reportedEventId(report);
      // Compared with null, so that an id of 0 would still be deleted.
      if (eventId != null) await deleteStoredEvent(events!, eventId);
    }
  });
  Cale_showEvents();
}
