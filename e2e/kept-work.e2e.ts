/*
 * Checks what happens to work on a shared device when its owner signs out: finished work goes to
 * the server in the owner's name, and open work waits until the owner is back. In the usual course
 * one person writes something and leaves through Auth_safeLogout, the next one signs in, and
 * syncDevice sends what was kept. The tests then read the workspace's requests and tables and the
 * two device tables, for completed data and for data in progress. isOff and answerNext decide what
 * the server does, so they must be set before the step they are meant for.
 */
import type { Page } from "@playwright/test";
import { notLoggedIn } from "../workspace/refusal.ts";
import { finishVisit, siteSeed, writeNote, writePost, writeSmartData } from "./field-work.ts";
import { type App, inApp, storedText, sync, syncDevice, waitForStart } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

const status = (page: Page) => page.evaluate(() => (window as any).DS_getData().auth.status);

const { people } = siteSeed;

test("finished work of somebody who signed out offline is sent in their name", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  await signIn(page, workspace, "Ann Lee");
  // Read while there is a single session, so the first key is the token of the person who is about
  // to leave.
  const [token] = [...workspace.sessions.keys()];
  workspace.isOff = true;
  await inApp(page, async ({ main, Uplo_addPhoto, Auth_safeLogout }) => {
    const action = (id: string) => ({
      id,
      status: "completed" as const,
      scheduledInstanceId: "instance",
      scheduledInstance: { id: "instance" },
      startDate: new Date(),
      completedDate: new Date(),
      coordinates: { lat: null, lon: null },
      answers: [],
    });
    await main.flowActionReports().bulkPut([action("one"), action("two")] as any[]);
    await Uplo_addPhoto(null, "data:image/png;base64,cGljdHVyZQ==");
    await Auth_safeLogout();
  });
  // The kept work may not leave the token readable in the storage, neither now nor after the
  // sending below.
  expect(await storedText(page)).not.toContain(token);
  workspace.isOff = false;
  // Emptied so that the list below begins after the sign-out and holds none of the owner's earlier
  // requests.
  workspace.requests.length = 0;

  await signIn(page, workspace, "Ben Okafor");
  await syncDevice(page);
  // The next person is signed in by now, yet these requests count as the owner's.
  const sent = workspace.requests.filter(({ person }) => person === "Ann Lee");
  // The actions are told apart by clientId. The photo has none, so its content is compared
  // instead. The order counts too: both actions, then the photo.
  expect(sent.map(({ operation, body }) => [operation, body.clientId ?? body.file])).toEqual([
    ["confirmAction", "one"],
    ["confirmAction", "two"],
    ["file.put", "cGljdHVyZQ=="],
  ]);
  // The actions were stored with null for both coordinates and go out with 0.
  expect(sent[0]!.body).toMatchObject({ coordinates: { lat: 0, lon: 0 } });
  expect(sent[0]!.body).not.toHaveProperty("teamDoneFor");
  expect(await storedText(page)).not.toContain(token);
  expect(await inApp(page, ({ device }) => device.deviceCompletedData().count())).toBe(0);
});

test("a file of somebody who signed out offline is sent in their name, and only in theirs", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  // Installed before the app starts, so that its timers follow this clock and can be skipped ahead
  // below.
  await page.clock.install();
  await signIn(page, workspace, "Ann Lee");
  const addFile = () =>
    inApp(page, async ({ blobSaveAndUpload, device }) => {
      const { fileId } = await blobSaveAndUpload("report", new Blob(["file"], { type: "image/png" }), 1);
      // Waits until the upload has come to this status, so that the sign-out meets it at a known
      // point. The count is there for its await, which lets the upload go on between two looks.
      while ((await device.uploads().get(fileId))?.status !== "UploadPendingSendFileMeta")
        await device.uploads().count();
      return fileId;
    });
  const theirs = await addFile();
  await inApp(page, ({ Auth_safeLogout }) => Auth_safeLogout());

  await signIn(page, workspace, "Ben Okafor");
  const own = await addFile();
  const isSent = () =>
    inApp(page, async ({ device }) =>
      (await device.uploads().toArray()).every(({ status }) => status === "Uploaded"),
    );
  // Lets timers that are due within ten seconds fire now rather than in real time.
  await page.clock.fastForward(10_000);
  await expect.poll(isSent).toBe(true);
  const senders = workspace
    .requestsOf("completeMultipartUpload")
    .map(({ person, body }) => [body.fileId, person] as const);
  // One entry for each file: if a file were completed twice, the later sender would stand here.
  expect(Object.fromEntries(senders)).toEqual({ [theirs]: "Ann Lee", [own]: "Ben Okafor" });
});

