/*
 * Turns a planned event into what a visit needs: first the campaign, then the workflow. Each
 * lookup gives undefined when the visit cannot go ahead, and the caller then leaves the loading
 * page instead of handling an error. Where a person has to choose a campaign, this attempt ends
 * and the dialog state is left for the location page.
 */
import { UI_okDialog, UI_openDialog } from "../../../app-core/ui/dialog.tsx";
import type { Logger } from "../../../base/log/logger.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_translate } from "../../../i18n/translate.ts";
import { IDB_calendarEventRead } from "../../../storage/legacy-db/repositories.ts";
import { selectEntities, store } from "../../../storage/legacy-state/state-store.ts";
import type { CalendarEvent } from "../../../storage/rows/calendar-event.ts";
import type { Campaign } from "../../../storage/rows/campaign.ts";
import type { ActivityWorkflow } from "../../../storage/rows/workflow.ts";
import { Loca_dispatch } from "../../locations/location-store.ts";
import { Cale_setCampaign } from "../../planner/calendar-events.ts";
import { Plan_campaignsForLocation } from "../../planner/campaigns.ts";
import { WF_isActivityWorkflow } from "../../planner/visit-workflows.ts";
import { WF_getWorkflow } from "../../workflows/workflow-store.ts";

/** The event with the campaign that the visit is for. Nothing when there is none, or the person has to choose. */
export async function eventWithCampaign(
  eventId: CalendarEvent["id"],
  locationId: number,
): Promise<CalendarEvent | undefined> {
  // A failed read counts as no event, so it does not reach the caller as an error.
  const event = await IDB_calendarEventRead(eventId).catch(() => undefined);
  // Only null and undefined count as having no campaign; an id of 0 would pass as set.
  if (!event || event.campaign != null) return event;

  const lists = store.getState();
  const campaigns = Plan_campaignsForLocation(
    selectEntities(lists, "campaigns"),
    selectEntities(lists, "focusLists"),
    locationId,
    new Date(),
  );
  // A single candidate is set on the event without asking. Two or more lead to the question, none
  // to the warning, and both of these end in undefined.
  if (campaigns.length === 1) return Cale_setCampaign(eventId, campaigns[0]!.id);
  if (campaigns.length > 1) {
    askForCampaign(event, campaigns);
  } else {
    UI_okDialog(
      I18N_pickCurrent({ enGB: "Warning" }),
      I18N_pickCurrent({ enGB: "There is no available campaign at the moment." }),
    );
  }
  return undefined;
}

/** The page of the location asks, and then starts the visit again. */
function askForCampaign(event: CalendarEvent, campaigns: readonly Campaign[]): void {
  Loca_dispatch("SET_DIALOG_EVENTS", [event]);
  Loca_dispatch("SET_DIALOG_CAMPAIGNS", campaigns);
  Loca_dispatch("SET_DIALOG_TYPE", "campaign");
  Loca_dispatch("SET_REPORT_EVENT", event.id);
  // Opening comes last, so that the dialog has its event, campaigns and type by the time it shows.
  Loca_dispatch("SET_DIALOG_OPEN", true);
}

/** The steps to do. Nothing when the event names no workflow that can be done on a visit. */
export async function workflowOfEvent(
  logger: Logger,
  event: CalendarEvent,
): Promise<ActivityWorkflow | undefined> {
  const workflow = await WF_getWorkflow(logger, event.template);
  if (!workflow) {
    UI_openDialog(
      { title: I18N_pickCurrent({ enGB: "Something Went Wrong" }) },
      I18N_translate("activity.invalidEventNoWorkflow", [event.id]),
    );
    return undefined;
  }
  // The check also narrows the type for the caller. Any other kind of workflow is logged and ends
  // the start without an exception.
  if (WF_isActivityWorkflow(workflow)) return workflow;
  logger.error("Cannot start flow workflow", { workflow });
  return undefined;
}
