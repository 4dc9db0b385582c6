import type { Credentials } from "../../api/server-methods.ts";
import { simpleError } from "../../base/log/crash-report.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Util_sleep } from "../../base/util/async.ts";
import { Util_second } from "../../base/util/time.ts";
import { keptCredentials, type Owner } from "../../session/kept-credentials.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { deviceCompletedData } from "../../storage/device-db/device-db.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import type { CompletedDataRecord } from "../../storage/rows/kept-work.ts";
import { Devi_changedThing } from "../../sync/older-changes.ts";
import { oneRunAtATime } from "../../sync/one-run.ts";
import { Uplo_releaseGroups } from "../../sync/uploads/queue.ts";
import { isSamePlan } from "../planner/added-events.ts";
import { clientIdOf, confirmedKeys, forgetUnusedToken } from "./sync/device-data/saved-copies.ts";
import { sendRecord } from "./sync/device-data/send-record.ts";

const turns = "Quelby device sync";

let inTurn: (() => Promise<void>) | undefined;

/** Sends what earlier people of this device left unsent, each with their own token. Never fails. */
export function Devi_syncCompletedData(): Promise<void> {
  inTurn ??= oneRunAtATime(turns, () => sendKeptWork());
  return inTurn();
}

/** Sends what a person who is back left unsent, so that the download has it. Nobody waits long for it. */
export async function Devi_sendKeptWorkOf(owner: Owner): Promise<void> {
  const isOwn = ({ userId, customer }: CompletedDataRecord) =>
    userId === owner.userId && customer.id === owner.customerId;
  const run = oneRunAtATime(turns, () => sendKeptWork({ isWanted: isOwn }));
  await Promise.race([run(), Util_sleep(10 * Util_second)]);
}

type Options = {
  isWanted: (record: CompletedDataRecord) => boolean;
  send: (record: CompletedDataRecord, credentials: Credentials) => Promise<void>;
};

export async function sendKeptWork({ isWanted, send = sendRecord }: Partial<Options> = {}): Promise<void> {
  try {
    const waiting = new Set<string>();
    const newVisits: CalendarEvent[] = []; // they lack the ids that their later changes have
    for await (const record of keptRecords()) {
      if (isWanted && !isWanted(record)) continue;
      const { type, value, userId, customer } = record;
      const thing = Devi_changedThing(record);
      const name = thing && JSON.stringify({ ...thing, userId, customer: customer.id });
      if (name && waiting.has(name)) continue; // changes of one thing go in their order
      if (type === "calendar-event" && newVisits.some((earlier) => isSamePlan(earlier, value))) continue;
      try {
        const accessToken = await tokenOf(record);
        if (!accessToken) continue; // it waits for its owner's next sign-in
        await send(record, { accessToken, customer });
        await deviceCompletedData().delete(record.id!);
        // The files of a shared report are let go when the report is sent: its owner may have it back, and need them.
        if (record.type !== "flow-report") {
          await Uplo_releaseGroups(new QuietClientLogger(), [clientIdOf(record)]);
        }
      } catch (error) {
        simpleError(error); // the record goes again with the next pass
        if (name) waiting.add(name);
        else if (type === "calendar-event") newVisits.push(value);
      }
    }
    for (const owner of await keptCredentials.owners()) await forgetUnusedToken(owner);
  } catch (error) {
    simpleError(error);
  }
}

/** In the order in which they were kept, but photos last: they take long. One by one: together they may not fit. */
async function* keptRecords(): AsyncGenerator<CompletedDataRecord> {
  const photos: number[] = [];
  for (const key of await confirmedKeys("deviceCompletedData")) {
    const record = await deviceCompletedData().get(key);
    if (record?.type === "photo") photos.push(key);
    else if (record) yield record;
  }
  for (const key of photos) {
    const photo = await deviceCompletedData().get(key);
    if (photo) yield photo;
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
