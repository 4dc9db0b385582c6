import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { err } from "../../base/log/crash-report.ts";
import { Util_newId } from "../../base/util/new-id.ts";
import { User_get } from "../../session/user.ts";
import type { LocationTimeline, LocationTimelineEvent } from "../../storage/rows/location-timeline.ts";
import { IDB_change } from "../../storage/transaction.ts";
import { Loca_setTimeline } from "./current-timeline.ts";

/** Puts the event first on the location's timeline. */
async function putFirst(event: LocationTimelineEvent, locationId: number): Promise<void> {
  await IDB_change<LocationTimeline>("location_timeline_events", locationId, (timeline) => ({
    id: locationId,
    events: [event, ...(timeline?.events ?? [])],
  }));
}

/** For an event that only tells of a record kept elsewhere: never fails. */
export async function Loca_addTimelineEvent(event: LocationTimelineEvent, locationId: number): Promise<void> {
  try {
    await putFirst(event, locationId);
  } catch (error) {
    err(error, { extra: { locationId, context: "Unable to get or sets timeline events for location" } });
  }
}

/** A note of the signed-in person, which the next sync sends. */
export const newTextEvent = (text: string): LocationTimelineEvent => ({
  id: Util_newId(),
  date: new Date().toISOString(),
  type: "text",
  item: text,
  author: { name: User_get()?.name },
  meta: { new: true },
});

/** Records a note, and shows it. It is sent with the next sync. Fails when the device cannot keep it. */
export async function Loca_addTextEvent(text: string, locationId: number): Promise<void> {
  Logg_trackEvent("Start", { label: "location.addEvent" });
  await putFirst(newTextEvent(text), locationId);
  await Loca_setTimeline(locationId);
}
