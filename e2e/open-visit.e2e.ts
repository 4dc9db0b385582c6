/*
 * Both tests call the app's own functions inside the page through `inApp` instead of pressing
 * buttons, with the workspace switched off while the visit is made. `visit` gathers the rows of
 * the device's stores and the state its pages read into one plain object. The first test takes
 * that object once and demands the same after a reload, a restart and a new sign-in. The second
 * sends the report while offline, then syncs and checks the order and the content of the requests.
 */
import type { Page } from "@playwright/test";
import { marina } from "../workspace/demo/marina/marina.ts";
import { inApp, startAgain, sync, waitForStart } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

/** Everything that the device keeps for the visit, and what its pages know of it. */
const visit = (page: Page) =>
  inApp(page, async ({ ActivityStore, legacy, main }) => ({
    // The server's id comes to the event with the first sync.
    stored: (await main.openReports().toArray()).map((one) => ({
      ...one,
      calendarEvent: one.calendarEvent?.id,
    })),
    answers: await main
      .flowAnswers()
      .where({ report: String(ActivityStore.get().visitId) })
      .toArray(),
    photos: await main.photos().toCollection().primaryKeys(),
    files: await legacy.IDB_filesReadAll(),
    results: await legacy.IDB_taskReportsReadAll(),
    overwrites: await legacy.IDB_activityOverwritesReadAll(),
    handedOver: await legacy.IDB_routedUnitsReadAll(),
    statuses: await legacy.IDB_reportStatusUpdatesReadAll(),
    shown: { steps: ActivityStore.get().activity, at: ActivityStore.get().selectedStore },
  }));

// The server stays off through the reload and the restart, so what is found after them can have
// come from the device alone.
test("an open visit outlasts a reload, a sudden end and a sign-out", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace(marina());
  await signIn(page, workspace, "Ben Okafor");
  workspace.isOff = true;
  await inApp(page, async (app) => {
    // Activity ids of workflow 9. They return in the expected rows below: 2 in `results`, 3 as the
    // destination of the handed over unit, 4 in `overwrites`.
    const [flag, safety, pontoons, lights] = [1, 2, 3, 4];
    const logger = app.createLogger("test");
    const location = (await app.legacy.IDB_locationRead(1))!;
    // 9 is the workflow that `stored` must show below, and the event's id links the visit to it.
    const event = await app.Cale_addLocalEvent(logger, new Date(), location.id, 9, 1);
    await app.Acti_startActivity(logger, location, event.id);
    await app.Acti_finishTask(flag);

    // The three steps hang together: the photo's name goes into the file row, and that row's id
    // goes into the issue's `images`. The check that `fileName` equals the first photo key covers
    // the first link.
    const fileName = await app.Uplo_addPhoto(app.ActivityStore.get().visitId!, "data:image/png;base64,AA==");
    const fileId = await app.legacy.IDB_fileWrite({ fileName });
    const issue = { id: 1, images: [fileId], note: "Loose" };
    await app.saveTaskReportData(safety, {
      type: "location-issue",
      processFlow: [{ question: 1, answer: null }],
      reportedIssues: [{ issue }],
      forms: [],
    });
    // Rows with other keys than a new database would give them.
    await app.Acti_changeActivities(location, { lock: [{ id: lights, value: true }] });
    // The repeated lock leaves a single row, with id 2. A restart that wrote the rows anew,
    // counting from 1, would therefore differ from the first snapshot.
    await app.Acti_changeActivities(location, { lock: [{ id: lights, value: true }] });
    await app.Unit_routeUnits([11], safety, pontoons, "Check");
    await app.Rpts_reportStatusForLocation(safety, 2);
  });
  // The snapshot is checked for content first. If a store were empty, comparing it with itself
  // later would prove nothing.
  const before = await visit(page);
  expect(before).toMatchObject({
    stored: [{ location: { id: 1 }, workflow: { id: 9 } }],
    answers: [{ element: "storm-from" }],
    photos: [expect.any(String)],
    files: [{ fileName: before.photos[0] }],
    results: [{ id: 2 }],
    overwrites: [{ id: 2, activity: 4 }],
    handedOver: [{ destinationActivity: 3 }],
    statuses: [{ statusId: 2 }],
    shown: { at: { id: 1 }, steps: before.stored[0]!.workflow },
  });

  await page.reload();
  await waitForStart(page);
  // Polled, as the app may still be reading its stores when the page shows. `toEqual` compares
  // whole rows, their ids included.
  await expect.poll(() => visit(page)).toEqual(before);
  await startAgain(page);
  await expect.poll(() => visit(page)).toEqual(before);
  // The sign-out happens while the server is still off, with the visit unsent. The server is back
  // before the same person signs in.
  await inApp(page, ({ Auth_safeLogout }) => Auth_safeLogout());
  workspace.isOff = false;
  await signIn(page, workspace, "Ben Okafor");
  await expect.poll(() => visit(page)).toEqual(before);
});

test("a visit that is finished offline reaches the server, with what was answered", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace(marina());
  await signIn(page, workspace, "Ben Okafor");
  workspace.isOff = true;
  const clientId = await inApp(page, async (app) => {
    const forecast = 6;
    const logger = app.createLogger("test");
    const location = (await app.legacy.IDB_locationRead(1))!;
    const event = await app.Cale_addLocalEvent(logger, new Date(), location.id, 9, 1);
    await app.Acti_startActivity(logger, location, event.id);
    // One answer of each sort: a text, none at all, and an empty text. The request below carries
    // questions 1 and 3, so `undefined` is dropped while an empty text counts as an answer.
    const results = [
      { question: 1, answer: "ok" },
      { question: 2, answer: undefined },
      { question: 3, answer: "" },
    ];
    await app.saveTaskReportData(forecast, {
      type: "location-form",
      forms: [{ form: 5, note: "", results }],
    });
    // Read while the visit is still open. The request and the post are both looked up by this id
    // later.
    const clientId = app.ActivityStore.get().visitId;
    // This `addTask` does nothing, so work handed to it does not run here, and the requests are
    // left to the sync below.
    await app.Acti_sendReport({ addTask: async () => {} } as any);
    return clientId;
  });
  expect(await visit(page)).toMatchObject({ stored: [], results: [], shown: {} });

  workspace.isOff = false;
  // Emptied so that the list holds just what is sent once the server is back.
  workspace.requests.length = 0;
  await sync(page);
  const sent = workspace.requests.filter(({ operation }) =>
    ["calendar.add", "v2.reports.add"].includes(operation),
  );
  // The event has to go first, because the report's body names it by the id that it has in the
  // server's table.
  expect(sent.map(({ operation }) => operation)).toEqual(["calendar.add", "v2.reports.add"]);
  const event = workspace.tables.calendarEvents.all().at(-1)!;
  expect(sent[1]!.body).toMatchObject({
    clientId,
    event: event.id,
    coordinates: { lat: 0, lon: 0 },
    reportedActionList: {
      actionList: 9,
      reportedActions: [
        {
          action: 6,
          reportResults: [
            {
              type: "location-form",
              form: 5,
              results: [
                { question: 1, answer: "ok" },
                { question: 3, answer: "" },
              ],
            },
          ],
        },
      ],
    },
  });
  const post = await inApp(
    page,
    ({ main }, id) => main.posts().where({ reportClientId: id! }).first(),
    clientId,
  );
  expect(post).toMatchObject({ status: "synced" });
});
