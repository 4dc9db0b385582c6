import { beforeAll, expect, test } from "vitest";
import { openDatabases } from "../../../../../test/signed-in-device.ts";
import type { CalendarEvent } from "../../../../storage/rows/calendar-event.ts";
import { Devi_addCalendarEvent } from "./kept-events.ts";

beforeAll(openDatabases);

const planned = { location: 7, template: 3, createdDate: new Date(1) };
const onDay = (day: number) => ({ ...planned, startDate: new Date(2026, 0, day), endDate: "" });

test.each([
  { already: "has the visit though its answer was lost", onServer: [1, 2], told: ["update 2"], onlineId: 2 },
  { already: "has one of another day", onServer: [1], told: ["add"], onlineId: 70 },
])("a kept visit is planned once: the server $already", async ({ onServer, told, onlineId }) => {
  const requests: string[] = [];
  const event: CalendarEvent = { id: "kept", ...onDay(2), meta: { new: true } };
  const added = await Devi_addCalendarEvent(
    event,
    {},
    {
      fetchEvents: async () => onServer.map((day) => ({ id: day, ...onDay(day) })),
      addEvent: async (sent) => {
        requests.push("add");
        return { ...sent, onlineId: 70, meta: {} };
      },
      updateEvent: async (sent) => void requests.push(`update ${sent.onlineId}`),
    },
  );
  expect([requests, added.onlineId]).toEqual([told, onlineId]);
});
