/*
 * Offers today's planned visits as buttons, followed by a form that plans a new one, and starts
 * the one the person settles on. Both ways end in Loca_validActivityStart with the id of a stored
 * event. They differ when no start comes about: a visit that had been planned before stays,
 * whereas one that the form has just stored is deleted again.
 */
import { useState } from "react";
import { useIsShown } from "../../../app-core/ui/use-is-shown.ts";
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { createLogger } from "../../../base/log/create-logger.ts";
import { LocationStore } from "../../../domain/locations/location-store.ts";
import { Plan_deleteEvent } from "../../../domain/planner/calendar-events.ts";
import { I18N_slug, I18N_translate } from "../../../i18n/translate.ts";
import { User_hasAppPrivilege } from "../../../session/user.ts";
import { store } from "../../../storage/legacy-state/state-store.ts";
import type { CalendarEvent } from "../../../storage/rows/calendar-event.ts";
import type { Location } from "../../../storage/rows/location.ts";
import { Plan_EventForm } from "../event-form.tsx";
import { focusListOfOrigin } from "./find-visit.ts";
import { Loca_validActivityStart } from "./start-visit.tsx";
import "./start-visit.css";

type Props = { location: Location; dialogEvents: readonly CalendarEvent[]; onCancel: () => void };

/** The person says which of today's planned visits to start, or describes a new one. */
export function Loca_SelectEvent({ location, dialogEvents, onCancel }: Props) {
  // Fixed at the first render, so the form keeps getting the same date when the dialog renders
  // again.
  const [now] = useState(() => new Date());
  const { activities, focusLists } = store.getState().entities;
  // Without the planner privilege the form stands alone, headings included, even if events were
  // passed in.
  const hasList = User_hasAppPrivilege("planner") && dialogEvents.length > 0;
  // This is a function and not a value, because startDescribed has to ask again after the event
  // has been stored.
  const isShown = useIsShown();
  // The event existed before this dialog, so nothing has to be undone if the start is refused or
  // fails.
  const startPlanned = (event: CalendarEvent) => {
    Logg_trackEvent("Start", { label: "location.selectReportEvent" });
    const logger = createLogger("SelectEvent.selectEvent");
    Loca_validActivityStart(logger, event.id, location).catch((error) => logger.error(error));
  };
  // The form calls this once the new event is stored, which is why the start can work from its id.
  const startDescribed = async (event: CalendarEvent) => {
    const logger = createLogger("SelectEvent.createEvent");
    try {
      Logg_trackEvent("Start", { label: "location.selectReportCampaign" });
      // The dialog may have been closed while the event was being stored.
      const isStarted = isShown() && (await Loca_validActivityStart(logger, event.id, location));
      // Not started means either that the dialog was gone, in which case no start was tried, or
      // that the start was refused, for instance because the person answered No to losing a visit
      // open elsewhere.
      if (!isStarted) await Plan_deleteEvent(event.id); // it was planned for this start alone
    } catch (error) {
      logger.error(error);
    }
  };
  return (
    <>
      {hasList && (
        <>
          <h2>{I18N_translate("locations.startWorkflow.selectScheduled")}</h2>
          {dialogEvents.map((event) => (
            <button
              key={event.id}
              type="button"
              className="startActivity_event"
              onClick={() => startPlanned(event)}
            >
              {I18N_translate("planner.days.today")}
              {" - "}
              {I18N_slug(activities.find(({ id }) => id === event.template)?.name)}
            </button>
          ))}
          <h2>{I18N_translate("locations.startWorkflow.createNew")}</h2>
        </>
      )}
      <Plan_EventForm
        location={location}
        focusList={focusListOfOrigin(focusLists, location.id, {
          focusList: LocationStore.get().reportFocusList,
        })}
        date={now}
        hideDate
        onCancel={onCancel}
        afterSave={startDescribed}
      />
    </>
  );
}
