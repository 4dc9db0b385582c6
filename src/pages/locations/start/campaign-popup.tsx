/*
 * Lets the person pick the campaign of a planned visit, stores it with the event and then starts
 * the visit. The start receives only the id of the event, not the campaign, so saving has to come
 * first. The button stays disabled until a campaign is chosen.
 */
import { useState } from "react";
import { RaisedButton } from "../../../app-core/controls/button.tsx";
import { SelectField } from "../../../app-core/controls/select-field.tsx";
import { UI_showSnackbar } from "../../../app-core/ui/snackbar.tsx";
import { useOneRun } from "../../../app-core/use-one-run.ts";
import { Logg_trackEvent } from "../../../base/log/analytics.ts";
import { createLogger } from "../../../base/log/create-logger.ts";
import { Cale_setCampaign } from "../../../domain/planner/calendar-events.ts";
import { I18N_translate } from "../../../i18n/translate.ts";
import { fromHere } from "../../../router/from-here.ts";
import type { CalendarEvent } from "../../../storage/rows/calendar-event.ts";
import type { Campaign } from "../../../storage/rows/campaign.ts";
import type { Location } from "../../../storage/rows/location.ts";
import { Loca_validActivityStart } from "./start-visit.tsx";
import "./start-visit.css";

type Props = { event: CalendarEvent; location: Location; campaigns: readonly Campaign[] };

/** Several campaigns run here: the person says for which of them the visit is. */
export function Loca_CampaignPopup({ event, location, campaigns }: Props) {
  const [campaign, setCampaign] = useState("");
  // A double tap would otherwise save and start twice, since the popup is still there while the
  // first run waits.
  const submit = useOneRun(async () => {
    // Has to be taken before the first wait, while the person is still on the page where they
    // tapped.
    const goOn = fromHere();
    Logg_trackEvent("Start", { label: "activity.defineEventCampaign" });
    const logger = createLogger("CampaignPopup.save");
    try {
      await Cale_setCampaign(event.id, Number(campaign));
    } catch (error) {
      logger.error(error);
      // A failed save ends the run, so the visit does not start without its campaign. The choice
      // stays in the field for another try.
      return UI_showSnackbar(I18N_translate("locations.saveFailed"));
    }
    // The campaign is stored by now, so an error here is logged and not reported as a failed save.
    await Loca_validActivityStart(logger, event.id, location, goOn).catch((error) => logger.error(error));
  });
  return (
    <>
      <SelectField
        fullWidth
        label={I18N_translate("planner.campaign")}
        value={campaign}
        options={[
          { value: "", label: "" },
          ...campaigns.map(({ id, name }) => ({ value: String(id), label: name })),
        ]}
        onChange={setCampaign}
      />
      <RaisedButton
        primary
        fullWidth
        className="submit"
        label={I18N_translate("common.submit")}
        disabled={campaign === ""}
        onClick={submit}
      />
    </>
  );
}
