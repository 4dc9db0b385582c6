import { DS_getData } from "../base/store/get-data.ts";
import { deviceCompletedData } from "../storage/device-db/device-db.ts";
import type { CompletedDataRecord } from "../storage/rows/kept-work.ts";
import type { SyncSession } from "./session.ts";

type Changed = { type: "smart-data" | "calendar-event"; id: unknown };

/** What a kept change is about, as the server knows it. What is only being added has no older change. */
export function Devi_changedThing({ type, value }: CompletedDataRecord): Changed | undefined {
  if (type === "smart-data" && !value.meta?.new) return { type, id: value.id };
  if (type === "calendar-event" && value.onlineId != null) return { type, id: value.onlineId };
  return undefined;
}

/**
 * The signed-in person has changed the same things again since a sign-out kept their earlier changes. Those must
 * not go out any more: arriving later, they would undo the new ones. `isAmongChanged` tells whether a kept new thing is
 * one of those that were changed: the server has taken it, but its answer was lost.
 */
export async function Devi_forgetOlderChanges(
  session: SyncSession,
  type: Changed["type"],
  ids: readonly unknown[],
  isAmongChanged: (kept: any) => boolean = () => false,
): Promise<void> {
  if (ids.length === 0 || (await deviceCompletedData().count()) === 0) return;
  const { customer, user } = DS_getData();
  const older: number[] = [];
  await deviceCompletedData().each((record) => {
    const isOwn = record.userId === user?.id && record.customer.id === customer?.id;
    if (!isOwn || record.type !== type) return;
    const thing = Devi_changedThing(record);
    if (thing ? ids.includes(thing.id) : isAmongChanged(record.value)) older.push(record.id!);
  });
  session.check(); // what a sign-out is keeping now is no older
  await deviceCompletedData().bulkDelete(older);
}
