/*
 * Follows the sync between device and server: from which time it asks, what it does with useless
 * answers, how often it runs, and what it must keep. The tests start a sync through sync or the
 * E2E_StartSync event, steer the server with answerNext, settings and tables, and then read the
 * requests it got and the rows on the device. The stamp of the last sync in localStorage links
 * many of them: it becomes the since of the next request, and may move only when the data was
 * stored. Where waiting would take minutes, the page's clock is installed before the sign-in and
 * moved by hand.
 */
import type { Page } from "@playwright/test";
import { IDB_lastUpdateName } from "../src/storage/legacy-db/schema.ts";
import type { Workspace } from "../workspace/workspace.ts";
import { siteSeed, writeNote } from "./field-work.ts";
import { inApp, startAgain, storedRows, sync, waitForStart } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

const people = [{ id: 1, name: "Ann Lee" }];

/**
 * The stamps lie together in localStorage as one JSON object, in milliseconds by name, outside the
 * databases.
 */
const stamps = (page: Page) =>
  page.evaluate((name) => JSON.parse(localStorage.getItem(name)!), IDB_lastUpdateName);
/**
 * Undefined as long as no sync request has been made.
 */
const lastSince = (workspace: Workspace) => workspace.requestsOf("sync.v2").at(-1)?.body.since;

test("asks from the server's time on, and again for what could not be stored", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  await signIn(page, workspace, "Ann Lee");
  workspace.settings.syncAnswer = { time: "2024-05-01T10:00:00.000Z" };
  // Sets the stamp back to a value that the server's time cannot be mistaken for.
  const startAt1000 = () =>
    page.evaluate(() => (window as any).MURE.setlastDBupdate("sync", { dateType: "IUnixTime", value: 1000 }));

  await startAt1000();
  await sync(page);
  expect(lastSince(workspace)).toBe(1000);
  // The server's 10:00 UTC on 1 May 2024 in milliseconds. The device's own clock would give
  // another number.
  expect(await stamps(page)).toMatchObject({ sync: 1714557600000 });

  await startAt1000();
  workspace.tables.units.put({ id: 5, type: 1, name: "Boiler" });
  // Listens before the sync starts, since the line could otherwise be printed unheard.
  const end = page.waitForEvent("console", (line) => line.text().includes("not all data could be stored"));
  await page.evaluate(() => {
    const { put } = IDBObjectStore.prototype;
    // Only the units store is full; the others go on with the original put. One failed store must
    // be enough to hold the stamp back.
    IDBObjectStore.prototype.put = function (...args) {
      if (this.name === "units") throw new DOMException("The disk is full", "QuotaExceededError");
      return put.apply(this, args);
    };
    dispatchEvent(new Event("E2E_StartSync"));
  });
  await end;
  // Had the stamp moved on, the next sync would ask only for later changes and the boiler would
  // never come.
  expect(await stamps(page)).toMatchObject({ sync: 1000 });
  // The reload also brings back the browser's own put, so the same unit can be stored this time.
  await page.reload();
  await waitForStart(page);
  await sync(page);
  expect(lastSince(workspace)).toBe(1000);
  expect(await inApp(page, ({ legacy }) => legacy.IDB_unitsReadAll())).toMatchObject([{ id: 5 }]);
});

test("what something in between answers is neither news nor a receipt", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace(siteSeed);
  // An answer without content, and the page that a guest network puts in place of the server's.
  const [empty, webPage] = [{ text: "" }, { text: "<!doctype html><title>Guest Wi-Fi</title>" }];
  const state = () =>
    inApp(page, async ({ DS_getData, legacy }) => ({
      person: DS_getData().user?.name,
      visits: (await legacy.IDB_calendarEventsReadAll()).length,
      notes: (await legacy.IDB_locationTimelineEventsRead(7))?.events.length,
    }));
  workspace.answerNext("serverPreferences.get", empty);
  await signIn(page, workspace, "Ann Lee");
  // The empty answer was not taken for preferences: the app asked a second time.
  expect(workspace.requestsOf("serverPreferences.get")).toHaveLength(2);
  await inApp(page, ({ Cale_addLocalEvent, createLogger }) =>
    Cale_addLocalEvent(createLogger("test"), new Date(), 7, 3, undefined),
  );
  // An empty answer must not pass for a receipt, or the visit would no longer be sent.
  workspace.answerNext("calendar.add", empty);
  await sync(page);
  await writeNote(page, "Ring twice");
  const before = await state();
  const { sync: stamp } = await stamps(page);

  // Queued answers are used in turn, so two requests for the user go wrong one after the other.
  workspace.answerNext("user.get", webPage, empty);
  workspace.answerNext("forms.getAll", empty);
  const end = page.waitForEvent("console", (line) =>
    line.text().startsWith('Bus: Task sync "E2E sync" failed'),
  );
  await page.evaluate(() => void dispatchEvent(new Event("E2E_StartSync")));
  await end;
  // A sync that failed leaves the stamp where it was, so nothing is skipped next time.
  expect(await stamps(page)).toMatchObject({ sync: stamp });

  // Taken at its word, an empty calendar would remove the visit from the device. The web page must
  // not count as a receipt for the note either.
  workspace.answerNext("v2.calendar.get", empty);
  workspace.answerNext("timeline.set", webPage);
  await sync(page);
  expect(await state()).toEqual(before);
  // With proper answers again the note goes out, and the server ends up with one note and one
  // visit, without doubles.
  await sync(page);
  expect(workspace.tables.timelineEvents.all()).toHaveLength(1);
  expect(workspace.tables.calendarEvents.all()).toHaveLength(1);
});

