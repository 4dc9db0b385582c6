/*
 * Measures how long the planner takes to show its first rows, with 50 locations and 100 visits and
 * with 2,000 and 5,000. For each measurement receive replaces the lists, and open then draws the
 * page in an element of its own, waits for a row's title and removes everything again. One untimed
 * opening comes first, and the processor is slowed down for the rest. With 40 times the locations
 * and 50 times the visits, the first rows may take at most 3 times as long.
 */
import { createElement } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { test, vi } from "vitest";
import { cdp } from "vitest/browser";
import { PlannerApp } from "../src/pages/planner/planner-app.tsx";
import type { CalendarEvent } from "../src/storage/rows/calendar-event.ts";
import type { FocusList } from "../src/storage/rows/focus-list.ts";
import type { LegacyReport } from "../src/storage/rows/legacy-report.ts";
import type { Location } from "../src/storage/rows/location.ts";
import { receiveLists } from "../test/received-lists.ts";
import { acme, ann, openDatabases, setSignIn } from "../test/signed-in-device.ts";
import { median, reportRatio, timed } from "./measure.ts";

const rounds = 7;
const dayLength = 86_400_000;
/**
 * Taken once, so that all dates are whole days away from the same moment.
 */
const now = Date.now();
const inDays = (days: number) => new Date(now + days * dayLength).toISOString();
const many = <Row>(count: number, make: (index: number) => Row) =>
  Array.from({ length: count }, (_, index) => make(index));

/** Two lists with half of the locations each; a tenth of the visits is for today, and another is done. */
function receive(locations: number, visits: number): void {
  // The lists and the campaign share this range, and the visits and reports below fall inside it.
  // List 0 gets the even location ids and list 1 the odd ones, so the number of locations must be
  // even.
  const range = { startDate: inDays(-50), endDate: inDays(50) };
  receiveLists({
    locations: many(
      locations,
      (id): Location => ({
        ...{ id, locationId: id, name: `Shop ${id}`, worth: id % 9, xCoord: 50, yCoord: 1 },
        ...{ address1: `${id} High Street`, address2: "", city: "Town", postCode: "AB1" },
      }),
    ),
    focusLists: [0, 1].map(
      (id): FocusList => ({
        ...{ id, locationFocusListId: id, name: `List ${id}`, range },
        locations: many(locations / 2, (index) => ({ id: 2 * index + id, callQuantity: 2, reports: [] })),
      }),
    ),
    campaigns: [{ id: 1, name: "Round", focusLists: [0, 1], ...range }],
    calendarEvents: many(visits, (id): CalendarEvent => {
      // The last digit of the id sets the day: visit 30 was yesterday and is complete, 31 is today
      // and 39 is in eight days. The reports follow the complete visits: report 3 has location 30
      // and yesterday's date, just like visit 30.
      const startDate = inDays((id % 10) - 1);
      return {
        ...{ id, location: id % locations, template: 1, campaign: 1 },
        ...{ startDate, endDate: startDate, complete: id % 10 === 0 },
      };
    }),
    reports: many(
      visits / 10,
      (id): LegacyReport => ({
        reportId: id,
        onlineId: id,
        location: (id * 10) % locations,
        date: inDays(-1),
      }),
    ),
  });
}

/** Milliseconds from the page's first drawing to the names of the first rows. */
async function open(): Promise<number> {
  const place = document.body.appendChild(document.createElement("div"));
  // Fills the window, so the page is laid out at a real size.
  place.style.cssText = "position: fixed; inset: 0";
  const root = createRoot(place);
  const time = await timed(async () => {
    // Without flushSync, React could put the drawing off until later.
    flushSync(() => root.render(createElement(PlannerApp, { params: {} })));
    // Looks once per frame, so a time is exact to about one frame.
    while (!place.querySelector("li .title")) await new Promise(requestAnimationFrame);
  });
  root.unmount();
  place.remove();
  return time;
}

test("the planner shows its first rows about as fast with many visits as with few", async () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  await openDatabases();
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user: ann });
  receive(50, 100);
  await open(); // the first time is for the browser to get ready
  const session = cdp() as any;
  // Makes the processor four times slower. It stays so until the rate is set back to 1.
  await session.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const times = { few: [] as number[], many: [] as number[] };
  for (let round = 0; round < rounds; round++) {
    receive(50, 100);
    times.few.push(await open());
    receive(2000, 5000);
    times.many.push(await open());
  }
  await session.send("Emulation.setCPUThrottlingRate", { rate: 1 });
  vi.restoreAllMocks();
  console.log("medians in ms", { few: median(times.few), many: median(times.many) });
  reportRatio("first rows of 2,000 locations and 5,000 visits", median(times.many) / median(times.few), 3);
});
