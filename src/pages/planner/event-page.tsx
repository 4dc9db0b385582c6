import { IconButton } from "../../app-core/controls/icon-button.tsx";
import { askFirst } from "../../app-core/ui/ask-first.tsx";
import { useLegacyState } from "../../app-core/use-legacy-state.ts";
import { getProcessedCalendarEvents } from "../../domain/locations/processed-selectors.ts";
import { Plan_deleteEvent } from "../../domain/planner/calendar-events.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { Rout_back } from "../../router/navigate.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import type { FocusList } from "../../storage/rows/focus-list.ts";
import { Plan_EventForm } from "../locations/event-form.tsx";
import { tellWentWrong } from "../locations/tell-went-wrong.ts";
import { VisitState } from "./visit-state.tsx";

type Props = { eventId: CalendarEvent["id"]; focusList?: FocusList };

/** Moves a planned visit to another day, or deletes it. */
export function Plan_EventPage({ eventId, focusList }: Props) {
  const event = useLegacyState(getProcessedCalendarEvents).find(({ id }) => id === eventId);
  if (!event) return null; // not read yet, or just deleted
  const isListed = focusList?.locations.some(({ id }) => id === event.location);
  return (
    <div className="edit-event">
      <h2 className="title">
        <span className="icon icon-edit-1" />
        {I18N_translate("planner.editEvent")}
        <VisitState event={event}>
          <IconButton label={I18N_translate("locations.delete")} onClick={() => askToDelete(eventId)}>
            <span className="icon icon-bin-2" />
          </IconButton>
        </VisitState>
      </h2>
      <Plan_EventForm
        eventId={eventId}
        focusList={isListed ? focusList : undefined}
        onCancel={Rout_back}
        afterSave={Rout_back}
      />
    </div>
  );
}

const askToDelete = (eventId: CalendarEvent["id"]) =>
  askFirst(I18N_translate("planner.areYouSure"), () => {
    void tellWentWrong(() => Plan_deleteEvent(eventId));
    Rout_back();
  });
