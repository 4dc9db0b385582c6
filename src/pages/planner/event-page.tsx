/*
 * Lets a person edit one planned visit or delete it after a question. The visit is looked up by id
 * in the legacy state on each render, so the page also has to cope with a visit that is not there
 * yet or no longer. Saving, cancelling and deleting all end with the way back.
 */
import { useState } from "react";
import { IconButton } from "../../app-core/controls/icon-button.tsx";
import { askFirst } from "../../app-core/ui/ask-first.tsx";
import { AppCore__ui__GoOn } from "../../app-core/ui/go-on.tsx";
import { useLegacyState } from "../../app-core/use-legacy-state.ts";
import { getProcessedCalendarEvents } from "../../domain/locations/processed-selectors.ts";
import { Plan_deleteEvent } from "../../domain/planner/calendar-events.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { Rout_back, Rout_toNotFound } from "../../router/navigate.ts";
import { selectAreListsRead } from "../../storage/legacy-state/state-store.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import type { FocusList } from "../../storage/rows/focus-list.ts";
import { Plan_EventForm } from "../locations/event-form.tsx";
import { tellWentWrong } from "../locations/tell-went-wrong.ts";
import { VisitState } from "./visit-state.tsx";

type Props = {
  eventId: CalendarEvent["id"];
  /** The one whose schedule was looked at last. It limits only the visits that are planned for it. */
  focusList?: FocusList;
};

/** Moves a planned visit to another day, or deletes it. */
export function Plan_EventPage({ eventId, focusList }: Props) {
  const campaigns = useLegacyState(({ entities }) => entities.campaigns);
  const event = useLegacyState(getProcessedCalendarEvents).find(({ id }) => id === eventId);
  const areListsRead = useLegacyState(selectAreListsRead);
  const [isDeletedHere, setIsDeletedHere] = useState(false);
  // A missing visit has three causes. While the lists are unread it may still turn up, and after a
  // deletion here the page is about to close: both show nothing. Otherwise the id is unknown, and
  // the person is led to the not-found page.
  if (!event) return areListsRead && !isDeletedHere ? <AppCore__ui__GoOn to={Rout_toNotFound} /> : null;
  const remove = () => {
    // Must come before the deletion. Otherwise the visit could vanish while the flag is still
    // false, and the page would go to not-found instead of back.
    setIsDeletedHere(true);
    // The way back does not wait for the deletion. If that fails, the message appears on whichever
    // page is shown by then.
    void tellWentWrong(() => Plan_deleteEvent(eventId));
    Rout_back();
  };
  const campaign = campaigns.find(({ id }) => id === event.campaign);
  // The list counts only if it holds the visit's location and the visit's campaign names it. When
  // the campaign is not found, the result is undefined and the form gets no list.
  const isForList =
    !!focusList &&
    focusList.locations.some(({ id }) => id === event.location) &&
    campaign?.focusLists?.includes(focusList.id);
  return (
    <div className="edit-event">
      <h2 className="title">
        <span className="icon icon-edit-1" />
        {I18N_translate("planner.editEvent")}
        <VisitState event={event}>
          <IconButton
            label={I18N_translate("locations.delete")}
            onClick={() => askFirst(I18N_translate("planner.areYouSure"), remove)}
          >
            <span className="icon icon-bin-2" />
          </IconButton>
        </VisitState>
      </h2>
      <Plan_EventForm
        eventId={eventId}
        focusList={isForList ? focusList : undefined}
        onCancel={Rout_back}
        afterSave={Rout_back}
      />
    </div>
  );
}
