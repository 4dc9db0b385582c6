/*
 * Renders the planner's pages in a browser and checks them through what a person sees, the address
 * in the history and the contents of the stores. Lists are handed over as if received from the
 * server, while the route service and the sending of visits are replaced by functions that give
 * set answers and note their calls. The fixtures at the top fit together by their ids, so a
 * changed id or number there alters the results expected further down. Each test begins signed in,
 * with both page stores reset and the address at the planner.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { confirm } from "../../../test/confirm.tsx";
import { receiveLists } from "../../../test/received-lists.ts";
import { acme, ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Util_dayText } from "../../base/util/dates.ts";
import { LocationStore } from "../../domain/locations/location-store.ts";
import { Cale_newEvent } from "../../domain/planner/calendar-events.ts";
import { Cale_sync } from "../../domain/planner/calendar-sync.ts";
import { Plan_dispatch, PlannerStore, plannedDay, routeOfDay } from "../../domain/planner/planner-store.ts";
import { dayjs } from "../../i18n/dates.ts";
import { hashHistory } from "../../router/history.ts";
import { IDB_calendarEventsWrite } from "../../storage/legacy-db/repositories.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import type { CalendarEvent } from "../../storage/rows/calendar-event.ts";
import type { FocusList } from "../../storage/rows/focus-list.ts";
import type { Location } from "../../storage/rows/location.ts";
import { Plan_optimiseRoute } from "./optimise-route.ts";
import { PlannerApp } from "./planner-app.tsx";

/**
 * Keeps the present time of day, so day(0) is this moment and not midnight.
 */
const day = (days: number) => dayjs().add(days, "day").toISOString();

/**
 * Coordinates follow from the id: shop 5 lies at latitude 55 and longitude 5.
 */
const shop = (id: number, name: string, worth?: number): Location => ({
  ...{ id, locationId: id, name, worth, xCoord: 50 + id, yCoord: id },
  ...{ address1: "1 Quay", address2: "", city: "Town", postCode: "AB1" },
});
const shops = [shop(5, "Bakery", 1), shop(6, "Café", 3), shop(7, "Depot")];
/**
 * By default a visit is today, in campaign 2 with template 3, which is the template that campaign
 * 2 offers below.
 */
const visit = (id: number | string, location: number, more: Partial<CalendarEvent> = {}): CalendarEvent => ({
  ...{ id, location, template: 3, campaign: 2, startDate: day(0), endDate: day(0) },
  ...more,
});
/**
 * The list ends in 9 days, well before its campaigns, so a test can tell which of the two limits a
 * date. The depot already has a report for the one call wanted.
 */
const north: FocusList = {
  ...{ id: 4, locationFocusListId: 4, name: "North", range: { startDate: day(-3), endDate: day(9) } },
  locations: [
    { id: 5, callQuantity: 3, reports: [] },
    { id: 6, callQuantity: 3, reports: [] },
    { id: 7, callQuantity: 1, reports: [{ id: 70 }] },
  ],
};
/**
 * Campaign 1 offers template 2 and campaign 2 offers template 3, the ids of the two workflows
 * below. Both campaigns hold the list above and are running now.
 */
const campaigns = [1, 2].map((id) => ({
  ...{ id, name: `Campaign ${id}`, activityTemplates: [id + 1], focusLists: [4] },
  ...{ startDate: day(-5), endDate: day(20) },
}));
const activities: any[] = [2, 3].map((id) => ({ id, name: `Workflow ${id}`, flow: {} }));

beforeAll(openDatabases);
beforeEach(() => {
  setSignIn(
    { status: "complete" },
    { accessToken: "token", customer: acme, user: { ...ann, nickname: "Ann" } },
  );
  PlannerStore.reset();
  LocationStore.reset();
  hashHistory.replace("/planner");
});

const open = (params: Record<string, string> = {}) => render(<PlannerApp params={params} />);
/**
 * Reads just the first node of each title, so anything that follows the name inside it is left
 * out.
 */
const names = (within = "") =>
  [...document.querySelectorAll(`${within} li .title`)].map((title) => title.firstChild!.textContent);

