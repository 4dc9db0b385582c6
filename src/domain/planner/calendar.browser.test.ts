/*
 * Drives Cale_sync against the device's databases, with callbacks playing the server. Most tests
 * store events whose meta marks them as new, updated or deleted, call run, and compare the calls
 * that went out and the rows that remain. The helper can make one kind of call fail, or change the
 * data while a call is under way. Later tests sync twice, because what the first attempt left
 * behind decides what the second may send.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { HttpError } from "../../api/http-error.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_clear } from "../../storage/legacy-db/raw.ts";
import {
  IDB_calendarEventsReadAll,
  IDB_calendarEventsWrite,
  IDB_reportsReadAll,
  IDB_reportWrite,
} from "../../storage/legacy-db/repositories.ts";
import { Rpts_openReportRead, Rpts_openReportWrite } from "../../storage/main-db/open-report.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import {
  Cale_addLocalEvent,
  Cale_newEvent,
  Plan_deleteEvent,
  Plan_updateLocalEvent,
} from "./calendar-events.ts";
import { Cale_sync } from "./calendar-sync.ts";

beforeAll(openDatabases);
// The databases are opened once for all tests, so events that one test leaves behind would be
// synced by the next without this clearing.
beforeEach(async () => {
  setSignIn({ status: "complete" }, { user: ann });
  await IDB_clear(IDB_connection(), "calendar_events");
});

/**
 * The caller's fields are spread last and win over the defaults. An event has neither an onlineId
 * nor meta unless the test gives them.
 */
const event = (own: Partial<CalendarEvent> & { id: string | number }): CalendarEvent => ({
  startDate: "2026-01-01",
  endDate: "2026-01-01",
  location: 7,
  template: 3,
  ...own,
});

/** Syncs with a server that knows the given events; gives the calls, and what is then stored. */
async function run(
  server: object[] | null,
  during = async () => {},
  failing = "",
  list = (): object => ({ events: server }),
) {
  // Null switches the single-location preference on. Tests that pass it expect stored events to
  // stay, although no list of events comes back.
  DS_setData("ServerPreferencesFetched", () => ({ serverPrefs: { location: { single: !server } } }));
  const calls: string[] = [];
  const call = async (name: string, id: unknown) => {
    // The call is noted before anything can fail, so refused calls appear in the result too.
    // During then runs while the sync still waits for its answer.
    calls.push(`${name} ${id}`);
    await during();
    if (name === failing) throw new Error("refused");
  };
  await Cale_sync({
    online: async () => true,
    send: async () => list() as any,
    addEvent: async (added) => {
      await call("add", added.id);
      // Every successful add answers with onlineId 90 and empty meta, which is where the 90 in the
      // expectations comes from.
      return { ...added, onlineId: 90, meta: {} };
    },
    updateEvent: ({ id }) => call("update", id),
    deleteEvent: ({ id }) => call("delete", id),
  });
  return { calls, stored: await IDB_calendarEventsReadAll() };
}

// Columns are the state, the event's own fields, the expected calls and the rows left. The last
// case has no onlineId, so the row disappears without any call to the server.
test.each<[string, Partial<CalendarEvent>, calls: string[], left: object[]]>([
  ["downloaded", { onlineId: 1 }, [], [{ onlineId: 1 }]],
  ["new", { meta: { new: true } }, ["add a"], [{ onlineId: 90, meta: {} }]],
  ["changed", { onlineId: 1, meta: { updated: true } }, ["update a"], [{ onlineId: 1, meta: {} }]],
  ["deleted", { onlineId: 1, meta: { delete: true } }, ["delete a"], []],
  ["deleted and never sent", { meta: { delete: true } }, [], []],
])("an event that is %s", async (_, own, calls, left) => {
  await IDB_calendarEventsWrite([event({ id: "a", ...own })]);
  expect(await run(null)).toMatchObject({ calls, stored: left });
});

test.each([
  ["add", { meta: { new: true } }],
  ["update", { onlineId: 1, meta: { updated: true } }],
  ["delete", { onlineId: 1, meta: { delete: true } }],
])("a failed %s goes again", async (failing, own) => {
  await IDB_calendarEventsWrite([event({ id: "a", ...own })]);
  // The whole row must be unchanged, its mark in meta included, since that mark is what makes the
  // next sync try again.
  expect((await run(null, undefined, failing)).stored).toEqual([event({ id: "a", ...own })]);
});

