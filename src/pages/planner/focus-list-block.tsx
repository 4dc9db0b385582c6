/*
 * Shows a focus list with its end date, its visit totals and a row for each visible location. The
 * locations are split into open and completed ones, and each group is sorted by worth on its own.
 * For completed ones the stored reports are searched for the time of the newest, which the row
 * shows as feedback. Totals and rows are memoized apart, so a new event or campaign does not sort
 * the rows again.
 */
import { useMemo } from "react";
import { UI_LongList } from "../../app-core/ui/long-list.tsx";
import { useLegacyState } from "../../app-core/use-legacy-state.ts";
import { Util_sorted } from "../../base/util/collections.ts";
import type { getProcessedFocusLists } from "../../domain/locations/processed-selectors.ts";
import type { ListedLocation } from "../../domain/locations/with-distance.ts";
import {
  type FocusListLocation,
  Loca_completedFocusListLocations,
  Loca_focusListLocations,
  Loca_openFocusListLocations,
} from "../../domain/planner/focus-list-locations.ts";
import { Plan_focusListVisitTotals } from "../../domain/planner/visit-counts.ts";
import { I18N_shortDate, I18N_timeAgo } from "../../i18n/dates.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { Rout_toPlannerSchedule } from "../../router/routes/planner.ts";
import { isUnuploadedReport } from "../../storage/legacy-db/report-ids.ts";
import type { LegacyReport } from "../../storage/rows/legacy-report.ts";
import { Plan_LocationRow, type PlannedVisit } from "./location-row.tsx";
import { VisitCountTexts } from "./visit-count-texts.tsx";

type Props = {
  focusList: ReturnType<typeof getProcessedFocusLists>[number];
  locations: readonly ListedLocation[];
  events: readonly PlannedVisit[];
};

/** A focus list with its locations. Those that still have to be visited come first. */
export function Plan_FocusListBlock({ focusList, locations, events }: Props) {
  const campaigns = useLegacyState(({ entities }) => entities.campaigns);
  const reports = useLegacyState(({ entities }) => entities.reports);
  // The totals are taken over all entries of the list, before `byWorth` drops the invisible ones.
  // They can therefore cover more locations than there are rows.
  const totals = useMemo(() => {
    const entries = Loca_focusListLocations(locations, focusList);
    return Plan_focusListVisitTotals(entries, focusList, events, campaigns);
  }, [focusList, locations, events, campaigns]);
  // Sorting happens within each group: a visited location of worth 9 still comes after an open one
  // of worth 1.
  const rows = useMemo(
    () => [
      ...byWorth(Loca_openFocusListLocations(locations, focusList)).map((entry) => ({
        entry,
        isVisited: false,
      })),
      ...byWorth(Loca_completedFocusListLocations(locations, focusList)).map((entry) => ({
        entry,
        isVisited: true,
      })),
    ],
    [focusList, locations],
  );
  return (
    <section className="locations-list">
      <header className="to-complete">
        <h2 className="title">{focusList.name}</h2>
        <p className="date">
          {I18N_translate("locations.availableUntil", [I18N_shortDate(focusList.range.endDate)])}
        </p>
        <VisitCountTexts counts={totals} className="totals" />
      </header>
      <button type="button" className="linkage" onClick={Rout_toPlannerSchedule}>
        {I18N_translate("planner.scheduleVisits")}
        <span className="icon icon-right" />
      </button>
      <UI_LongList
        rows={rows.map(({ entry, isVisited }) => () => {
          // Open locations are not searched for reports, so they show no time even if the device
          // holds one.
          const submitted = isVisited ? lastReport(entry, reports) : undefined;
          // The time is part of the key. When a newer report arrives the key changes, and React
          // builds the row anew instead of updating it.
          return (
            <li key={`${entry.id} ${submitted}`}>
              <Plan_LocationRow
                location={entry}
                focusList={focusList}
                isCompleted={isVisited}
                feedback={submitted !== undefined && <Submitted time={submitted} />}
              />
            </li>
          );
        })}
      />
    </section>
  );
}

/**
 * Highest worth first, and a location without one counts as 0: worths of 2, none and 5 come out as
 * 5, 2, none.
 */
function byWorth(entries: FocusListLocation[]): FocusListLocation[] {
  return Util_sorted(
    entries.filter(({ visible }) => visible),
    (a, b) => (b.worth ?? 0) - (a.worth ?? 0),
  );
}

/** When the newest report of the visits was written, as far as the device holds one. */
function lastReport(entry: FocusListLocation, reports: readonly LegacyReport[]): number | undefined {
  // A set, since each of the stored reports is checked against these ids.
  const ids = new Set(entry.reports.map(({ id }) => id));
  // A report that is not uploaded yet is matched by its `reportId`, any other by its `onlineId`.
  // One without a `date` is timed by its `endDate`.
  const times = reports
    .filter((report) => ids.has((isUnuploadedReport(report) ? report.reportId : report.onlineId)!))
    .map(({ date, endDate }) => new Date(date ?? endDate!).getTime());
  // `Math.max` without arguments gives -Infinity, so an empty list is answered with undefined, and
  // the row then shows no feedback.
  return times.length > 0 ? Math.max(...times) : undefined;
}

/**
 * `time` is in milliseconds, as `getTime` gives it, and is worded relative to now at each render.
 */
function Submitted({ time }: { time: number }) {
  return (
    <p className="submitted">
      <span className="checkmark">✓</span> {I18N_translate("locations.reportSubmitted", [I18N_timeAgo(time)])}
    </p>
  );
}
