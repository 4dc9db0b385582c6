/*
 * Puts together the view of one day: greeting, progress, day navigation, and below them the route,
 * the day's events and the active focus lists. The store's events are first narrowed to this date
 * and to locations in the store, and that one list feeds the progress, the route and the events
 * block alike. The arrows call the planner changes directly, and the day shown follows from the
 * `date` prop.
 */
import { useMemo } from "react";
import { IconButton } from "../../app-core/controls/icon-button.tsx";
import { useLegacyState } from "../../app-core/use-legacy-state.ts";
import { Util_isSameDay } from "../../base/util/dates.ts";
import {
  getProcessedCalendarEvents,
  getProcessedFocusLists,
  getProcessedLocations,
} from "../../domain/locations/processed-selectors.ts";
import { Plan_isFocusListActiveOn } from "../../domain/planner/focus-lists.ts";
import { dayTitle } from "../../i18n/day-title.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_toPlannerCalendar } from "../../router/routes/planner.ts";
import type { Location } from "../../storage/rows/location.ts";
import { Acti_ContinueReport } from "../start/continue-report.tsx";
import { Plan_DayEvents } from "./day-events.tsx";
import { Plan_DayProgress } from "./day-progress.tsx";
import { Plan_FocusListBlock } from "./focus-list-block.tsx";
import { Plan_Greeting } from "./greeting.tsx";
import { Plan_OptimisedRoute } from "./optimised-route.tsx";
import { Plan_setNextDay, Plan_setPreviousDay } from "./planner-changes.ts";

/** What there is to do on one day. */
export function Plan_SelectCall({ date, route }: { date: Date; route: readonly Location[] }) {
  const events = useLegacyState(getProcessedCalendarEvents);
  const focusLists = useLegacyState(getProcessedFocusLists);
  const locations = useLegacyState(getProcessedLocations);
  const present = useMemo(() => new Set(locations.map(({ locationId }) => locationId)), [locations]);
  // An event whose location is not among the processed locations is dropped here, so it counts
  // neither as planned nor as done.
  const ofDay = events.filter(
    ({ location, startDate }) => present.has(location) && Util_isSameDay(new Date(startDate), date),
  );
  const active = focusLists.filter((focusList) => Plan_isFocusListActiveOn(focusList, date));
  // A local report is enough for a visit to count as done. With three events, one complete, one
  // with only a local report and one untouched, the progress gets 2 of 3.
  const done = ofDay.filter(({ complete, hasLocalReport }) => complete || hasLocalReport);
  // The events block is left out only when the day has no events but some focus list is active;
  // with neither, it is drawn with an empty list. Its key is the day, so a change of day mounts it
  // afresh and drops any state it held. The focus list blocks get the events of all days, not just
  // `ofDay`.
  return (
    <div className="Plan_SelectCall">
      <Acti_ContinueReport />
      <div className="Plan_SelectCall_body">
        <Plan_Greeting date={date} />
        <Plan_DayProgress planned={ofDay.length} done={done.length} />
        <nav className="date-nav">
          <IconButton label={I18N_pickCurrent({ enGB: "Previous day" })} onClick={Plan_setPreviousDay}>
            <span className="icon icon-left" />
          </IconButton>
          <button type="button" className="day" onClick={Rout_toPlannerCalendar}>
            {dayTitle(date)}
          </button>
          <IconButton label={I18N_pickCurrent({ enGB: "Next day" })} onClick={Plan_setNextDay}>
            <span className="icon icon-right" />
          </IconButton>
        </nav>
        <div className="locations-list-container">
          {route.length > 0 && <Plan_OptimisedRoute route={route} events={ofDay} />}
          {(ofDay.length > 0 || active.length === 0) && (
            <Plan_DayEvents key={date.toDateString()} date={date} events={ofDay} locations={locations} />
          )}
          {active.map((focusList) => (
            <Plan_FocusListBlock key={focusList.id} {...{ focusList, locations, events }} />
          ))}
        </div>
      </div>
    </div>
  );
}
