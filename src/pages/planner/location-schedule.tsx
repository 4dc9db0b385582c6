/*
 * Shows one location with its planned visits, and opens a form below them to plan another.
 * Locations, visits, campaigns and focus lists come from the legacy state, and what is shown is
 * worked out from them at each render. A focus list narrows the choice: the location has to be in
 * it, and a campaign that runs now and holds the list decides which visits are listed. Without
 * such a campaign the section lists the visits from today onwards.
 */
import { useRef, useState } from "react";
import { IconButton } from "../../app-core/controls/icon-button.tsx";
import { askFirst } from "../../app-core/ui/ask-first.tsx";
import { useLegacyState } from "../../app-core/use-legacy-state.ts";
import { Util_sorted } from "../../base/util/collections.ts";
import {
  getProcessedCalendarEvents,
  getProcessedFocusLists,
  getProcessedLocations,
} from "../../domain/locations/processed-selectors.ts";
import { Plan_deleteEvent } from "../../domain/planner/calendar-events.ts";
import { Loca_focusListLocations } from "../../domain/planner/focus-list-locations.ts";
import { Plan_locationVisitCounts } from "../../domain/planner/visit-counts.ts";
import { daysFromToday, I18N_formatDate } from "../../i18n/dates.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import type { FocusList } from "../../storage/rows/focus-list.ts";
import { Plan_EventForm } from "../locations/event-form.tsx";
import { Loca_LocationListItem } from "../locations/location-list-item.tsx";
import { tellWentWrong } from "../locations/tell-went-wrong.ts";
import type { PlannedVisit } from "./location-row.tsx";
import { VisitCountTexts } from "./visit-count-texts.tsx";
import { VisitState } from "./visit-state.tsx";

type Props = { locationId: number | undefined; focusList?: FocusList };

/** The planned visits of a location, and the way to plan another. */
export function Plan_LocationSchedule({ locationId, focusList }: Props) {
  const [isAdding, setIsAdding] = useState(false);
  const addButton = useRef<HTMLButtonElement>(null);
  const events = useLegacyState(getProcessedCalendarEvents);
  const campaigns = useLegacyState(({ entities }) => entities.campaigns);
  const locations = useLegacyState(getProcessedLocations);
  // The focus list in the props serves here only for its id; the locations of the list are worked
  // out from its processed counterpart.
  const processed = useLegacyState(getProcessedFocusLists).find(({ id }) => id === focusList?.id);
  const entry =
    processed && Loca_focusListLocations(locations, processed).find(({ id }) => id === locationId);
  // With a focus list, a location outside it gives undefined even if it exists elsewhere, and the
  // page stays empty. Without one, the search goes through all the processed locations.
  const location = entry ?? (focusList ? undefined : locations.find(({ id }) => id === locationId));
  if (!location) return null; // not read yet, or taken away by a sync

  const now = new Date();
  // The first campaign that fits wins. Both ends are exclusive, and a campaign without focus lists
  // does not fit.
  const campaign =
    focusList &&
    campaigns.find(
      ({ startDate, endDate, focusLists }) =>
        new Date(startDate!) < now && now < new Date(endDate!) && focusLists?.includes(focusList.id),
    );
  const counts = entry && campaign && Plan_locationVisitCounts(entry, focusList, events, campaigns);
  // In a campaign, its past visits to this location are listed too. Otherwise the limit is a day
  // and not a moment, so a visit from earlier today still counts. The earliest comes first.
  const visits = Util_sorted(
    events.filter(
      (event) =>
        event.location === locationId &&
        (campaign ? event.campaign === campaign.id : daysFromToday(new Date(event.startDate)) >= 0),
    ),
    (a, b) => new Date(a.startDate).getTime() - new Date(b.startDate).getTime(),
  );
  // The form disappears with whatever had the focus inside it, so the focus goes back to the
  // button that opened it. This serves both cancelling and saving.
  const endAdding = () => {
    setIsAdding(false);
    addButton.current?.focus();
  };
  // The key of the list item is made of the counts, so React builds the item anew when one of them
  // changes: 1, 2 and 0 give "1,2,0".
  return (
    <div className="view-location">
      <Loca_LocationListItem
        key={counts && String(Object.values(counts))}
        location={location}
        leftContent="pin"
        showDivider={false}
        feedback={counts && <VisitCountTexts counts={counts} className="stats" />}
      />
      <section className="events">
        <h2>
          {I18N_translate("planner.scheduledVisits")} ({campaign?.name ?? I18N_translate("planner.upcoming")})
        </h2>
        {visits.length === 0 && <p className="empty">{I18N_translate("planner.noScheduledVisits")}</p>}
        {visits.map((event) => (
          <Plan_ScheduledVisitRow key={event.id} event={event} />
        ))}
      </section>
      <section className="add-section clickable">
        <button ref={addButton} type="button" aria-expanded={isAdding} onClick={() => setIsAdding(true)}>
          <span className="icon icon-plus" />
          {I18N_translate("planner.addNewVisit")}
        </button>
        {isAdding && (
          <Plan_EventForm
            location={location}
            focusList={focusList}
            onCancel={endAdding}
            afterSave={endAdding}
          />
        )}
      </section>
    </div>
  );
}

/**
 * The visit is deleted only in the callback of the question, and the deletion runs inside
 * tellWentWrong, so that a failure is dealt with there.
 */
function Plan_ScheduledVisitRow({ event }: { event: PlannedVisit }) {
  return (
    <div className="event">
      <span className="icon icon-calendar-1" />
      <span className="date">{I18N_formatDate(event.startDate, "dddd, DD MMM", "dddd, L")}</span>
      <span className="right-button">
        <VisitState event={event}>
          <IconButton
            label={I18N_translate("locations.delete")}
            onClick={() =>
              askFirst(I18N_translate("planner.areYouSure"), () =>
                tellWentWrong(() => Plan_deleteEvent(event.id)),
              )
            }
          >
            <span className="icon icon-bin-2" />
          </IconButton>
        </VisitState>
      </span>
    </div>
  );
}