test("posts of somebody who signs out reach the server: at once, or from the device", async ({
  page,
  openWorkspace,
}) => {
  const [ann, ben] = siteSeed.people;
  // The team is there for the check of the requests below, which must still carry it after its
  // member has signed out.
  const people = [{ ...ann!, teams: [{ id: 5, name: "Harbour" }] }, ben!];
  const workspace = openWorkspace({ ...siteSeed, people });
  // Puts the server's posts as id and text, with "gone" for a deleted one, so one comparison
  // covers content and deletion.
  const received = () =>
    Object.fromEntries(
      workspace.tables.posts.all().map(({ id, text, isDeleted }) => [id, isDeleted ? "gone" : text]),
    );
  await signIn(page, workspace, "Ann Lee");
  for (const id of ["old", "unwanted"]) await writePost(page, id, "written");
  // No sync comes before this: signing out with the server on sends the posts by itself.
  await inApp(page, ({ Auth_safeLogout }) => Auth_safeLogout());
  expect(received()).toEqual({ old: "written", unwanted: "written" });

  // Noted before the second sign-in, so the sync that follows leaves a later cursor. Both are ISO
  // times, which sort as text in the order of time.
  const returned = new Date().toISOString();
  await signIn(page, workspace, "Ann Lee");
  await sync(page);
  workspace.isOff = true;
  await writePost(page, "old", "changed");
  await writePost(page, "unwanted", "");
  for (const id of ["new", "from tomorrow", "refused"]) await writePost(page, id, "written offline");
  // Gives the offline posts their special cases: one deleted, one dated a day ahead, and one
  // created in 1970, which is the one that stays on the device.
  await inApp(page, async ({ main, Auth_safeLogout }) => {
    const tomorrow = new Date(Date.now() + 24 * 60 * 60 * 1000);
    await main.posts().update("unwanted", { isDeleted: true, lastModifiedType: "deleted" });
    await main.posts().update("from tomorrow", { createdAt: tomorrow, lastModifiedAt: tomorrow });
    await main.posts().update("refused", { createdAt: new Date(0) });
    await Auth_safeLogout();
  });
  workspace.isOff = false;
  workspace.requests.length = 0;

  await signIn(page, workspace, "Ben Okafor");
  await syncDevice(page);
  // The second round is for the post from tomorrow, which isn't settled by the first.
  await syncDevice(page);
  const offline = "written offline";
  expect(received()).toEqual({ old: "changed", unwanted: "gone", new: offline, "from tomorrow": offline });
  const sent = workspace.requestsOf("posts.sync").filter(({ person }) => person === "Ann Lee");
  // Five posts make five requests, "old", "unwanted", "new", "refused" and "from tomorrow", and
  // the second try of the last makes six.
  expect(sent).toHaveLength(6); // only the one from tomorrow went twice
  // Each goes on from Ann's last sync: the server would answer any other cursor with all posts.
  expect(sent.filter(({ body }) => body.lastSyncTime > returned && `${body.teams}` === "5")).toEqual(sent);
  // The refused post isn't lost: it moves to the data in progress, where it waits for its owner.
  const left = ({ device }: App) => device.deviceInProgressData().toArray();
  expect(await inApp(page, left)).toMatchObject([{ type: "post", value: { id: "refused" } }]);
});

