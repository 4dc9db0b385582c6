/*
 * Draws one location as a row that leads to its schedule, with visit counts and worth shown only
 * when `counts` is given.
 */
import type { ListedLocation } from "../../domain/locations/with-distance.ts";
import type { VisitCounts } from "../../domain/planner/visit-counts.ts";
import { Rout_toPlannerLocationSchedule } from "../../router/routes/planner.ts";
import type { FocusList } from "../../storage/rows/focus-list.ts";
import { Loca_LocationListItem } from "../locations/location-list-item.tsx";
import { Plan_setEventFocusList } from "./planner-changes.ts";
import { VisitCountTexts } from "./visit-count-texts.tsx";

type Props = { location: ListedLocation; focusList?: FocusList; counts?: VisitCounts };

/** Leads to the planned visits of a location. */
export function Plan_ScheduleLocationRow({ location, focusList, counts }: Props) {
  return (
    <Loca_LocationListItem
      location={location}
      rightContent="plus"
      showWorth={!!counts}
      feedback={counts && <VisitCountTexts counts={counts} className="stats" />}
      onClick={() => {
        // The focus list is set before the route changes, so what the route draws can already read
        // it. Without a focus list the call still runs, with undefined.
        Plan_setEventFocusList(focusList);
        Rout_toPlannerLocationSchedule(location.id);
      }}
    />
  );
}
