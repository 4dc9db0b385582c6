/*
 * Shows the locations for which visits can be planned, under four tabs. Three tabs go through the
 * current focus lists and keep the locations with a visit count above zero for that tab; the
 * fourth lists all locations by name. The search text lives in the store, so `SearchBox` writes
 * it, both views read it back, and it stays when the tab changes. Rows of both views are drawn by
 * `Plan_ScheduleLocationRow`, with counts only under a focus list.
 */
import { useMemo, useState } from "react";
import { TextField } from "../../app-core/controls/text-field.tsx";
import { UI_LongList } from "../../app-core/ui/long-list.tsx";
import { UI_Tabs } from "../../app-core/ui/tabs.tsx";
import { useLegacyState } from "../../app-core/use-legacy-state.ts";
import { Util_sorted } from "../../base/util/collections.ts";
import {
  Loca_compareByName,
  Loca_compareByWorthThenName,
  Loca_matchesSearch,
} from "../../domain/locations/location-order.ts";
import {
  getProcessedCalendarEvents,
  getProcessedFocusLists,
  getProcessedLocations,
} from "../../domain/locations/processed-selectors.ts";
import { Loca_focusListLocations } from "../../domain/planner/focus-list-locations.ts";
import { Plan_locationVisitCounts, type VisitCounts } from "../../domain/planner/visit-counts.ts";
import { I18N_shortDate } from "../../i18n/dates.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import { Plan_ScheduleLocationRow } from "./schedule-location-row.tsx";

/**
 * Only the end is tested, so a focus list that has yet to begin is current too. The time is read
 * at each call, and an end date that cannot be parsed compares as false, which leaves the list
 * out.
 */
const isCurrent = ({ range }: { range: { endDate: string } }) => new Date(range.endDate) > new Date();

/** Where visits are planned: by focus list and how far its visits are, or among all locations. */
export function Plan_ViewSchedule() {
  const focusLists = useLegacyState(({ entities }) => entities.focusLists);
  // Stays undefined until a tab is pressed. Until then the tab follows the focus lists: it opens
  // on "toSchedule" if one is current and on "all" if none is, and can still switch when the lists
  // change.
  const [chosen, choose] = useState<keyof VisitCounts | "all">();
  const tab = chosen ?? (focusLists.some(isCurrent) ? "toSchedule" : "all");
  // The key makes each of the three focus list tabs a fresh mount instead of one component whose
  // `filter` changes.
  return (
    <div className="Plan_ViewSchedule">
      <UI_Tabs
        selectedTab={tab}
        onChange={choose}
        tabs={[
          { key: "toSchedule", label: { text: I18N_translate("planner.toschedule") } },
          { key: "scheduled", label: { text: I18N_translate("planner.scheduled") } },
          { key: "completed", label: { text: I18N_translate("planner.completed") } },
          { key: "all", label: { text: I18N_translate("planner.allstores") } },
        ]}
      />
      {tab === "all" ? <Plan_AllLocations /> : <Plan_FocusListLocations key={tab} filter={tab} />}
    </div>
  );
}

function Plan_AllLocations() {
  const locations = useLegacyState(getProcessedLocations);
  const text = useLegacyState(({ planner }) => planner.viewScheduleSearchText);
  // Sorting is tied to the locations alone, so typing in the search box only repeats the filter
  // below, which keeps the order by name.
  const byName = useMemo(() => Util_sorted(locations, Loca_compareByName), [locations]);
  const found = byName.filter((location) => Loca_matchesSearch(text, location));
  // The message needs a search text: with no locations and an empty search, the list is simply
  // empty.
  return (
    <div className="Plan_AllLocations">
      <div className="Plan_AllLocations_search">
        <SearchBox text={text} />
      </div>
      <div className="Plan_AllLocations_locations">
        {text !== "" && found.length === 0 && (
          <p role="status">{I18N_pickCurrent({ enGB: "No results found" })}</p>
        )}
        <UI_LongList
          rows={found.map((location) => () => (
            <li key={location.id}>
              <Plan_ScheduleLocationRow location={location} />
            </li>
          ))}
        />
      </div>
    </div>
  );
}

