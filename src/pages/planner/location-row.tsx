/*
 * Draws one row of a list of locations and decides what a tap on it begins. A tap writes the focus
 * list and the planned visit, where the row has them, into the location store and then opens the
 * timeline of the location. The buttons beside it lead to navigation and, when there is a visit,
 * to the page of that visit. The mark at the right comes from isCompleted first, and otherwise
 * from the reports of the visit.
 */
import type { ReactNode } from "react";
import { IconButton } from "../../app-core/controls/icon-button.tsx";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { Loca_dispatch } from "../../domain/locations/location-store.ts";
import type { getProcessedCalendarEvents } from "../../domain/locations/processed-selectors.ts";
import type { ListedLocation } from "../../domain/locations/with-distance.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_toTimeline } from "../../router/routes/location.ts";
import { Rout_toPlannerEvent } from "../../router/routes/planner-event.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { Loca_LocationListItem } from "../locations/location-list-item.tsx";
import { NavigateButton } from "../locations/navigate-button.tsx";

export type PlannedVisit = ReturnType<typeof getProcessedCalendarEvents>[number];

type Props = {
  location: ListedLocation;
  focusList?: { id: number };
  event?: PlannedVisit;
  workflow?: Workflow;
  isCompleted: boolean;
  feedback?: ReactNode;
  showDivider?: boolean;
};

/** A location to visit. A tap leads there, to start the visit for which the row stands. */
export function Plan_LocationRow(props: Props) {
  const { location, focusList, event, workflow, isCompleted, feedback, showDivider } = props;
  const { id, name } = location;
  // The store is filled before the route changes, so that the timeline finds the focus list and
  // visit already set. A row without one of them leaves that value in the store as it was.
  const select = () => {
    Logg_trackEvent("Start", { label: "location.setExtraData" });
    if (focusList) Loca_dispatch("SET_REPORT_FOCUSLIST", focusList.id);
    if (event) Loca_dispatch("SET_REPORT_EVENT", event.id);
    Rout_toTimeline(id);
  };
  return (
    <Loca_LocationListItem
      location={location}
      workflow={workflow}
      feedback={feedback}
      showDivider={showDivider}
      rightContent={isCompleted ? "tick" : stateOf(event)}
      onClick={select}
      buttons={
        <div className="icon-buttons">
          <NavigateButton location={location} />
          {event && (
            <IconButton
              label={`${I18N_pickCurrent({ enGB: "Planned visit" })}: ${name}`}
              onClick={() => Rout_toPlannerEvent(event.id)}
            >
              <span className="icon icon-calendar-1" />
            </IconButton>
          )}
        </div>
      }
    />
  );
}

/**
 * A local report outranks an open one, so a visit with both gets "tick-sync". Without a visit the
 * row shows the plain arrow.
 */
function stateOf(event: PlannedVisit | undefined) {
  if (event?.hasLocalReport) return "tick-sync";
  return event?.hasOpenReport ? "open-report" : "arrow";
}
