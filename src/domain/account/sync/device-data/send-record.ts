/*
 * Sends one record of completed work that was kept through a sign-out, choosing the way by its
 * type. The calls use the credentials passed in, because the owner need not be the person signed
 * in now. A failure reaches the caller, and timeline events are additionally taken off the stored
 * record one at a time.
 */
import { Serv_createHttpClient } from "../../../../api/http-client.ts";
import { ApiService } from "../../../../api/operations.ts";
import { Serv_unlessRefused } from "../../../../api/refusals.ts";
import { type Credentials, Serv_send } from "../../../../api/server-methods.ts";
import { deviceCompletedData } from "../../../../storage/device-db/device-db.ts";
import type { CompletedDataRecord } from "../../../../storage/rows/kept-work.ts";
import type { LocationTimeline, LocationTimelineEvent } from "../../../../storage/rows/location-timeline.ts";
import { changeRow } from "../../../../storage/transaction.ts";
import { sendPhoto } from "../../../../sync/uploads/photos.ts";
import { isSameNote } from "../../../locations/sync-timelines.ts";
import { Flow_toConfirmation } from "../../../reports/confirm-action.ts";
import { Devi_addCalendarEvent, Devi_sendCalendarEvent } from "./kept-events.ts";
import { sendFinishedReport } from "./send-finished-report.ts";
import { sendSmartData } from "./send-smart-data.ts";
import { sendWaitingPost } from "./send-waiting-post.ts";

/** Fails when the server does not take it. */
export async function sendRecord(record: CompletedDataRecord, credentials: Credentials): Promise<void> {
  const { type, value } = record;
  const call = (method: string, parameters: object) => Serv_send(method, parameters, credentials);
  switch (type) {
    case "flow-report":
      return sendFinishedReport(value.id, record, credentials);
    case "post":
      return sendWaitingPost(value, record, call);
    case "report": {
      const { report, calendarEvent } = value;
      // Saving puts reports without a planned visit among the work in progress, so none is
      // expected here.
      if (!calendarEvent) throw new Error("A kept report has no calendar event");
      // The server has to know the event before the report can refer to it. An event with onlineId
      // 5 is used as it is; one without is added first, and the id from that answer is used.
      const { onlineId } =
        calendarEvent.onlineId == null
          ? await Devi_addCalendarEvent(calendarEvent, credentials)
          : calendarEvent;
      await call("v2.reports.add", { ...report, event: onlineId });
      return;
    }
    case "non-workflow-action-report":
      return ApiService(Serv_createHttpClient(credentials)).confirmAction(Flow_toConfirmation(value));
    case "photo":
      await sendPhoto(value, call);
      return;
    case "smart-data":
      return sendSmartData(value, call);
    case "location-timeline-event":
      return sendTimelineEvents(record.id!, value, call);
    case "calendar-event":
      await Devi_sendCalendarEvent(value, credentials);
      return;
    default:
      // The compiler rejects a type without a case. The throw is for stored rows whose type this
      // code does not know.
      throw new Error(`Unknown kind of kept work: ${type satisfies never}`);
  }
}

type Call = (method: string, parameters: object) => Promise<any>;

/** Each event leaves the record as soon as the server has it: a refused one must not send the others again. */
async function sendTimelineEvents(key: number, { id: location, events }: LocationTimeline, call: Call) {
  // The server may have taken some without its answer coming through.
  const wanted = { spec: { from: new Date().toISOString(), since: 0 }, locations: [location] };
  const answer = await Serv_unlessRefused(call("v2.timeline.getAll", wanted));
  // Without a usable answer nothing counts as known, and all the events are sent.
  const known: LocationTimelineEvent[] = answer?.timelines[0]?.events ?? [];
  for (const event of events) {
    const { date, type, item } = event;
    // Say A, B and C were kept, and the answer for B was lost. The next attempt finds B and C on
    // the record, sees that the server has B, drops it without sending, and sends C.
    const isKnown = known.some((other) => isSameNote(event, other));
    if (!isKnown) await call("timeline.set", { date, type, item, location });
    // Works on the record as it is stored now, not on the list read at the start, and removes just
    // this event.
    await changeRow(deviceCompletedData(), key, (record) => {
      if (record?.type !== "location-timeline-event") return undefined;
      const left = record.value.events.filter(({ id }) => id !== event.id);
      return { ...record, value: { ...record.value, events: left } };
    });
  }
}