test("a request that never gets an answer holds up no later sync", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({ people });
  await page.clock.install();
  await signIn(page, workspace, "Ann Lee");
  workspace.answerNext("sync.v2", { answer: "silent" });
  await page.evaluate(() => void dispatchEvent(new Event("E2E_StartSync")));
  const requests = () => workspace.requestsOf("sync.v2").length;
  // One request from the sign-in and the one that stays without an answer.
  await expect.poll(requests).toBe(2);
  await page.clock.fastForward("05:00");
  // Each poll moves the clock one minute further, so the test fixes no exact minute for the next
  // sync; it asks only that one comes.
  const aMinuteLater = async () => {
    await page.clock.fastForward("01:00");
    return requests();
  };
  await expect.poll(aMinuteLater).toBeGreaterThan(2);
});

test("a location that the office assigns brings its forms and its history", async ({
  page,
  openWorkspace,
}) => {
  const [ann] = people;
  // Location 8 has a form and a history from the start, but Ann is assigned only to 7 when she
  // signs in.
  const workspace = openWorkspace({
    people: [{ ...ann!, locations: [7] }],
    locations: [7, 8].map((id) => ({ id, name: `Site ${id}`, xCoord: 51.5, yCoord: -0.1 })),
    forms: [{ id: 1, locations: [7, 8], questions: [] }],
    timelineEvents: [
      { id: 1, location: 8, type: "text", item: "Ring twice", date: "2026-01-01T00:00:00.000Z" },
    ],
  });
  await signIn(page, workspace, "Ann Lee");
  workspace.tables.people.change(1, { locations: [7, 8] });
  workspace.tables.locations.change(8, { name: "Harbour" });
  await sync(page);
  await sync(page);
  const stored = await inApp(page, async ({ legacy }) => ({
    forms: await legacy.IDB_formsReadAll(),
    history: await legacy.IDB_locationTimelineEventsRead(8),
  }));
  expect(stored).toMatchObject({
    forms: [{ locations: [7, 8] }],
    history: { events: [{ item: "Ring twice" }] },
  });
  await sync(page);
  // Once the new location is taken in, the app asks from a stamp again and not from 0, which would
  // mean a full download.
  expect(lastSince(workspace)).toBeGreaterThan(0);
});

test("what the browser has deleted comes again", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({
    ...siteSeed,
    forms: [{ id: 1, locations: [7], questions: [] }],
    timelineEvents: [
      { id: 1, location: 7, type: "text", item: "Ring twice", date: "2026-01-01T00:00:00.000Z" },
    ],
  });
  await signIn(page, workspace, "Ann Lee");
  await sync(page);
  // Gives the names of the stores that hold rows, from both databases together. Logs and lookup
  // are left out, as they say nothing about what the server sent.
  const stored = async () => {
    const { Quelby, "MURE5.5.0": legacy } = await storedRows(page);
    const filled = Object.entries({ ...Quelby, ...legacy }).filter(([, rows]) => rows.length > 0);
    return filled.map(([store]) => store).filter((store) => !["logs", "lookup"].includes(store));
  };
  const before = await stored();
  expect(before).toEqual(expect.arrayContaining(["locations", "forms", "units", "location_timeline_events"]));

  // An open connection would hold up the deletion. Leaving the page closes the old ones, and
  // skipOnLoad keeps the app from loading its data meanwhile.
  await page.goto("about:blank");
  await page.goto("/?skipOnLoad=true");
  await page.evaluate(async () => {
    // Only the databases go. localStorage keeps its stamps, so the app has to notice by itself
    // that the rows behind them are gone.
    for (const { name } of await indexedDB.databases()) {
      await new Promise((resolve) => {
        indexedDB.deleteDatabase(name!).onsuccess = resolve;
      });
    }
  });
  await startAgain(page);
  await sync(page);
  await sync(page);
  expect(await stored()).toEqual(before);
});

test("the server sets how often the app syncs, but not more often than every ten seconds", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  await page.clock.install();
  await signIn(page, workspace, "Ann Lee");
  const count = () => workspace.requestsOf("sync.v2").length;

  // One millisecond below the limit: the app complains and keeps the interval it had.
  workspace.settings.syncAnswer = { syncInterval: 9999 };
  const complaint = page.waitForEvent("console", (line) => line.text().includes("Badly configured"));
  await sync(page);
  await complaint;
  const before = count();
  await page.clock.runFor(20_000);
  workspace.settings.syncAnswer = { syncInterval: 10_000 };
  await sync(page);
  // Only the sync asked for here was added, so the 20 seconds before it passed without one. An
  // interval of 9999 would have brought two.
  expect(count()).toBe(before + 1);
  await page.clock.runFor(10_000);
  // Exactly ten seconds is accepted, and the next sync comes by itself.
  await expect.poll(count).toBe(before + 2);
});