// The answer to the add and the person's change meet in one row. It must take onlineId 90 from the
// answer but keep the change's mark; otherwise the edit or deletion would never reach the server.
test.each([
  [
    "edited",
    () => Plan_updateLocalEvent(event({ id: "a", location: 8 })),
    { location: 8, meta: { updated: true } },
  ],
  ["deleted", () => Plan_deleteEvent("a"), { location: 7, meta: { delete: true } }],
])("an event that is %s while it is being added", async (_, during, left) => {
  await IDB_calendarEventsWrite([event({ id: "a", meta: { new: true } })]);
  expect((await run(null, during)).stored).toMatchObject([{ onlineId: 90, ...left }]);
});

test("an event that is deleted right before it goes out again is not planned", async () => {
  await IDB_calendarEventsWrite([event({ id: "a", meta: { new: true } })]);
  // The real get is kept before the spy replaces it, so that the replacement can still do the
  // read.
  const { get } = IDBObjectStore.prototype;
  const reading = vi.spyOn(IDBObjectStore.prototype, "get");
  // Only the first read is intercepted. The deletion starts just before it and is not awaited, so
  // it falls between the sync's choice of the event and its sending.
  reading.mockImplementationOnce(function (this: IDBObjectStore, key) {
    void Plan_deleteEvent("a");
    return get.call(this, key);
  });
  expect((await run(null)).calls).toEqual([]);
  reading.mockRestore();
  expect((await run(null)).stored).toEqual([]);
});

test("the report and the open visit learn the server's id of their event", async () => {
  // The same event, still without an onlineId, is copied into a report and into the open visit.
  // Both copies must receive 90 once the add is answered.
  const planned = event({ id: "a", meta: { new: true } });
  await IDB_calendarEventsWrite([planned]);
  await IDB_reportWrite(new QuietClientLogger(), { clientId: "visit", uploaded: false, event: planned });
  await Rpts_openReportWrite({ clientId: "open", calendarEvent: planned } as any);
  await run(null);
  expect(await IDB_reportsReadAll()).toMatchObject([{ event: { onlineId: 90 } }]);
  expect(await Rpts_openReportRead()).toMatchObject({ clientId: "open", calendarEvent: { onlineId: 90 } });
});

test("the server's events take the place of the stored ones", async () => {
  await IDB_calendarEventsWrite([
    event({ id: "gone", onlineId: 1, meta: { updated: true } }),
    event({ id: "same", onlineId: 2, meta: {} }),
    event({ id: "edited", onlineId: 3, meta: { updated: true } }),
  ]);
  // The server knows 2, 3 and 4 at location 9, with the author as an object; stored rows hold just
  // the author's id, 5.
  const server = [2, 3, 4].map((id) => ({ ...event({ id, location: 9 }), author: { id: 5 } }));
  const { stored } = await run(server, undefined, "update");
  // Event 1 is gone because the server no longer lists it, even with an unsent change. The refused
  // update lets "edited" keep location 7, while "same" takes 9 but keeps its local id. Number 4
  // comes first because IndexedDB sorts number keys before strings.
  expect(stored.map(({ id, onlineId, location, author }) => [id, onlineId, location, author])).toEqual([
    [4, 4, 9, 5],
    ["edited", 3, 7, undefined],
    ["same", 2, 9, 5],
  ]);
});

const createdDate = "2026-01-01T08:00:00Z";
/**
 * The server's event has another id but the same creation time as the local one, there as text and
 * here as a Date.
 */
const taken = () => ({ events: [event({ id: 5, createdDate })] });