test("the day shows its visits by state, then the lists of locations by what is left and its worth", async () => {
  // The first three visits are today's: one complete, one untouched, and one that has a report
  // waiting to be uploaded. Visit 9 is tomorrow's and must not show among them.
  const calendarEvents = [
    visit(1, 5, { complete: true }),
    visit(2, 6),
    visit(3, 7),
    visit(9, 6, { startDate: day(1) }),
  ];
  const reports: any[] = [
    { reportId: 8, location: 7, event: 3, uploaded: false, startDate: day(0), endDate: day(0) },
  ];
  receiveLists({ locations: shops, focusLists: [north], calendarEvents, campaigns, activities, reports });
  await open();
  await expect.element(page.getByText("Hi Ann! Here's your plan for today")).toBeVisible();
  // The first three names are the day's visits, with the untouched one in front and the complete
  // one last. The other three come from the focus list.
  await expect.poll(names).toEqual(["Café", "Depot", "Bakery", "Café", "Bakery", "Depot"]);
  // Two of today's three visits count as done, the complete one and the one with a local report: 2
  // / 3 is 66.7 percent, rounded to 67.
  expect(document.querySelector("[data-pct]")).toHaveAttribute("data-pct", "67");
  await expect.element(page.getByText("Report submitted a few seconds ago")).toBeVisible();

  // The café stands in both lists; the first button is the day's visit, so its id 2 has to reach
  // the store.
  await page.getByRole("button", { name: /^Café/ }).first().click();
  expect(LocationStore.get().reportEvent).toBe(2);
  expect(hashHistory.current()).toBe("/location/6/timeline");

  await page.getByRole("button", { name: "Next day" }).click();
  await expect.element(page.getByText("Let's get planning!")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Tomorrow" })).toBeVisible();
});

test("the arrows between the days stay where they are while the greeting changes", async () => {
  // A long name can make today's greeting wrap onto more lines than the others, which would push
  // the arrows down if the hidden greetings took no room.
  const longName = { ...ann, nickname: "Maximiliane Charlotte Sophie" };
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user: longName });
  await open();
  const places: number[] = [];
  // Passes through a past day, today and a coming day, so each of the three greetings is shown
  // once.
  for (const [arrow, day] of [
    ["Previous day", "Yesterday"],
    ["Next day", "Today"],
    ["Next day", "Tomorrow"],
  ] as const) {
    await page.getByRole("button", { name: arrow }).click();
    await expect.element(page.getByRole("button", { name: day })).toBeVisible();
    places.push(page.getByRole("button", { name: "Next day" }).element().getBoundingClientRect().top);
  }
  expect(places).toEqual(Array(3).fill(places[0]));
});

test("a location says how many visits are left, planned and done", async () => {
  // Visit 1 is complete and visit 2 has a local report, which makes 2 completed and leaves 3
  // scheduled. These five exceed the three calls wanted, and the number left to schedule is 0, not
  // a negative one.
  const planned = [1, 2, 3, 4, 5].map((id) => visit(id, 5, { complete: id === 1 }));
  const reports: any[] = [
    { reportId: 8, location: 5, event: 2, uploaded: false, startDate: day(0), endDate: day(0) },
  ];
  receiveLists({ locations: shops, focusLists: [north], calendarEvents: planned, campaigns, reports });
  await open({ page: "viewSchedule" });
  await expect.poll(names).toEqual(["Café", "Depot"]); // the bakery has its three
  await page.getByRole("tab", { name: "Completed" }).click();
  await expect.element(page.getByText("0 To Schedule")).toBeVisible();
  expect(document.querySelector(".stats")).toHaveTextContent("0 To Schedule3 Scheduled2 Completed");
  // The search text has to outlast the change of tab, so that the café alone is found among all
  // stores.
  await userEvent.type(page.getByPlaceholder("Search"), "caf");
  await page.getByRole("tab", { name: "All Stores" }).click();
  await expect.poll(names).toEqual(["Café"]);
  // The search text is in the legacy store, not in the two stores that are reset before each test,
  // so it is emptied by hand.
  store.dispatch({ type: "planner_SET_VIEW_SCHEDULE_SEARCH", searchText: "" });
});

