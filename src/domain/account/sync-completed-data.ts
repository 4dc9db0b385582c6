import { Serv_createHttpClient } from "../../api/http-client.ts";
import { ApiService } from "../../api/operations.ts";
import { type Credentials, Serv_send } from "../../api/server-methods.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { keptCredentials } from "../../session/kept-credentials.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { deviceCompletedData } from "../../storage/device-db/device-db.ts";
import type { CompletedDataRecord } from "../../storage/rows/kept-work.ts";
import type { LocationTimeline } from "../../storage/rows/location-timeline.ts";
import type { SmartDataItem } from "../../storage/rows/smart-data.ts";
import { changeRow } from "../../storage/transaction.ts";
import { Devi_changedThing } from "../../sync/older-changes.ts";
import { oneRunAtATime } from "../../sync/one-run.ts";
import { sendPhoto } from "../../sync/uploads/photos.ts";
import { Flow_toConfirmation } from "../reports/confirm-action.ts";
import { Devi_addCalendarEvent, Devi_sendCalendarEvent } from "./sync/device-data/kept-events.ts";
import { confirmedKeys, forgetUnusedToken } from "./sync/device-data/saved-copies.ts";

let inTurn: (() => Promise<void>) | undefined;

/** Sends what earlier people of this device left unsent, each with their own token. Never fails. */
export function Devi_syncCompletedData(): Promise<void> {
  inTurn ??= oneRunAtATime("Quelby device sync", () => sendKeptWork());
  return inTurn();
}

export async function sendKeptWork({ sendRecord = send } = {}): Promise<void> {
  try {
    const waiting = new Set<string>();
    for (const key of await confirmedKeys("deviceCompletedData")) {
      const record = await deviceCompletedData().get(key);
      if (!record) continue;
      const { userId, customer } = record;
      const thing = Devi_changedThing(record);
      const name = thing && JSON.stringify({ ...thing, userId, customer: customer.id });
      if (name && waiting.has(name)) continue; // changes of one thing go in their order
      try {
        const accessToken = await tokenOf(record);
        if (!accessToken) continue; // it waits for its owner's next sign-in
        await sendRecord(record, { accessToken, customer });
        await deviceCompletedData().delete(key);
      } catch (error) {
        simpleError(error); // the record goes again with the next pass
        if (name) waiting.add(name);
      }
    }
    for (const owner of await keptCredentials.owners()) await forgetUnusedToken(owner);
  } catch (error) {
    simpleError(error);
  }
}

/** While the owner is here, their present token takes the place of the kept one. */
async function tokenOf({ userId, customer, accessToken: own }: CompletedDataRecord): Promise<string | null> {
  const present = DS_getData();
  const owner = { userId, customerId: customer.id };
  const server = customer.domainName;
  const kept = await keptCredentials.get(owner, server);
  const isHere =
    userId === present.user?.id &&
    customer.id === present.customer?.id &&
    server === present.customer.domainName &&
    Auth_getStatus() !== "logged-out";
  if (!isHere || !present.accessToken) return kept ?? own ?? null;
  if (kept !== present.accessToken) await keptCredentials.set(owner, server, present.accessToken);
  return present.accessToken;
}

async function send(record: CompletedDataRecord, credentials: Credentials): Promise<void> {
  const { type, value } = record;
  const call = (method: string, parameters: object) => Serv_send(method, parameters, credentials);
  switch (type) {
    case "report": {
      const { report, calendarEvent } = value;
      if (!calendarEvent) throw new Error("A kept report has no calendar event");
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
      throw new Error(`Unknown kind of kept work: ${type satisfies never}`);
  }
}

type Call = (method: string, parameters: object) => Promise<unknown>;

async function sendSmartData(
  { id, key, value, type, source, meta }: SmartDataItem,
  call: Call,
): Promise<void> {
  const [targets] = meta?.targets ?? [];
  if (meta?.new && targets) await call("v2.smartData.add", { key, value, type, source, targets });
  if (meta?.updated) await call("v2.smartData.edit", { id, key, value });
  if (meta?.delete) await call("v2.smartData.delete", { id });
}

/** Each event leaves the record as soon as the server has it: a refused one must not send the others again. */
async function sendTimelineEvents(key: number, { id: location, events }: LocationTimeline, call: Call) {
  for (const event of events) {
    const { date, type, item } = event;
    await call("timeline.set", { date, type, item, location });
    await changeRow(deviceCompletedData(), key, (record) => {
      if (record?.type !== "location-timeline-event") return undefined;
      const left = record.value.events.filter(({ id }) => id !== event.id);
      return { ...record, value: { ...record.value, events: left } };
    });
  }
}
