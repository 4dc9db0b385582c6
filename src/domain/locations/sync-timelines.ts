import { Serv_send } from "../../api/server-methods.ts";
import { Util_compareTexts } from "../../base/util/texts.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import type { LegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import { Util_hasMetaNew } from "../../storage/legacy-db/meta-flags.ts";
import { IDB_transaction } from "../../storage/legacy-db/raw.ts";
import type { LocationTimeline, LocationTimelineEvent } from "../../storage/rows/location-timeline.ts";
import { holdSession } from "../../sync/session.ts";
import { readStamp } from "../../sync/stamp.ts";

/** So many timelines are read and written together. */
const portion = 250;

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
    for (let from = 0; from < answer.timelines.length; from += portion) {
      const part = answer.timelines.slice(from, from + portion);
      const stored: (LocationTimeline | undefined)[] = await Promise.all(
        part.map(({ location }) => timelines.get(location)),
      );
      const changed = part.flatMap(({ location, events }, index) => {
        const before = stored[index];
        const merged = merge(before?.events ?? [], events.map(toStoredEvent));
        return before && !isChanged(before.events, merged) ? [] : [{ id: location, events: merged }];
      });
      await Promise.all(changed.map((timeline) => timelines.put(timeline)));
      isAnyChanged ||= changed.length > 0;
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

/** The newest first. An event of the device wins over the server's copy of it, but for a note that still waits. */
function merge(stored: LocationTimelineEvent[], received: LocationTimelineEvent[]): LocationTimelineEvent[] {
  const own = stored.filter(
    (event) =>
      !event.meta?.redundant &&
      !(Util_hasMetaNew(event) && received.some((candidate) => isSameNote(event, candidate))),
  );
  const byId = new Map<unknown, LocationTimelineEvent>();
  for (const event of [...own, ...received]) {
    if (!byId.has(event.id)) byId.set(event.id, event);
  }
  return [...byId.values()].sort((a, b) => Util_compareTexts(a.date, b.date)).reverse();
}

/** The server has taken the note, but its answer was lost. */
export const isSameNote = (note: LocationTimelineEvent, other: LocationTimelineEvent) =>
  note.type === other.type &&
  note.item === other.item &&
  new Date(note.date).getTime() === new Date(other.date).getTime();

/** An event never changes: it comes or goes. */
function isChanged(before: LocationTimelineEvent[], merged: LocationTimelineEvent[]): boolean {
  const known = new Set(before.map(({ id }) => id));
  return before.length !== merged.length || merged.some(({ id }) => !known.has(id));
}
