/*
 * Turns planned visits into the server's calendar calls. Adding gives back the event with the
 * server's id as onlineId; updating and deleting name the event by that onlineId, so it must have
 * been added before.
 */
import { type Credentials, Serv_send } from "../../api/server-methods.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";

/** Without credentials the signed-in person sends. */
type Send = (event: CalendarEvent, credentials?: Credentials) => Promise<unknown>;

/** Gives the event with the id that the server knows it by. */
export async function Cale_addEvent(event: CalendarEvent, credentials?: Credentials): Promise<CalendarEvent> {
  const { createdDate } = event;
  // The creation date goes along because isSamePlan later needs it to recognise the server's copy
  // if this answer is lost.
  const { id } = await Serv_send("calendar.add", { ...planned(event), createdDate }, credentials);
  return { ...event, onlineId: id, meta: {} };
}

export const Cale_updateEvent: Send = (event, credentials) =>
  Serv_send("calendar.update", { id: event.onlineId, ...planned(event) }, credentials);

export const Cale_deleteEvent: Send = (event, credentials) =>
  Serv_send("calendar.delete", { id: event.onlineId }, credentials);

function planned({ data, startDate, endDate, recurring, location, campaign, template }: CalendarEvent) {
  return { data, startDate, endDate, recurring, location, campaign, template };
}
