/*
 * Decides what a tap on Start leads to: a message about missing space, the way back to the open
 * visit, the dialog for choosing or describing one, or a start at once. The waits come first,
 * because the decision rests on the open visit and the lists, which may still be incomplete.
 * findVisit then makes the choice, and the dialog opens through three changes to the location
 * store.
 */
import { UI_okDialog } from "../../../app-core/ui/dialog.tsx";
import { Plat_hasSpaceForReport } from "../../../base/device/free-space.ts";
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import type { Logger } from "../../../base/log/logger.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { Loca_dispatch, LocationStore } from "../../../domain/locations/location-store.ts";
import { Cale_addLocalEvent } from "../../../domain/planner/calendar-events.ts";
import { Acti_returnToActivity } from "../../../domain/visits/return-to-visit.ts";
import { Acti_visitRestored } from "../../../domain/visits/visit.ts";
import { I18N_translate } from "../../../i18n/translate.ts";
import { fromHere } from "../../../router/from-here.ts";
import { store, whenListsRead } from "../../../storage/legacy-state/state-store.ts";
import type { Location } from "../../../storage/rows/location.ts";
import { findVisit } from "./find-visit.ts";
import { isVisitOpenAt, Loca_startOrConfirm } from "./start-visit.tsx";

/**
 * Tests can replace either of these through deps; what they leave out keeps its default.
 */
const collaborators = {
  hasSpace: Plat_hasSpaceForReport,
  /** After a restart the open visit and the lists are still being read while the first page shows. */
  isReady: () => Promise.all([Acti_visitRestored, whenListsRead()]),
};

/** Begins or continues a visit at the location, or opens the dialog in which the person says what it is for. */
export async function startAtLocation(
  logger: Logger,
  location: Location,
  isShown: () => boolean,
  deps: Partial<typeof collaborators> = {},
): Promise<void> {
  const { hasSpace, isReady } = { ...collaborators, ...deps };
  // Taken before the waits below, so that it belongs to the page on which the person tapped.
  const goOn = fromHere();
  // The result is used only after the check on the page, so people who have left do not get the
  // message about space either.
  const hasRoom = await hasSpace(DS_getData().serverPrefs);
  await isReady();
  if (!isShown()) return; // people who have left the page want no visit
  if (!hasRoom) {
    return UI_okDialog(I18N_translate("locations.storageSpace"), I18N_translate("locations.notEnoughSpace"));
  }
  // Comes before findVisit, so a second tap leads back and plans no second event. A visit open at
  // another location is left to Loca_startOrConfirm, which asks.
  if (isVisitOpenAt(location)) return void goOn(Acti_returnToActivity);

  Logg_trackEvent("Start", { label: "location.checkAvailableEvents" });
  const origin = { event: LocationStore.get().reportEvent, focusList: LocationStore.get().reportFocusList };
  const visit = findVisit(store.getState(), location.id, origin, new Date());
  if (visit.kind === "choice") {
    // Events and type go in before the dialog opens, so it does not come up with those of an
    // earlier one.
    Loca_dispatch("SET_DIALOG_EVENTS", visit.events);
    Loca_dispatch("SET_DIALOG_TYPE", "event");
    Loca_dispatch("SET_DIALOG_OPEN", true);
    return;
  }
  // A function and not an id, so that a new event is stored only when the start asks for it.
  // Someone who decides to keep the visit open elsewhere leaves no planned event behind.
  const getEventId = async () => {
    if (visit.kind === "planned") return visit.event.id;
    const { workflow, campaign } = visit;
    return (await Cale_addLocalEvent(logger, new Date(), location.id, workflow, campaign)).id;
  };
  await Loca_startOrConfirm(logger, location, getEventId, goOn);
}