test("whoever must leave leaves only when nothing is lost", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({ people });
  await page.clock.install();
  await signIn(page, workspace, "Ann Lee");
  await sync(page);
  workspace.settings.syncAnswer = { userMustLogOut: true };
  // An open report is work that a sign-out would lose, so it has to hold the order to leave back.
  await inApp(page, ({ main }) =>
    main.flowReports().put({ id: "open", status: "open", startDate: new Date() } as any),
  );
  await sync(page); // goes on as usual
  await inApp(page, ({ main }) => main.flowReports().clear());

  // The countdown goes on only when the test says so.
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 1000));
  await page.evaluate(() => dispatchEvent(new Event("E2E_StartSync")));
  const dialog = page.getByRole("dialog", { name: "Session expired" });
  // Moves the paused clock by just 10 ms at a time until the dialog shows, so that the countdown
  // is still at 5 when the loop below begins.
  await expect(async () => {
    await page.clock.runFor(10);
    await expect(dialog).toBeVisible({ timeout: 200 });
  }).toPass();
  for (const seconds of [5, 4, 3, 2, 1]) {
    await expect(dialog).toContainText(`You will be logged out in ${seconds} seconds.`);
    // Escape must not close the dialog: the next round expects it with one second less.
    await page.keyboard.press("Escape");
    await page.clock.runFor(1000);
  }
  await page.clock.resume();
  await expect(page.getByText("Welcome back!")).toBeVisible();
  await expect(dialog).toBeHidden();
});

test("an edit of smart data outlives a full download, and is sent", async ({ page, openWorkspace }) => {
  const spec = [{ target: "units" as const, id: 12 }];
  const item = { id: 5, type: "text", key: "Floor", value: "2", source: "user", targets: [spec] };
  const workspace = openWorkspace({ people, smartData: [{ ...item, date: "2026-01-01T00:00:00.000Z" }] });
  await signIn(page, workspace, "Ann Lee");
  // The mark in meta says that the edit still waits to be sent. With the stamp at 0 the next sync
  // downloads everything, including the server's old value "2", which must not overwrite "3".
  await inApp(page, async ({ legacy }) => {
    const stored = await legacy.IDB_smartDataRead(5);
    await legacy.IDB_smartDatasWrite([{ ...stored!, value: "3", meta: { updated: true } }]);
    // As after a change of language.
    (window as any).MURE.setlastDBupdate("sync", { dateType: "IUnixTime", value: 0 });
  });
  await sync(page);
  expect(lastSince(workspace)).toBe(0);
  expect(workspace.requestsOf("v2.smartData.edit").map(({ body }) => body)).toEqual([
    { id: 5, key: "Floor", value: "3" },
  ]);
  const stored = await inApp(page, ({ legacy }) => legacy.IDB_smartDataRead(5));
  expect(stored).toMatchObject({ value: "3" });
  // The mark is gone after sending; if it stayed, the edit would go out again.
  expect(stored).not.toHaveProperty("meta");
});

test("log records leave the device in batches, the long ones unsent", async ({ page, openWorkspace }) => {
  // The app's own lines are not kept here, so that there are only the test's.
  const preferences = [{ type: "sendLogs", data: { disabled: true } }];
  const workspace = openWorkspace({ people, preferences, features: ["logs/add"] });
  await signIn(page, workspace, "Ann Lee");
  // Writes 250 records of 499 characters, except the one at index 7, which has 500 and is too long
  // to send. Clearing first keeps the counts exact.
  const addRecords = () =>
    inApp(page, async ({ main }) => {
      const record = (_: unknown, index: number) => ({
        logLevel: "log" as const,
        logGroupId: "group",
        logGroupName: "test",
        timestamp: new Date(index),
        timeDiff: 0,
        message: "x".repeat(index === 7 ? 500 : 499),
      });
      await main.logs().clear();
      await main.logs().bulkAdd(Array.from({ length: 250 }, record));
    });
  const batches = () => workspace.requestsOf("addLogs").map(({ body }) => body);
  const left = () => inApp(page, ({ main }) => main.logs().count());

  await addRecords();
  await sync(page);
  await expect.poll(left).toBe(0);
  // 250 records less the long one make 249, sent as 100, 100 and 49. The long one is not sent, yet
  // it leaves the device too, as the count of 0 shows.
  expect(batches().map(({ logs }) => logs.length)).toEqual([100, 100, 49]);
  expect(new Set(batches().map(({ batchId }) => batchId)).size).toBe(3);
  expect(batches()[0].metadata).toMatchObject({ browserName: "Chrome Headless", deviceId: null });

  await addRecords();
  // The first batch is accepted and the second fails. That makes 3 + 2 = 5 requests, as no third
  // batch is tried, and 250 - 100 = 150 records stay on the device.
  workspace.answerNext("addLogs", {}, { status: 500 });
  await sync(page);
  await expect.poll(() => batches().length).toBe(5);
  expect(await left()).toBe(150);
});
