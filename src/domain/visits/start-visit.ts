import { Logg_trackEvent } from "../../base/log/analytics.ts";
import type { Logger } from "../../base/log/logger.ts";
import { fromHere } from "../../router/from-here.ts";
import { Rout_back, Rout_leaveLoading, Rout_toLoading } from "../../router/navigate.ts";
import { Rout_replaceSelectAction } from "../../router/routes/activity.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import type { Location } from "../../storage/rows/location.ts";
import type { OpenReport } from "../../storage/rows/open-report.ts";
import { Flow_publishOpenStateChange } from "../reports/report-updates.ts";
import type { ScheduledInstanceView } from "../todo/scheduled-instances.ts";
import { discardVisit, newVisit, storeVisit } from "./start/new-visit.ts";
import { eventWithCampaign, workflowOfEvent } from "./start/planned-work.ts";
import { Acti_showVisit } from "./visit.ts";

/**
 * Starts a visit at the location for one of its planned events, and opens its first page. When it cannot start, the
 * person reads why where they came from. Whoever has gone elsewhere meanwhile stays there.
 */
export async function Acti_startActivity(
  logger: Logger,
  location: Location,
  eventId: CalendarEvent["id"],
  scheduledInstance?: ScheduledInstanceView | null,
  teamDoneFor?: number | null,
  originReport?: number | null,
  goOn = fromHere(),
): Promise<void> {
  Logg_trackEvent("Start", { label: "activity.startActivity" });
  goOn(Rout_toLoading);
  let visit: OpenReport | undefined;
  try {
    const event = await eventWithCampaign(eventId, location.id);
    const workflow = event && (await workflowOfEvent(logger, event));
    if (!workflow) return void Rout_leaveLoading(Rout_back);
    const start = await newVisit(location, event, workflow, { scheduledInstance, teamDoneFor, originReport });
    visit = start.visit;
    await storeVisit(start);
    Acti_showVisit(visit);
    const isLedOn = Rout_leaveLoading(() => Rout_replaceSelectAction(location.id));
    if (!isLedOn) Flow_publishOpenStateChange(visit.clientId, "open"); // the to-do list may be on show by now
  } catch (error) {
    if (visit) await discardVisit(visit).catch((failure) => logger.error(failure));
    Rout_leaveLoading(Rout_back);
    throw error;
  }
}
