/*
 * Sends waiting notes one after another, between two rounds of bringing timelines down. The first
 * round happens only when notes wait, and lets the merge drop those that the server already has;
 * the last one fetches the copies of what was just sent. The session is checked before each send
 * and each marking.
 */
import { Serv_isRefused } from "../../api/refusals.ts";
import { Serv_send } from "../../api/server-methods.ts";
import { err } from "../../base/log/crash-report.ts";
import type { LegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import { Util_hasMetaNew } from "../../storage/legacy-db/meta-flags.ts";
import {
  IDB_locationKeysReadAll,
  IDB_locationTimelineEventsReadAll,
} from "../../storage/legacy-db/repositories.ts";
import type { LocationTimeline, LocationTimelineEvent } from "../../storage/rows/location-timeline.ts";
import { IDB_change } from "../../storage/transaction.ts";
import type { SyncSession } from "../../sync/session.ts";
import { Loca_updateCurrentTimeline } from "./current-timeline.ts";
import { Loca_syncTimelines } from "./sync-timelines.ts";

/** Sends the events made here. Each stays until the server's copy of it comes with the timelines. */
export async function Sync_uploadTimelineEvents(
  legacyStore: LegacyStore,
  session: SyncSession,
  serverTime: number,
  { send = Serv_send, syncTimelines = Loca_syncTimelines, report = err } = {},
): Promise<void> {
  const receive = async () => {
    const timelines = await IDB_locationTimelineEventsReadAll();
    const locationIds = await IDB_locationKeysReadAll();
    session.check();
    await syncTimelines(legacyStore, timelines, locationIds, serverTime, Loca_updateCurrentTimeline);
  };
  const waiting = await IDB_locationTimelineEventsReadAll();
  if (waiting.some(({ events }) => events.some(Util_hasMetaNew))) {
    // The server may have taken notes though its answer was lost: sent again, they would be on the timeline twice.
    await receive().catch((error) => {
      // A refusal does not keep the notes from being sent; after another error none goes out.
      if (!Serv_isRefused(error)) throw error;
    });
  }
  // Read again, because the first round may have replaced waiting notes with the server's copies.
  for (const { id: location, events } of await IDB_locationTimelineEventsReadAll()) {
    for (const event of events.filter(Util_hasMetaNew)) {
      const { date, type, item } = event;
      const data = { date, type, item, location };
      session.check();
      try {
        await send("timeline.set", data);
      } catch (error) {
        session.check();
        report(error, { extra: { data, context: "Unable to add timeline event" } });
        // The note keeps its new flag, so the next sync tries it again, and the remaining notes
        // still get their turn.
        continue;
      }
      session.check();
      // The mark takes the place of the new flag: the note is not sent again, and the next merge
      // of this timeline leaves it out. It is set on the events as stored now, so that notes
      // written during the request are kept.
      await IDB_change<LocationTimeline>("location_timeline_events", location, (stored) => {
        const mark = (one: LocationTimelineEvent) =>
          one.id === event.id ? { ...one, meta: { redundant: true } } : one;
        return stored && { ...stored, events: stored.events.map(mark) };
      });
    }
  }
  await receive();
}