test("what a sync is sending as its owner signs out is not sent again", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace(siteSeed);
  await signIn(page, workspace, "Ann Lee");
  // These three calls leave one thing to send for each of the operations below.
  await finishVisit(page, "visit");
  await writeSmartData(page, "Floor", "2");
  await writeNote(page, "Ring twice");
  const operations = ["calendar.add", "v2.smartData.add", "timeline.set"];
  const counts = () => operations.map((operation) => workspace.requestsOf(operation).length);
  // Holds the replies back for 700 ms, so that all three requests are still under way when the
  // owner signs out.
  for (const operation of operations) workspace.answerNext(operation, { delay: 700 });
  // Starts a sync without waiting for its end. The poll below waits until each request has gone
  // out once.
  await page.evaluate(() => void dispatchEvent(new Event("E2E_StartSync")));
  await expect.poll(counts).toEqual([1, 1, 1]);
  await inApp(page, ({ Auth_safeLogout }) => Auth_safeLogout());

  await signIn(page, workspace, "Ben Okafor");
  await syncDevice(page);
  // Still one of each after the next person's sync: what was on its way wasn't kept to be sent
  // again.
  expect(counts()).toEqual([1, 1, 1]);
  expect(workspace.tables.reports.all()).toMatchObject([{ clientId: "visit" }]);
});

test("what the server took without an answer stands there once after a sign-out", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace(siteSeed);
  await signIn(page, workspace, "Ann Lee");
  await finishVisit(page, "visit");
  await writeSmartData(page, "Floor", "2");
  await writeNote(page, "Ring twice");
  for (const operation of ["calendar.add", "v2.smartData.add", "timeline.set"])
    workspace.answerNext(operation, { answer: "lost" });
  // Reading the calendar fails as well, so the app can't learn there that its visit has arrived.
  workspace.answerNext("v2.calendar.get", { answer: "broken" });
  // The first reading of the timeline is answered as usual and the second one breaks, since the
  // answers are used up in order.
  workspace.answerNext("v2.timeline.getAll", {}, { answer: "broken" });
  await sync(page);
  // Changes a fact that the server already has as "2", while the app doesn't know that it was
  // added. It must end as one fact with "3", not as two.
  await writeSmartData(page, "Floor", "3");
  await inApp(page, ({ Auth_safeLogout }) => Auth_safeLogout());

  await signIn(page, workspace, "Ben Okafor");
  await syncDevice(page);
  const { calendarEvents, smartData, timelineEvents } = workspace.tables;
  expect(calendarEvents.all()).toMatchObject([{ complete: true }]);
  expect(smartData.all()).toMatchObject([{ key: "Floor", value: "3" }]);
  // Only texts are compared, so entries of other types don't disturb the count.
  expect(timelineEvents.all().filter(({ type }) => type === "text")).toMatchObject([{ item: "Ring twice" }]);
});

test("a kept visit whose answer was lost neither moves back nor returns once its owner has changed it", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace(siteSeed);
  await signIn(page, workspace, "Ann Lee");
  await inApp(page, async ({ createLogger, Cale_addLocalEvent, Auth_safeLogout }) => {
    // The names just make three rounds of the loop: the three events are alike, and their order
    // decides which is moved, deleted or left alone.
    for (const _ of ["to move", "to delete", "to send"])
      await Cale_addLocalEvent(createLogger("test"), new Date(), 7, 3, undefined);
    await Auth_safeLogout();
  });
  // One answer for each of the three kept events. The first two reach the server without the app
  // hearing of it, and the third request breaks.
  workspace.answerNext("calendar.add", { answer: "lost" }, { answer: "lost" }, { answer: "broken" });
  await signIn(page, workspace, "Ann Lee");
  const newDay = "2030-01-01T11:00:00.000Z";
  await inApp(
    page,
    async ({ legacy, Plan_updateLocalEvent, Plan_deleteEvent }, startDate) => {
      // Takes the first two events and leaves the third as it is.
      const [one, other] = await legacy.IDB_calendarEventsReadAll();
      await Plan_updateLocalEvent({ ...one!, startDate, endDate: startDate });
      await Plan_deleteEvent(other!.id);
    },
    newDay,
  );
  await syncDevice(page);
  const planned = workspace.tables.calendarEvents.all();
  // Two of three remain: the moved one on its new day and the untouched one on its old day. The
  // deleted one would make a third entry.
  expect(planned.map(({ startDate }) => startDate === newDay)).toEqual([true, false]);
});

