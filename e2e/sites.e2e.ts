/*
 * Walks through what a person does at one site in the browser: beginning the only work there,
 * writing and receiving notes, and opening the map offline. The tests share one seed, yet each
 * opens a workspace of its own from it and signs in as Ann Lee. From there they go by openPath to
 * the timeline of location 7 or to the map, and compare what the page shows with what the device
 * or the server holds.
 */
import { siteSeed } from "./field-work.ts";
import { inApp, openPath, sync, waitForStart } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

/**
 * A hundred years wide, so that the focus list and the procedure are current on whatever day the
 * tests run.
 */
const period = { startDate: "2000-01-01T00:00:00Z", endDate: "2100-01-01T00:00:00Z" };
/**
 * The procedure names templates 3 and 4, but 4 is deleted. That leaves one thing to do at location
 * 7, and the first test needs this: its Start begins the work without a choice.
 */
const seed = {
  ...siteSeed,
  preferences: [{ type: "location", data: { single: false } }],
  actionTypes: [{ id: 1, name: "Say hello", type: "simple" }],
  workflows: [
    { ...siteSeed.workflows[0]!, activities: [{ id: 1, position: 1, dependencies: [] }] },
    { id: 4, name: "Old visit", type: "task" as const, numberOfVersions: 1, activities: [], isDeleted: true },
  ],
  focusLists: [{ id: 1, name: "Cafés", range: period, locations: [{ id: 7, callQuantity: 1, reports: [] }] }],
  procedures: [{ id: 5, name: "Rounds", focusLists: [1], activityTemplates: [3, 4], ...period }],
};

test("with one thing to do at a site Start begins it, and after a restart leads back to it", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace(seed);
  await signIn(page, workspace, "Ann Lee");
  // Offline from here on, so the visit that Start plans can be found again only on the device.
  workspace.isOff = true;
  await openPath(page, "/location/7/timeline");
  const start = page.getByRole("button", { name: "Start", exact: true });
  await start.click();
  await expect(page.getByText("Say hello")).toBeVisible();
  const planned = () => inApp(page, ({ legacy }) => legacy.IDB_calendarEventsReadAll());
  expect(await planned()).toMatchObject([{ location: 7, template: 3, campaign: 5 }]);

  // Going from one hash to another would keep the document and its memory. The blank page in
  // between forces a real restart.
  await page.goto("about:blank");
  await page.goto("/#/location/7/timeline");
  await start.click(); // while the visit and the lists are still being read
  await expect(page.getByText("Say hello")).toBeVisible();
  // Still one: the second Start led back to the planned visit and did not plan another.
  expect(await planned()).toHaveLength(1);
});

test("with the device's clock ten minutes fast, notes come and go all the same", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace(seed);
  // Installed before the sign-in, so that the app's own code reads the fast clock from the
  // beginning.
  await page.clock.install({ time: Date.now() + 10 * 60_000 });
  await signIn(page, workspace, "Ann Lee");
  await waitForStart(page);
  await openPath(page, "/location/7/timeline");
  const notes = page.locator(".event-item-message");
  await expect(page.getByText("No events yet")).toBeVisible();

  // The sentence has 34 characters, so four of them make 136. Cut to 125 and with the exclamation
  // mark added the note has 126, one more than the timeline shows before it shortens.
  const note = `${"The back door is open until four. ".repeat(4).slice(0, 125)}!`;
  await page.getByRole("button", { name: "Page menu" }).click();
  await page.getByRole("button", { name: "Add note" }).click();
  await page.getByRole("textbox").fill(note);
  await page.getByRole("button", { name: "Confirm" }).click();
  await expect(notes).toHaveText([`${note.slice(0, 125)} ... more`]);
  await sync(page);
  // The server's copy of the note must take the place of the local one and not appear beside it.
  await expect(notes).toHaveCount(1);

  const { timelineEvents } = workspace.tables;
  const event = { id: timelineEvents.nextId(), type: "text" as const, item: "Closed on Monday", location: 7 };
  // This date comes from the test's own clock, so for the device the event is already ten minutes
  // old when it arrives.
  timelineEvents.put({ ...event, date: new Date().toISOString(), author: { name: "Ben Okafor" } });
  await sync(page);
  await expect(notes.filter({ hasText: "Closed on Monday" })).toBeVisible();
  await expect(notes).toHaveCount(2);

  await page.getByRole("button", { name: "more" }).click();
  await expect(page.getByText(note)).toBeVisible();
});

test("the map opens without a connection, though nobody has opened it before", async ({
  page,
  openWorkspace,
}) => {
  // The wait begins before the sign-in, as the request could otherwise finish unseen.
  const fetched = page.waitForEvent("requestfinished", (request) => request.url().includes("/select-map"));
  await signIn(page, openWorkspace(seed), "Ann Lee");
  await fetched;
  // From now on no script can be fetched, so the map has to come from what was loaded before.
  await page.route("**/*.js", (route) => route.abort());
  await openPath(page, "/location/map");
  await expect(page.locator(".Loca_LocationMap")).toBeVisible();
});
