import { FlatButton, RaisedButton } from "../../../app-core/controls/button.tsx";
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import type { Logger } from "../../../base/log/logger.ts";
import { Loca_dispatch } from "../../../domain/locations/location-store.ts";
import { Loca_clearSelectedEvent } from "../../../domain/locations/select-location.ts";
import { Acti_returnToActivity } from "../../../domain/visits/return-to-visit.ts";
import { Acti_startActivity } from "../../../domain/visits/start-visit.ts";
import { Acti_cancelCurrentActivity, Acti_followOpenVisit } from "../../../domain/visits/visit.ts";
import { ActivityStore, hasOpenVisit } from "../../../domain/visits/visit-store.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_slug, I18N_translate } from "../../../i18n/translate.ts";
import { fromHere, type GoOn } from "../../../router/from-here.ts";
import { store } from "../../../storage/legacy-state/state-store.ts";
import type { CalendarEvent } from "../../../storage/rows/calendar-event.ts";
import type { Location } from "../../../storage/rows/location.ts";
import { askInDialog } from "../../start/guard-dialog.tsx";

/** Starts the planned visit that the person chose. False when they keep the one that is open elsewhere. */
export async function Loca_validActivityStart(
  logger: Logger,
  eventId: CalendarEvent["id"],
  location: Location,
  goOn = fromHere(),
): Promise<boolean> {
  Logg_trackEvent("Start", { label: "location.validActivityStart" });
  Loca_dispatch("SET_DIALOG_OPEN", false);
  Loca_dispatch("SET_REPORT_EVENT", eventId);
  return Loca_startOrConfirm(logger, location, async () => eventId, goOn);
}

/**
 * Starts a visit. One that is open at this location goes on instead; one that is open elsewhere is given up only when
 * the person agrees. `getEventId`, which may plan a visit, is called after that: nothing is planned for a visit that
 * nobody starts. The planned visit that was chosen is forgotten only then, so that a second attempt is for the same.
 * False when the person does not agree, or has gone elsewhere before they could be asked.
 */
export async function Loca_startOrConfirm(
  logger: Logger,
  location: Location,
  getEventId: () => Promise<CalendarEvent["id"]>,
  goOn = fromHere(),
): Promise<boolean> {
  await Acti_followOpenVisit();
  if (isVisitOpenAt(location)) {
    goOn(Acti_returnToActivity);
    return true;
  }
  if (hasOpenVisit()) {
    if (!goOn()) return false; // elsewhere the question could take the place of a dialog in which they write
    if (!(await confirmLoss())) return false;
    await Acti_cancelCurrentActivity();
  }
  const eventId = await getEventId();
  Loca_clearSelectedEvent();
  await Loca_startVisit(logger, location, eventId, goOn);
  return true;
}

export function isVisitOpenAt({ locationId }: Location): boolean {
  return hasOpenVisit() && ActivityStore.get().selectedStore?.id === locationId;
}

async function Loca_startVisit(
  logger: Logger,
  location: Location,
  eventId: CalendarEvent["id"],
  goOn: GoOn,
): Promise<void> {
  await Acti_startActivity(logger, location, eventId, null, null, null, goOn);
  store.dispatch({ type: "location_SELECT_TAB", tab: "timeline" });
}

function confirmLoss(): Promise<boolean> {
  const name = ActivityStore.get().selectedStore?.name;
  return askInDialog<boolean>({
    key: "lose-current-report-dialog",
    dismissed: false,
    content: (answer) => (
      <div className="Acti_cancelActivity">
        <h2>{I18N_pickCurrent({ enGB: "Are you sure?" })}</h2>
        <p className="Acti_cancelActivity_p">
          {I18N_translate("report.cancelConfirmText2", [name ? I18N_slug(name) : ""])}
        </p>
        <p className="Acti_cancelActivity_p">{I18N_pickCurrent({ enGB: "Do you want to continue?" })}</p>
        <RaisedButton
          primary
          fullWidth
          label={I18N_pickCurrent({ enGB: "No" })}
          onClick={() => answer(false)}
        />
        <FlatButton
          primary
          fullWidth
          labelStyle={{ color: "var(--red)" }}
          label={I18N_pickCurrent({ enGB: "Lose current report" })}
          onClick={() => answer(true)}
        />
      </div>
    ),
  });
}