test("a refused token of somebody who has left signs nobody out", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({ people });
  await signIn(page, workspace, "Ann Lee");
  // Leaves a photo that is still to be sent and signs its owner out.
  const keep = (fileName: string) =>
    inApp(
      page,
      async ({ main, Auth_safeLogout }, name) => {
        const dataURI = "data:image/png;base64,AA==";
        await main.photos().put({
          fileName: name,
          dataURI,
          extension: "png",
          status: "pendingUpload",
          reportClientId: null,
        });
        await Auth_safeLogout();
      },
      fileName,
    );
  // Read before keep signs the owner out, to look for it in the storage later.
  const [token] = [...workspace.sessions.keys()];
  await keep("photo.png");
  await signIn(page, workspace, "Ben Okafor");
  // Refuses one request, and that one is sent for the person who left. The person who is signed in
  // now must not be signed out by it.
  workspace.answerNext("file.put", notLoggedIn());
  await syncDevice(page);
  expect(await status(page)).toBe("complete");
  // The photo stays on the device after the refusal, ready for another try.
  expect(await inApp(page, ({ device }) => device.deviceCompletedData().count())).toBe(1);
  expect(await storedText(page)).not.toContain(token); // nor does a record of the failure
  // The refusal was for one request, so this time the photo gets through.
  await syncDevice(page);
  expect(workspace.tables.files.all()).toMatchObject([{ fileName: "photo.png" }]);
});

test("whoever does nothing stays signed in while something is open", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({ people });
  await page.clock.install();
  await signIn(page, workspace, "Ann Lee");
  await inApp(page, async ({ device, main }) => {
    // Signs people out after one minute without activity. The open report below is what has to
    // prevent it.
    await device.DeviceDB_lookup("inactivitySettings").set({ on: true, timeInMins: 1 });
    await main.flowReports().put({ id: "open", status: "open", startDate: new Date() } as any);
  });
  // The app starts again with the setting and the open report already stored.
  await page.reload();
  await waitForStart(page);
  // Seventy seconds are past the minute, and runFor fires the timers on the way. The second run
  // goes past another minute.
  await page.clock.runFor(70_000);
  await page.clock.runFor(70_000);
  expect(workspace.requestsOf("signOn.logout")).toEqual([]);
  expect(await status(page)).toBe("complete");
});

