/*
 * Draws the banner button that begins a visit at a location, along with the dialog that may have
 * to be answered first. A tap runs `startAtLocation` and shows a loading text until that settles.
 * Button and dialog pass nothing to each other: the dialog reads its state, type and events from
 * `LocationStore`, and closing it writes back there.
 */
import { useLayoutEffect, useState } from "react";
import { Dialog } from "../../../app-core/controls/dialog.tsx";
import { UI_BannerButton } from "../../../app-core/ui/banner-button.tsx";
import { UI_LoadingEllipsis } from "../../../app-core/ui/loading-ellipsis.tsx";
import { useIsShown } from "../../../app-core/ui/use-is-shown.ts";
import { useOneRun } from "../../../app-core/use-one-run.ts";
import { usePageStore } from "../../../app-core/use-page-store.ts";
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { createLogger } from "../../../base/log/create-logger.ts";
import { Loca_dispatch, LocationStore } from "../../../domain/locations/location-store.ts";
import { I18N_translate } from "../../../i18n/translate.ts";
import type { Location } from "../../../storage/rows/location.ts";
import { Loca_CampaignPopup } from "./campaign-popup.tsx";
import { Loca_SelectEvent } from "./select-event.tsx";
import { startAtLocation } from "./start-at-location.ts";

/** Starts a visit at the location, or leads back to the one that is open there. */
export function Loca_StartWorkflowButton({ location }: { location: Location }) {
  const isShown = useIsShown();
  const [isLoading, setIsLoading] = useState(false);

  const start = useOneRun(async () => {
    setIsLoading(true);
    const logger = createLogger("StartActivity.start");
    // A failure is logged and goes no further, so the line below still runs and the button does
    // not stay on its loading text.
    await startAtLocation(logger, location, isShown).catch((error) => logger.error(error));
    setIsLoading(false);
  });

  return (
    <>
      <UI_BannerButton
        label={
          isLoading ? (
            <span>
              {I18N_translate("common.loading")}
              <UI_LoadingEllipsis />
            </span>
          ) : (
            I18N_translate("locations.startWorkflow")
          )
        }
        onClick={() => void start()}
      />
      <StartDialog key={location.id} location={location} />
    </>
  );
}

function Loca_closeDialog(): void {
  Logg_trackEvent("Start", { label: "location.closeDialog" });
  Loca_dispatch("SET_DIALOG_OPEN", false);
}

/** The dialog about the visit to start. It shows only for the location that it is about, and closes with its page. */
function StartDialog({ location }: { location: Location }) {
  usePageStore(LocationStore);
  const type = LocationStore.get().dialogType;
  const events = LocationStore.get().dialogEvents;
  // Events of location 7 keep the dialog shut on the page of location 8. An empty list passes
  // `every`, so `dialogOpen` alone decides then.
  const isOpen = LocationStore.get().dialogOpen && events.every((event) => event.location === location.id);

  // The cleanup runs when the page goes, and also when `isOpen` or `events` changes. After a close
  // by hand `dialogOpen` is false already, so the closing is not tracked a second time.
  useLayoutEffect(() => {
    if (!isOpen) return;
    return () => {
      // The tap that led away from this page may have opened a dialog on the next one already: that stays.
      if (LocationStore.get().dialogOpen && LocationStore.get().dialogEvents === events) Loca_closeDialog();
    };
  }, [isOpen, events]);

  if (!isOpen) return null;
  return (
    <Dialog
      open
      title={type === "campaign" && I18N_translate("locations.pleaseSelectCampaign")}
      bodyClassName="startActivity_dialog-root"
      onRequestClose={Loca_closeDialog}
    >
      {type === "campaign" ? (
        <Loca_CampaignPopup
          event={events[0]!}
          location={location}
          campaigns={LocationStore.get().dialogCampaigns}
        />
      ) : (
        <Loca_SelectEvent location={location} dialogEvents={events} onCancel={Loca_closeDialog} />
      )}
    </Dialog>
  );
}
