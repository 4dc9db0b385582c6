import { beforeAll, expect, test } from "vitest";
import { acme, ann, openDatabases, setSignIn } from "../../../../../test/signed-in-device.ts";
import { HttpError } from "../../../../api/http-error.ts";
import { deviceCompletedData } from "../../../../storage/device-db/device-db.ts";
import type { CalendarEvent } from "../../../../storage/rows/calendar-event.ts";
import { Cale_newEvent } from "../../../planner/calendar-events.ts";
import { Devi_addCalendarEvent, Devi_sendCalendarEvent } from "./kept-events.ts";

beforeAll(openDatabases);
beforeAll(() => setSignIn({ status: "complete" }, { user: ann }));

/**
 * The id doubles as the creation time in milliseconds, so visits 1 and 2 share place and template
 * and differ by one millisecond.
 */
const planned = (id: number) => ({ id, location: 7, template: 3, createdDate: new Date(id) });
const onDay = (day: number) => ({ startDate: new Date(2026, 0, day), endDate: "" });
const fetching = (ids: number[]) => async () => ids.map((id) => ({ ...planned(id), ...onDay(1) }));
/** It has been moved since it went out. */
const event: CalendarEvent = { ...planned(2), id: "kept", ...onDay(2), meta: { new: true } };

// The event equals planned(2) but lies on another day. With [1, 2] on the server it is matched to
// 2 and only updated, which carries the move over; with [1] nothing matches, so it is added and
// gets 70.
test.each([
  { already: "has the visit though its answer was lost", onServer: [1, 2], told: ["update 2"], onlineId: 2 },
  { already: "has another one", onServer: [1], told: ["add"], onlineId: 70 },
])("a kept visit is planned once: the server $already", async ({ onServer, told, onlineId }) => {
  const requests: string[] = [];
  const added = await Devi_addCalendarEvent(
    event,
    {},
    {
      fetchEvents: fetching(onServer),
      addEvent: async (sent) => {
        requests.push("add");
        return { ...sent, onlineId: 70, meta: {} };
      },
      updateEvent: async (sent) => void requests.push(`update ${sent.onlineId}`),
    },
  );
  expect([requests, added.onlineId]).toEqual([told, onlineId]);
});

test("a kept visit that was deleted after a lost answer goes from the server, too", async () => {
  const deleted: unknown[] = [];
  const deleteEvent = async ({ onlineId }: CalendarEvent) => void deleted.push(onlineId);
  // The event has no onlineId, so it is looked up first: [1] has no match and nothing is deleted,
  // while [1, 2] leads to one deletion, of 2.
  for (const onServer of [[1], [1, 2]]) {
    const calls = { fetchEvents: fetching(onServer), deleteEvent };
    await Devi_sendCalendarEvent({ ...event, meta: { delete: true } }, {}, calls);
  }
  expect(deleted).toEqual([2]);
});

test("visits that were planned at once, for the reports of one Done, are told apart", async () => {
  const received: CalendarEvent[] = [];
  const addEvent = async (event: CalendarEvent) => {
    const onlineId = received.push(event);
    return { ...event, onlineId, meta: {} };
  };
  const fetchEvents: any = async () => received.map((event, index) => ({ ...event, id: index + 1 }));
  // The three may be made within one millisecond. The new meta lacks neverSent, so each is looked
  // up among those received; a false match would go to the empty updateEvent and show only as a
  // count below three.
  for (const kept of [1, 2, 3].map(() => Cale_newEvent(new Date(), 7, 3, undefined)))
    await Devi_sendCalendarEvent(
      { ...kept, meta: { new: true } },
      {},
      { fetchEvents, addEvent, updateEvent: async () => {} },
    );
  expect(received).toHaveLength(3);
});

const keepNewVisit = () =>
  deviceCompletedData().add({
    type: "calendar-event",
    value: Cale_newEvent(new Date(), 7, 3, undefined),
    userId: ann.id,
    customer: acme,
  });

test("a kept visit that was never sent goes out before anybody asks for all others", async () => {
  const key = await keepNewVisit();
  const calls: string[] = [];
  const call = (name: string) => async (): Promise<any> => {
    calls.push(name);
    throw new Error("No answer");
  };
  const deps = { fetchEvents: call("get"), addEvent: call("add") };
  // The first try clears neverSent in the row before it adds. A plain error does not tell that the
  // server turned the visit down, so the mark stays off, and the second try asks first and fails
  // there.
  for (const _ of ["first", "second"]) {
    const record = await deviceCompletedData().get(key);
    await expect(Devi_sendCalendarEvent(record!.value as CalendarEvent, {}, deps)).rejects.toThrow();
  }
  expect(calls).toEqual(["add", "get"]);
});

test("all visits are asked for once after a lost answer, not with each refusal", async () => {
  const key = await keepNewVisit();
  const refused = new HttpError("No such workflow", 400);
  const calls: string[] = [];
  // The refusal puts neverSent back, so the second try adds at once. Its "Failed to fetch" leaves
  // the mark off, so the third asks, finds nothing and is refused, which restores the mark for the
  // fourth.
  for (const failure of [refused, new HttpError("Failed to fetch"), refused, refused]) {
    const fetchEvents = async () => {
      calls.push("get");
      return [];
    };
    const addEvent = async () => {
      calls.push("add");
      throw failure;
    };
    const record = await deviceCompletedData().get(key);
    const sending = Devi_sendCalendarEvent(record!.value as CalendarEvent, {}, { fetchEvents, addEvent });
    await expect(sending).rejects.toBe(failure);
  }
  expect(calls).toEqual(["add", "add", "get", "add", "add"]);
});

test("a kept visit that changes while the server refuses it stays as it then is", async () => {
  const key = await keepNewVisit();
  const { value } = (await deviceCompletedData().get(key))!;
  const moved = { ...(value as CalendarEvent), ...onDay(2), meta: { new: true } };
  const addEvent = async () => {
    // The row changes while the request is under way. It then no longer equals what was noted
    // before sending, so the refusal must not write the older event, with its mark, over the move.
    await deviceCompletedData().update(key, { value: moved });
    throw new HttpError("No such workflow", 400);
  };
  await expect(Devi_addCalendarEvent(value as CalendarEvent, {}, { addEvent })).rejects.toThrow();
  expect((await deviceCompletedData().get(key))!.value).toEqual(moved);
});
