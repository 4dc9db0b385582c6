/*
 * Finds the calendar event that a report is sent with. An event that already has an `onlineId` is
 * kept; otherwise the event is looked up by its id, and failing that by the place and the work.
 * Guesses and failures go to `reportError` but do not stop the report. The given report is not
 * altered: a new event goes into a copy.
 */
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { err } from "../../base/log/crash-report.ts";
import { Util_isSameDay } from "../../base/util/dates.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import type { LegacyReport } from "../../storage/rows/legacy-report.ts";

export type ReportWithEvent = Omit<LegacyReport, "event"> & { event?: CalendarEvent | null };

/** The report with the calendar event that it belongs to, as the device now knows it. */
export function withPresentEvent(
  report: ReportWithEvent,
  events: readonly CalendarEvent[],
  reportError = err,
): ReportWithEvent {
  const { event } = report;
  if (event?.onlineId != null) return report;
  const extra = event ? { event } : undefined;

  // The stored row can have got its `onlineId` after the report was written, which the report's
  // own copy does not show.
  const stored = event && events.find(({ id }) => id === event.id);
  if (stored) return { ...report, event: stored };
  const inferred = inferEvent(report, events, reportError);
  if (inferred) {
    const reason = event
      ? "Found a matching event as local event does not exist"
      : "event inferred as no event property";
    reportError(`Report upload: ${reason}`, { extra });
    return { ...report, event: inferred };
  }
  const reason = event
    ? "cached local event can not be found in local db"
    : "no event property and no valid event found";
  reportError(`Report upload: ${reason}`, { extra });
  return report;
}

/** An event for the same work at the same place, if possible of the day of the report. */
function inferEvent(
  report: ReportWithEvent,
  events: readonly CalendarEvent[],
  reportError: typeof err,
): CalendarEvent | undefined {
  const matching = events.filter(
    ({ location, template }) =>
      location === report.location && template === report.reportedActionList?.actionList,
  );
  if (matching.length > 1) {
    Logg_trackEvent("FoundMultipleMatchingCalendarEvents", { count: matching.length });
    reportError("Found multiple matching events", { extra: { events: matching } });
  }
  const start = new Date(report.startDate ?? Number.NaN);
  // With fitting events on the 1st and the 5th, a report of the 5th gets the second one. If no day
  // fits, the first in the list is taken.
  return matching.find(({ startDate }) => Util_isSameDay(new Date(startDate), start)) ?? matching[0];
}