function Plan_FocusListLocations({ filter }: { filter: keyof VisitCounts }) {
  const focusLists = useLegacyState(getProcessedFocusLists);
  const text = useLegacyState(({ planner }) => planner.viewScheduleSearchText);
  // Earliest start first. The dates are turned into milliseconds because the comparison needs a
  // number.
  const current = Util_sorted(
    focusLists.filter(isCurrent),
    (a, b) => new Date(a.range.startDate).getTime() - new Date(b.range.startDate).getTime(),
  );
  // Without a current focus list the message takes the place of the search box as well. This
  // return must stay below the hooks, which have to run in the same order on each render.
  if (current.length === 0) {
    return (
      <div className="empty-list">
        <div className="empty-message">
          <img src="res/donut.png" alt="" />
          <p className="main">{I18N_translate("planner.noFocusLists")}</p>
          <p className="info">{I18N_translate("planner.focusListsAre")}</p>
        </div>
      </div>
    );
  }
  return (
    <div className="Plan_FocusListLocations">
      <div className="Plan_FocusListLocations_search">
        <SearchBox text={text} />
      </div>
      <div className="Plan_FocusListLocations_locations">
        {current.map((focusList) => (
          <FocusListSchedule key={focusList.id} {...{ focusList, filter, text }} />
        ))}
      </div>
    </div>
  );
}

type ListProps = {
  /**
   * Taken from the selector's own result, so the type follows any change to what the selector
   * returns.
   */
  focusList: ReturnType<typeof getProcessedFocusLists>[number];
  filter: keyof VisitCounts;
  text: string;
};

function FocusListSchedule({ focusList, filter, text }: ListProps) {
  const locations = useLegacyState(getProcessedLocations);
  const events = useLegacyState(getProcessedCalendarEvents);
  const campaigns = useLegacyState(({ entities }) => entities.campaigns);
  // The counts are worked out once per location and focus list, and the search text is kept out of
  // the dependencies so that typing does not repeat that work. With counts of 2 to schedule, 0
  // scheduled and 1 completed, a visible location shows under "toSchedule" and "completed" but not
  // under "scheduled".
  const entries = useMemo(
    () =>
      Util_sorted(Loca_focusListLocations(locations, focusList), Loca_compareByWorthThenName)
        .map((location) => ({
          location,
          counts: Plan_locationVisitCounts(location, focusList, events, campaigns),
        }))
        .filter(({ location, counts }) => location.visible && counts[filter] > 0),
    [locations, focusList, events, campaigns, filter],
  );
  // The row key carries the counts: location 7 with counts 2, 0 and 1 has the key "7 2,0,1", so a
  // changed count gives a new row instead of an update to the old one. The header with name and
  // end date stays even when no row matches.
  return (
    <section className="data-list">
      <header>
        <h2 className="title">{focusList.name}</h2>
        <p className="date">
          {I18N_translate("planner.activeUntil")}
          {I18N_shortDate(focusList.range.endDate)}
        </p>
      </header>
      <UI_LongList
        rows={entries
          .filter(({ location }) => Loca_matchesSearch(text, location))
          .map(({ location, counts }) => () => (
            <li key={`${location.id} ${Object.values(counts)}`}>
              <Plan_ScheduleLocationRow {...{ location, focusList, counts }} />
            </li>
          ))}
      />
    </section>
  );
}

/**
 * Holds no text of its own: each keystroke goes to the store and returns through `text`.
 */
function SearchBox({ text }: { text: string }) {
  return (
    <TextField
      fullWidth
      id="searchBox"
      type="search"
      hint={I18N_translate("planner.search")}
      value={text}
      onChange={(searchText) => store.dispatch({ type: "planner_SET_VIEW_SCHEDULE_SEARCH", searchText })}
    />
  );
}