/** What a sync sends of the stored events. */
async function sync() {
  const sent: unknown[] = [];
  // The server is taken to be reachable and to have no events of its own. An added event comes
  // back with an online id, as after a real upload.
  await Cale_sync({
    online: async () => true,
    send: async () => ({ events: [] }) as any,
    addEvent: async (event) => {
      sent.push(["add", event]);
      return { ...event, onlineId: 90, meta: {} };
    },
    updateEvent: async (event) => void sent.push(["update", event]),
  });
  return sent;
}

// A visit made on the device has to be added on the server, while one that has an online id is
// updated there.
test.each([
  ["planned here", "add", () => Cale_newEvent(new Date(2026, 0, 5, 15, 42, 10), 5, 3, 2)],
  ["of the server", "update", () => visit(42, 5, { onlineId: 42, startDate: "2026-01-05T11:42:10" })],
])("a visit %s is moved to another day, and sent once", async (_, call, make) => {
  const event = make();
  // The visit goes both into the database, from which the sync takes it, and into the lists, from
  // which the page shows it.
  await IDB_calendarEventsWrite([event]);
  receiveLists({ locations: shops, focusLists: [north], calendarEvents: [event], campaigns, activities });
  // Puts an entry above the planner in the history, so that submitting has somewhere to return to.
  // The page itself gets its id through the parameters, not from this address.
  hashHistory.push("/plannerEvent/event/x");
  await open({ page: "event", eventId: String(event.id) });
  await expect.element(page.getByLabelText("Campaign")).toHaveDisplayValue("Campaign 2");
  const tomorrow = dayjs().add(1, "day").toDate();
  await page.getByLabelText("Date").fill(Util_dayText(tomorrow));
  await page.getByRole("button", { name: "Submit" }).click();
  await expect.poll(() => hashHistory.current()).toBe("/planner");
  // The form asks for a day only. Whether the visit was made for 15:42:10 or 11:42:10, it is
  // expected at 11:42:10 local time on the new day. The date is changed here because the form has
  // already been filled from it.
  tomorrow.setHours(11, 42, 10, 0);
  const sent: any[] = await sync();
  // Comparing the whole list also proves that nothing was sent twice.
  expect(sent).toEqual([[call, expect.objectContaining({ campaign: 2, template: 3, location: 5 })]]);
  expect(new Date(sent[0][1].startDate)).toEqual(tomorrow);
});

test("a link to a planned visit that is gone says so, but not to who has just deleted it", async () => {
  const event = Cale_newEvent(new Date(), 5, 3, 2);
  await IDB_calendarEventsWrite([event]);
  receiveLists({ locations: shops, focusLists: [north], calendarEvents: [event], campaigns, activities });
  hashHistory.push("/planner");
  hashHistory.push("/plannerEvent/event/x");
  await open({ page: "event", eventId: String(event.id) });
  await page.getByRole("button", { name: "delete" }).click();
  await confirm();
  // The list without the visit arrives just after the deletion, as from a sync. The page must
  // still lead back to the planner and not take the visit for a broken link.
  receiveLists({ locations: shops, focusLists: [north], calendarEvents: [], campaigns, activities });
  await expect.poll(() => hashHistory.current()).toBe("/planner");
  // The second opening is a fresh one, without a deletion before it, so the same missing id now
  // leads to the not-found page.
  await cleanup();
  await open({ page: "event", eventId: String(event.id) });
  await expect.poll(() => hashHistory.current()).toBe("/not-found");
});

test("a visit that was chosen in the planner is not begun after the way back there", async () => {
  receiveLists({ locations: shops, focusLists: [north], calendarEvents: [visit(1, 5)], campaigns });
  const { unmount } = await open();
  await page
    .getByRole("button", { name: /^Bakery/ })
    .first()
    .click();
  expect(LocationStore.get().reportEvent).toBe(1);
  // Unmounting and opening again makes the effect of PlannerApp run anew, and it is this effect
  // that drops the chosen visit.
  await unmount();
  await open(); // by the phone's own Back
  expect(LocationStore.get()).toMatchObject({ reportEvent: undefined, reportFocusList: undefined });
});