test("open work comes back with its owner, also when the first sign-in breaks off", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  await signIn(page, workspace, "Ann Lee");
  workspace.isOff = true;
  // Fills the stores with two kinds of records: those that belong to open or unsent work and must
  // come back, and those that are finished and must not, such as the report "done" and the post
  // "old".
  await inApp(page, async ({ legacy, main, createLogger, Cale_addLocalEvent, Auth_safeLogout }) => {
    const event = await Cale_addLocalEvent(createLogger("test"), new Date(), 7, 3, undefined);
    const date = new Date(0);
    await main.openReports().put({ clientId: "visit", calendarEvent: event } as any, "openReportKey");
    await legacy.IDB_taskReportsWrite([{ id: 4, date, report: { type: "location-form", forms: [] } }]);
    await legacy.IDB_fileWrite({ fileId: 9, fileName: "photo.png" });
    // Both photos belong to the open visit, so even the uploaded one has to come back with it.
    const photo = { dataURI: "data:image/png;base64,AA==", extension: "png", reportClientId: "visit" };
    await main.photos().bulkPut([
      { ...photo, fileName: "photo.png", status: "uploaded" },
      { ...photo, fileName: "unsent.png", status: "pendingUpload" },
    ]);
    await main.flowAnswers().bulkPut([
      { id: "answer", report: "visit" },
      { id: "old answer", report: "own" },
    ] as any[]);
    // The first three still need something: two are open and one has yet to be uploaded and
    // finished. "shared" has a sync time of now, to show below that it returns with another.
    await main.flowReports().bulkPut([
      { id: "own", status: "open", collaborators: null },
      { id: "shared", status: "open", collaborators: {}, lastSyncTime: new Date() },
      { id: "to finish", status: "completed", uploadState: "pendingUploadAndFinalisation" },
      { id: "done", status: "completed", uploadState: "uploaded" },
    ] as any[]);
    // "of shared" waits for a report that is itself still open, so it has to come back along with
    // it.
    await main.posts().bulkPut([
      { id: "note", status: "pendingSync", lastModifiedAt: date },
      { id: "old", status: "synced", lastModifiedAt: date },
      { id: "of shared", status: "pendingReportUpload", reportClientId: "shared", lastModifiedAt: date },
    ] as any[]);
    await main.flowActionReports().put({ id: "action", status: "open" } as any);
    await Auth_safeLogout();
  });
  workspace.isOff = false;

  const rows = () =>
    inApp(page, async ({ legacy, main, device }) => ({
      visit: await main.openReports().toArray(),
      steps: await legacy.IDB_taskReportsReadAll(),
      files: await legacy.IDB_filesReadAll(),
      photos: await main.photos().toCollection().primaryKeys(),
      answers: await main.flowAnswers().toCollection().primaryKeys(),
      reports: await main.flowReports().toArray(),
      posts: await main.posts().toCollection().primaryKeys(),
      actions: await main.flowActionReports().toCollection().primaryKeys(),
      events: await legacy.IDB_calendarEventsReadAll(),
      kept: await device.deviceInProgressData().count(),
    }));
  // What the next person may see of this work in the app's own stores: nothing.
  const none = {
    visit: [],
    steps: [],
    files: [],
    photos: [],
    answers: [],
    reports: [],
    posts: [],
    actions: [],
    events: [],
  };
  await signIn(page, workspace, "Ben Okafor");
  // The number of kept records depends on how they are stored, so any number will do here. It must
  // be 0 once the owner has everything back.
  expect(await rows()).toEqual({ ...none, kept: expect.any(Number) });
  await inApp(page, ({ Auth_logout }) => Auth_logout());

  // The work is back, but the sign-in is not finished.
  await page.addInitScript(() => {
    // The original is kept because sessionStorage shares this prototype: writing the mark through
    // the replaced function would go through the check again.
    const { setItem } = Storage.prototype;
    Storage.prototype.setItem = function (key, value) {
      // Breaks the first write that contains this key. The mark in sessionStorage outlives page
      // loads in the same tab, so the script, which runs at each load, lets the second sign-in
      // pass.
      if (value.includes('"sync":') && !sessionStorage.getItem("broke off")) {
        setItem.call(sessionStorage, "broke off", "yes");
        throw new DOMException("The disk is full", "QuotaExceededError");
      }
      setItem.call(this, key, value);
    };
  });
  // Opened by hand, since this sign-in is expected to fail.
  await page.goto(`/${workspace.signInQuery(workspace.person("Ann Lee"))}`);
  await expect(page.getByText("Oops that didn't work. try it again?")).toBeVisible();
  await signIn(page, workspace, "Ann Lee");
  // After another start the work can come only from the storage, not from what the sign-in left in
  // memory.
  await page.reload();
  await waitForStart(page);
  // The lists must have exactly these lengths, so work brought back twice by the two sign-ins
  // would fail here. The shared report returns with the start of 1970 as its last sync, and kept
  // at 0 means that nothing stayed behind on the device.
  expect(await rows()).toMatchObject({
    visit: [{ clientId: "visit" }],
    steps: [{ id: 4 }],
    files: [{ fileId: 9, fileName: "photo.png" }],
    photos: ["photo.png", "unsent.png"],
    answers: ["answer", "old answer"],
    reports: [{ id: "own" }, { id: "shared", lastSyncTime: new Date(0) }, { id: "to finish" }],
    posts: ["note", "of shared"],
    actions: ["action"],
    events: [{ location: 7, meta: { new: true } }],
    kept: 0,
  });
});
