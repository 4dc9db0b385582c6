import { createSelectorCreator, lruMemoize } from "@reduxjs/toolkit";
import { Util_groupBy } from "../../base/util/collections.ts";
import { isSyncReport, isUnuploadedReport, reportedEventId } from "../../storage/legacy-db/report-ids.ts";
import type { LegacyState } from "../../storage/legacy-state/state.ts";
import { selectReportEventId } from "../../storage/legacy-state/state-store.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import type { FocusList } from "../../storage/rows/focus-list.ts";
import type { LegacyReport } from "../../storage/rows/legacy-report.ts";
import { Loca_withDistance } from "./with-distance.ts";

// Each selector remembers only its last answer: one for every position of a day would fill the memory.
const createSelector = createSelectorCreator({ memoize: lruMemoize, argsMemoize: lruMemoize });

export const getProcessedLocations = createSelector(
  [
    ({ common }: LegacyState) => common.lat,
    ({ common }: LegacyState) => common.lon,
    ({ entities }: LegacyState) => entities.locations,
  ],
  (lat, lon, locations) => locations.map(Loca_withDistance(lat, lon)),
);

/** The planned visits, each with whether a report of the device names it, and whether the open visit is for it. */
export const getProcessedCalendarEvents = createSelector(
  [
    ({ entities }: LegacyState) => entities.calendarEvents,
    ({ entities }: LegacyState) => entities.reports,
    (state: LegacyState) => selectReportEventId(state),
  ],
  (events, reports, reportEventId) => {
    const reported = new Set(reports.map(reportedEventId));
    return events.map((event) => ({
      ...event,
      hasLocalReport: names(reported, event.id) || names(reported, event.onlineId),
      hasOpenReport: reportEventId !== null && event.id === reportEventId,
    }));
  },
);

const names = (reported: Set<unknown>, id: CalendarEvent["id"] | undefined) => id != null && reported.has(id);

/** The focus lists, each location with its reports that are dated inside the list's range. */
export const getProcessedFocusLists = createSelector(
  [({ entities }: LegacyState) => entities.focusLists, ({ entities }: LegacyState) => entities.reports],
  (focusLists, reports) =>
    focusLists.map((focusList) => {
      const dated = Util_groupBy(reports.filter(isInside(focusList.range)), ({ location }) => location);
      return {
        ...focusList,
        locations: focusList.locations.map((entry) => ({
          ...entry,
          reports: listedReports(entry.reports, dated.get(entry.id) ?? []),
        })),
      };
    }),
);

function isInside({ startDate, endDate }: FocusList["range"]) {
  const [start, end] = [new Date(startDate), new Date(endDate)];
  return (report: LegacyReport) => {
    const date = new Date((isSyncReport(report) ? report.date : report.startDate)!);
    return start < date && date < end;
  };
}

/** The server's copy and the device's own report of one visit are listed once. */
function listedReports(fromList: { id: number }[], stored: LegacyReport[]) {
  const uploadedIds = [...stored.flatMap(({ onlineId }) => onlineId ?? []), ...fromList.map(({ id }) => id)];
  return [
    ...[...new Set(uploadedIds)].map((id) => ({ id, uploaded: true })),
    ...stored.filter(isUnuploadedReport).map(({ reportId }) => ({ id: reportId!, uploaded: false })),
  ];
}