test.each([
  { whose: "of its own campaign", campaign: 2, lastDay: Util_dayText(new Date(day(9))) },
  { whose: "of another campaign", campaign: 3, lastDay: "9999-12-31" },
])("the end of a focus list that was looked at limits a visit only $whose", async ({ campaign, lastDay }) => {
  // A copy of the first campaign that holds list 5 and not list 4, so the list looked at has no
  // bearing on its visits. The copy also ends in 20 days, yet the date is expected to stay without
  // a real limit.
  const other = { ...campaigns[0]!, id: 3, name: "Campaign 3", focusLists: [5] };
  const calendarEvents = [visit(1, 5, { campaign })];
  const offered = [...campaigns, other];
  receiveLists({ locations: shops, focusLists: [north], calendarEvents, campaigns: offered, activities });
  // Leaves the list in the store, as looking at it in the planner would.
  Plan_dispatch("SET_EVENT_FOCUSLIST", north);
  await open({ page: "event", eventId: "1" });
  await expect.element(page.getByLabelText("Date")).toHaveAttribute("max", lastDay);
});

test("the route leads through the picked locations, once the service has found it", async () => {
  receiveLists({ locations: shops, calendarEvents: shops.map(({ id }) => visit(id, id)) });
  store.dispatch({ type: "common_COORDINATES_SET", lat: 51, lon: 1 });
  // The answers are used up in order: the first goes to the request that starts the job, the
  // others to the questions about it. The slash in the id shows whether it is escaped.
  const answers: object[] = [{ job_id: "a/b" }, { status: "waiting" }, { status: "waiting" }];
  const activities = ["current_location", "7", "5"].map((location_id) => ({ location_id }));
  answers.push({ status: "finished", solution: { routes: [{ activities }] } });
  const fetchJson: any = vi.fn(async () => answers.shift());
  const readLocations: any = async () => shops;
  const sleep = vi.fn(async () => {});
  await open({ page: "route" });
  for (const name of ["Bakery", "Café", "Depot"]) await page.getByRole("checkbox", { name }).click();
  // All three were picked, so this tap on the row takes the café out again and leaves 5 and 7.
  await page.getByRole("button", { name: /^Café/ }).click(); // the whole row is the target
  expect(PlannerStore.get().routeLocations).toEqual([5, 7]);
  await expect.element(page.getByRole("button", { name: "Find my Route" })).toBeEnabled();

  await Plan_optimiseRoute({ fetchJson, readLocations, sleep, baseUrl: "https://routes.example" });
  // The third argument of the first call is the body of the request; the remaining calls are the
  // questions about the job.
  const [[, , request], ...asked] = fetchJson.mock.calls;
  expect(request.services.map(({ id }: any) => id)).toEqual(["location_5", "location_7"]);
  expect(asked.map(([, address]: string[]) => new URL(address!).pathname)).toEqual(
    Array(3).fill("/api/1/vrp/solution/a%2Fb"),
  );
  // One pause comes before the first question and one after each of the two "waiting" answers;
  // "finished" needs none.
  expect(sleep.mock.calls).toEqual([[500], [500], [500]]);
  // The order is the one of the service, 7 before 5, and not the one of picking. The starting
  // point is not a stored location and has dropped out.
  expect(routeOfDay().map(({ id }) => id)).toEqual([7, 5]);
  expect(hashHistory.current()).toBe("/planner/select");
});

