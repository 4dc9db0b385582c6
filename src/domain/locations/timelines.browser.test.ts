/*
 * Runs Loca_syncTimelines with a made-up server answer and checks what is then stored for location
 * 7. Each test begins with the events "own" of 3 January and "sent" of 2 January, which some
 * replace with their own. The helper run sets the stamp, syncs, and gives back the stored ids, the
 * whole row and how often onChanged was called.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { Util_unixTime } from "../../base/util/date-value.ts";
import { IDB_currentLegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import {
  IDB_locationTimelineEventsRead,
  IDB_locationTimelineEventsWrite,
} from "../../storage/legacy-db/repositories.ts";
import type { LocationTimelineEvent } from "../../storage/rows/location-timeline.ts";
import { Loca_syncTimelines } from "./sync-timelines.ts";
import { Loca_addTextEvent } from "./timeline-events.ts";

beforeAll(openDatabases);

const event = (id: string | number, day: number, own = {}): LocationTimelineEvent => ({
  id,
  type: "text",
  item: String(id),
  date: new Date(Date.UTC(2026, 0, day)).toISOString(),
  ...own,
});
const stamp = () => IDB_currentLegacyStore!.getlastDBupdate("timeline").value;

/** Behind the device's clock. */
const serverTime = Date.UTC(2020, 0, 1);

beforeEach(async () => {
  await IDB_locationTimelineEventsWrite([{ id: 7, events: [event("own", 3), event("sent", 2)] }]);
});

/**
 * What is passed as during happens inside the request: after the stamp was read, and before the
 * answer is merged with what is stored.
 */
async function run(events: LocationTimelineEvent[], during = async () => {}) {
  IDB_currentLegacyStore!.setlastDBupdate("timeline", Util_unixTime(5));
  const onChanged = vi.fn();
  const send = vi.fn(async (): Promise<any> => {
    await during();
    return { timelines: [{ location: 7, events }] };
  });
  // Location 7 is both stored and listed but is asked for once; 8 is asked for although it has no
  // timeline in the call.
  await Loca_syncTimelines(IDB_currentLegacyStore!, [{ id: 7 }], [7, 8], serverTime, onChanged, { send });
  expect(send).toHaveBeenCalledWith("v2.timeline.getAll", {
    spec: { from: expect.any(String), since: 5 },
    locations: [7, 8],
  });
  const stored = await IDB_locationTimelineEventsRead(7);
  return { ids: stored!.events.map(({ id }) => id), stored, changes: onChanged.mock.calls.length };
}

test("the server's events come in between the device's own, the newest first", async () => {
  const smartData = {
    id: 5,
    type: "smartdata",
    date: new Date("2026-01-04"),
    item: { key: "Floor" },
    author: {},
  };
  const { ids, stored, changes } = await run([event(1, 1), event("own", 9), smartData]);
  // The event "own" keeps the device's date of 3 January, though the server's copy says the 9th:
  // otherwise it would stand before 5, which is of the 4th.
  expect(ids).toEqual([5, "own", "sent", 1]);
  expect(changes).toBe(1);
  expect(stored!.events[0]).toEqual({
    id: 5,
    type: "smartdata",
    date: "2026-01-04T00:00:00.000Z",
    item: { key: "Floor", id: 5 },
  });
  expect(stamp()).toBe(serverTime);
});

test("a note written while the server answers stays", async () => {
  // The stored events are read only once the answer is there, in the transaction that writes them,
  // so the new note is merged too.
  const { ids } = await run([event(1, 1)], () => Loca_addTextEvent("later", 7));
  expect(ids).toEqual([expect.any(String), "own", "sent", 1]);
});

test("a note that the device cannot keep fails", async () => {
  // Only the next put throws; the error must pass through Loca_addTextEvent, which does not catch
  // it.
  vi.spyOn(IDBObjectStore.prototype, "put").mockImplementationOnce(() => {
    throw new DOMException("no room", "QuotaExceededError");
  });
  await expect(Loca_addTextEvent("lost", 7)).rejects.toThrow("no room");
});

test("what a sent report has made superfluous goes, and nothing is written without a change", async () => {
  // The answer leaves out "sent", yet that stays: merging gives the same two ids as before, so
  // there is nothing to write or to tell.
  expect((await run([event("own", 3)])).changes).toBe(0);
  const redundant = { meta: { redundant: true } };
  await IDB_locationTimelineEventsWrite([{ id: 7, events: [event("on its way", 3, redundant)] }]);
  expect((await run([event(1, 4)])).ids).toEqual([1]);
});

test("a visit that the server has shows also beside a newer note", async () => {
  const redundant = { meta: { redundant: true } };
  await IDB_locationTimelineEventsWrite([
    { id: 7, events: [event("note", 5), event("on its way", 3, redundant)] },
  ]);
  expect((await run([event(1, 3, { type: "report" })])).ids).toEqual(["note", 1]);
});

test("a note that the server took without its answer coming through stands there once", async () => {
  // The server's copy has another id, so type, text and time have to show that it is the same
  // note. The event "other" has the same time but another text, and stays.
  const note = event("own", 5, { item: "Gate is open", meta: { new: true } });
  await IDB_locationTimelineEventsWrite([{ id: 7, events: [note, event("other", 5, { meta: note.meta })] }]);
  expect((await run([{ ...note, id: 1, meta: undefined }])).ids.sort()).toEqual([1, "other"]);
});

test("somebody asks for everything meanwhile: so the next sync does", async () => {
  // The stamp was set back to 0 during the request, and must not be moved on to serverTime after
  // it.
  await run([event(1, 1)], async () => IDB_currentLegacyStore!.setlastDBupdate("timeline", Util_unixTime(0)));
  expect(stamp()).toBe(0);
});