// A match turns the add into an update under the server's id 5. A failure without a status leaves
// open whether the event arrived, so nothing is sent and no onlineId is stored. After a 400 the
// event is added again and gets 90.
test.each<[string, () => object, calls: string[], onlineId?: number, copy?: number]>([
  ["which the server has", taken, ["update a"], 5],
  ["of which the last release stored the server's copy", taken, ["update a"], 5, 5],
  ["which nobody can tell", () => Promise.reject(new HttpError("Failed to fetch")), []],
  ["which the server does not say", () => Promise.reject(new HttpError("No calendar", 400)), ["add a"], 90],
])("a new event whose first answer was lost, %s", async (_, list, calls, onlineId, copy) => {
  await IDB_calendarEventsWrite([
    event({ id: "a", createdDate: new Date(createdDate), meta: { new: true } }),
  ]);
  if (copy) await IDB_calendarEventsWrite([event({ id: copy, onlineId: copy, createdDate })]);
  const after = await run(null, undefined, "", list);
  expect(after.calls).toEqual(calls);
  // Exactly one row may remain, under the local id "a", even where a second copy was stored under
  // 5.
  expect(after.stored.map((stored) => [stored.id, stored.onlineId])).toEqual([["a", onlineId]]);
});

test("whoever deletes one of two copies that the last release has stored of a visit keeps the other", async () => {
  await IDB_calendarEventsWrite([
    event({ id: "a", createdDate: new Date(createdDate), meta: { new: true } }),
    event({ id: 5, onlineId: 5, createdDate }),
  ]);
  // Only the unsent copy is deleted. No delete may go out for 5, although both share their
  // creation time.
  await Plan_deleteEvent("a");
  expect(await run(taken().events)).toMatchObject({ calls: [], stored: [{ id: 5 }] });
});

test("a new visit goes out before anybody asks for all others; deleted after a lost answer, it stays away", async () => {
  const list = vi.fn(() => ({ events: [] as object[] }));
  const planned = await Cale_addLocalEvent(new QuietClientLogger(), new Date(), 7, 3, undefined);
  expect((await run(null, undefined, "add", list)).calls).toEqual([`add ${planned.id}`]);
  // A visit that was never tried cannot be on the server yet, so the first sync adds it without
  // fetching the list.
  expect(list).not.toHaveBeenCalled();
  await Plan_deleteEvent(planned.id);
  const refused = () => Promise.reject(new HttpError("No calendar", 400));
  // The add failed without a status, so the visit may exist on the server. While the list is
  // refused there is no id to delete by, and nothing is sent. Once the list shows the visit as 5,
  // the delete goes out and the row disappears.
  expect((await run(null, undefined, "", refused)).calls).toEqual([]);
  list.mockReturnValue({ events: [{ ...planned, id: 5 }] });
  expect(await run(null, undefined, "", list)).toEqual({ calls: [`delete ${planned.id}`], stored: [] });
});

// The number after the status tells how often the list is fetched over both syncs. A 400 on the
// add proves that the visit was not taken, so none is needed; after a 500 it may have been.
test.each([
  ["has refused", 400, 0],
  ["has failed at", 500, 1],
  ["has refused, as it did in the last release,", 400, 1, { new: true }],
])(
  "a new visit that the server %s goes again, and all others are asked for only if it may be among them",
  async (_, status, lists, meta?: object) => {
    const list = vi.fn(() => ({ events: [] }));
    const planned = await Cale_addLocalEvent(new QuietClientLogger(), new Date(), 7, 3, undefined);
    // Meta is replaced as a whole, so that only the new mark remains. The sync then has to look at
    // the list even after a 400.
    if (meta) await IDB_calendarEventsWrite([{ ...planned, meta }]);
    await run(null, () => Promise.reject(new HttpError("No such workflow", status)), "", list);
    expect((await run(null, undefined, "", list)).calls).toEqual([`add ${planned.id}`]);
    expect(list).toHaveBeenCalledTimes(lists);
  },
);

test("a planned visit starts in the hour from eleven", () => {
  // Only the hour changes: 15:42:10 becomes 11:42:10. The campaign -1 stands for none and is
  // stored as undefined.
  const planned = Cale_newEvent(new Date(2026, 0, 5, 15, 42, 10), 7, 3, -1);
  expect(planned).toMatchObject({
    startDate: new Date(2026, 0, 5, 11, 42, 10),
    author: 1,
    meta: { new: true },
  });
  expect(planned.campaign).toBeUndefined();
});