test("a route found after its page was left says so, and stands only on its own day", async () => {
  const today = plannedDay();
  Plan_dispatch("SET_ROUTELOCATIONS", [5]);
  store.dispatch({ type: "common_COORDINATES_SET", lat: 51, lon: 1 });
  const routes = [{ activities: [{ location_id: "5" }] }];
  const answers = [{ job_id: "a" }, { status: "finished", solution: { routes } }];
  // The single pause of this run serves as the moment in which the person opens another page and
  // turns to the next day.
  const sleep = async () => {
    hashHistory.push("/location/note");
    Plan_dispatch("SET_NEXT_DATE");
  };
  await Plan_optimiseRoute({
    fetchJson: (async () => answers.shift()) as any,
    sleep,
    readLocations: (async () => shops) as any,
    baseUrl: "https://routes.example",
  });
  expect(hashHistory.current()).toBe("/location/note");
  expect(DS_getData().snackbarMessages).toContain("Your route is ready");
  // The route was asked for today, while the planner now stands at tomorrow; going back to today
  // brings it out again.
  expect(routeOfDay()).toEqual([]);
  Plan_dispatch("SET_DATE", today);
  expect(routeOfDay()).toHaveLength(1);
});

// With 0 answers the request that starts the job fails; with 1 the job starts and the question
// about it fails. Both ways must give the same single message.
test.each([0, 1])(
  "people read that a route needs a connection when it is gone after %i answers",
  async (count) => {
    store.dispatch({ type: "common_COORDINATES_SET", lat: 51, lon: 1 });
    const answers = [{ job_id: "a" }].slice(0, count);
    await Plan_optimiseRoute({
      fetchJson: (async () => answers.shift() ?? Promise.reject(new TypeError("Failed to fetch"))) as any,
      sleep: async () => {},
      readLocations: async () => [],
      report: () => {},
      baseUrl: "https://routes.example",
    });
    expect(DS_getData().snackbarMessages).toEqual(["Please check your connection and try again."]);
  },
);

test("a new day begins with today, whatever was chosen the day before", () => {
  // Only Date is replaced, so real timers keep running. The clock stands at 22:00 on 5 January
  // when the 9th is chosen; at 7:00 the next morning the planner is back at the present day, the
  // 6th.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2026, 0, 5, 22) });
  Plan_dispatch("SET_DATE", new Date(2026, 0, 9));
  expect(plannedDay().getDate()).toBe(9);
  vi.setSystemTime(new Date(2026, 0, 6, 7));
  expect(plannedDay().getDate()).toBe(6);
  vi.useRealTimers();
});

test("a route that is found after a sign-out opens nothing", async () => {
  Plan_dispatch("SET_ROUTELOCATIONS", [5]);
  store.dispatch({ type: "common_COORDINATES_SET", lat: 51, lon: 1 });
  const fetchJson: any = vi.fn(async () => ({ job_id: "a" }));
  // The sign-out falls into the pause before the first question. The session is checked before
  // asking, so the request that started the job remains the only call.
  const sleep = async () => setSignIn({ status: "complete" }, {});
  await Plan_optimiseRoute({
    fetchJson,
    sleep,
    readLocations: async () => [],
    baseUrl: "https://routes.example",
  });
  expect(fetchJson).toHaveBeenCalledTimes(1);
  expect(hashHistory.current()).toBe("/planner");
});

test("the month leads to the first day of a campaign, and keeps the day while it is turned", async () => {
  receiveLists({ locations: shops, focusLists: [north], calendarEvents: [visit(1, 5)] });
  await open({ page: "calendar" });
  const date = plannedDay();
  await page.getByRole("button", { name: "Next month" }).click();
  await page.getByRole("button", { name: "Previous month" }).click();
  // Compares the identity of the Date object, so even setting an equal day while turning the
  // months would fail here.
  expect(plannedDay()).toBe(date);
  await expect.element(page.getByRole("button", { name: "Bakery" })).toBeVisible();
  // The list lasts longer than a week, so its bar can appear in several weeks, each with a button
  // of the same name. Any of them leads to the first day of the list, three days ago.
  await page.getByRole("button", { name: "North" }).first().click();
  expect(plannedDay()).toEqual(new Date(north.range.startDate));
  expect(hashHistory.current()).toBe("/planner/select");
});

test("a page that the planner does not have is not found", async () => {
  // Plain objects inherit a property of this name, so the test fails if the page table is searched
  // beyond its own keys.
  await open({ page: "constructor" });
  await expect.poll(hashHistory.current).toBe("/not-found");
});
