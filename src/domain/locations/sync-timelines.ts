import { Serv_send } from "../../api/server-methods.ts";
import { Util_compareTexts } from "../../base/util/texts.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import type { LegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import { IDB_transaction } from "../../storage/legacy-db/raw.ts";
import type { LocationTimeline, LocationTimelineEvent } from "../../storage/rows/location-timeline.ts";
import { holdSession } from "../../sync/session.ts";
import { readStamp } from "../../sync/stamp.ts";

type Answer = { timelines: { location: number; events: LocationTimelineEvent[] }[] };

/**
 * Brings down the timelines of the given locations, and keeps the events made on the device. `serverTime` is a time of
 * the server's own before this: the device's clock may run ahead, and colleagues' events would be missed.
 */
export async function Loca_syncTimelines(
  legacyStore: LegacyStore,
  stored: readonly Pick<LocationTimeline, "id">[],
  locationIds: readonly number[],
  serverTime: number,
  onChanged: () => void,
  { send = Serv_send } = {},
): Promise<void> {
  const session = holdSession();
  const stamp = readStamp(legacyStore, "timeline");
  const answer: Answer = await send("v2.timeline.getAll", {
    spec: { from: new Date().toISOString(), since: stamp.since },
    locations: [...new Set([...stored.map(({ id }) => id), ...locationIds])],
  });
  session.check();

  let isAnyChanged = false;
  const store = "location_timeline_events";
  await IDB_transaction(IDB_connection(), [store], "readwrite", async (transaction) => {
    const timelines = transaction.objectStore(store);
    for (const { location, events } of answer.timelines) {
      const before: LocationTimeline | undefined = await timelines.get(location);
      const merged = merge(before?.events ?? [], events.map(toStoredEvent));
      if (before && !isChanged(before.events, merged)) continue;
      await timelines.put({ id: location, events: merged });
      isAnyChanged = true;
    }
  });
  stamp.moveTo(serverTime);
  if (isAnyChanged) onChanged();
}

function toStoredEvent(event: LocationTimelineEvent): LocationTimelineEvent {
  const { id, type, item, date } = event;
  const isoDate = new Date(date).toISOString();
  if (type === "smartdata") return { id, type, item: { ...item, id }, date: isoDate };
  return { ...event, date: isoDate };
}

/** The newest first. An event of the device wins over the server's copy of it. */
function merge(stored: LocationTimelineEvent[], received: LocationTimelineEvent[]): LocationTimelineEvent[] {
  const byId = new Map<unknown, LocationTimelineEvent>();
  for (const event of [...stored.filter(({ meta }) => !meta?.redundant), ...received]) {
    if (!byId.has(event.id)) byId.set(event.id, event);
  }
  return [...byId.values()].sort((a, b) => Util_compareTexts(a.date, b.date)).reverse();
}

function isChanged(before: LocationTimelineEvent[], merged: LocationTimelineEvent[]): boolean {
  if (before.length !== merged.length) return true;
  const newest = ([first]: LocationTimelineEvent[]) => first && new Date(first.date).getTime();
  return newest(before) !== newest(merged);
}
