/*
 * Finishes visits in a real browser and checks what is left in the databases, in the dialog and in
 * the address. Most tests break one stage, by a refused write, a restart or a change of page, and
 * then expect the same outcome: one report, one post, its timeline events and no open visit.
 * Before each test the stores are emptied and a visit of two steps with a note is started.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { UI_closeDialog } from "../../app-core/ui/dialog.tsx";
import type { Bus } from "../../base/bus.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { hashHistory } from "../../router/history.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_clear } from "../../storage/legacy-db/raw.ts";
import { IDB_locationTimelineEventsRead, IDB_reportsReadAll } from "../../storage/legacy-db/repositories.ts";
import { doneReports, posts } from "../../storage/main-db/main-db.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import { refuseRows } from "../reports/test-reports.ts";
import { endVisit } from "./send/end-visit.ts";
import { storeFinishedVisit } from "./send/finish-visit.ts";
import { Acti_sendReport } from "./send-report.ts";
import { Acti_startTask } from "./start-task.ts";
import { openDeviceWithShop, shop, startVisit } from "./test-visit.ts";
import { Acti_cancelCurrentActivity, Acti_changeVisit, Acti_initialise } from "./visit.ts";
import { ActivityStore, hasOpenVisit } from "./visit-store.ts";

/**
 * The bus takes every task and does nothing, so no sync runs.
 */
const bus = { addTask: vi.fn(async () => {}) } as unknown as Bus;
const finish = () => Acti_sendReport(bus);

beforeAll(async () => {
  await openDeviceWithShop();
  DS_setData("ServerPreferencesFetched", () => ({ serverPrefs: { location: { single: true } } }));
});
beforeEach(async () => {
  // A dialog left by an earlier test would otherwise be read as the warning of this one.
  UI_closeDialog();
  await Promise.all([
    IDB_clear(IDB_connection(), "reports"),
    IDB_clear(IDB_connection(), "location_timeline_events"),
    posts().clear(),
    doneReports().clear(),
  ]);
  await startVisit([{ id: 101, type: "note" }, { id: 102 }]);
  await note("Ring twice");
});

const note = (text: string) =>
  Acti_changeVisit((visit) => {
    const [first, ...others] = visit.workflow.activities;
    return { ...visit, workflow: { ...visit.workflow, activities: [{ ...first!, note: text }, ...others] } };
  });

const warning = () => DS_getData().dialog.props.title;

/**
 * The notes are given newest first, as they follow the report in the timeline.
 */
async function expectSentOnce(notes = ["Ring twice"]) {
  const [report, ...more] = await IDB_reportsReadAll();
  expect(more).toEqual([]);
  // None is fine as well: one test refuses this very row, and the visit must end all the same.
  expect(await doneReports().count()).toBeLessThan(2);
  expect(await posts().toArray()).toMatchObject([{ reportClientId: report!.clientId }]);
  const events = (await IDB_locationTimelineEventsRead(shop.id))!.events;
  expect(events.map(({ type, item }) => (type === "text" ? item : item.reportId))).toEqual([
    report!.reportId,
    ...notes,
  ]);
  expect(await Rpts_openReportRead()).toBeUndefined();
  expect(hasOpenVisit()).toBe(false);
}

afterEach(() => void vi.restoreAllMocks());

/** The device refuses one change of that store. */
function refuseOnce(storeName: string) {
  // The real method is kept for the other stores and called with the store as its receiver.
  const { put } = IDBObjectStore.prototype;
  const refusing = vi.spyOn(IDBObjectStore.prototype, "put").mockImplementation(function (
    this: IDBObjectStore,
    ...args
  ) {
    if (this.name !== storeName) return put.apply(this, args);
    // Restored before it throws, so the next attempt to store goes through.
    refusing.mockRestore();
    throw new DOMException("No room", "QuotaExceededError");
  });
}

test("a visit whose report cannot be stored stays open, and can be finished again", async () => {
  refuseOnce("reports");
  expect(await finish()).toBe(false);
  expect(warning()).toBe("Warning");
  expect(hasOpenVisit()).toBe(true);
  // Two calls at once share one run, so both succeed and only one report is stored.
  expect(await Promise.all([finish(), finish()])).toEqual([true, true]);
  await expectSentOnce();
  expect(location.hash).toMatch(/^#\/post\//);
});

test("whoever goes elsewhere while a visit is sent stays there, and is led on from any page of the visit", async () => {
  // The second address belongs to reports, too, but not to the visit, so nobody is led away from
  // it.
  for (const elsewhere of ["/location", "/report/7/action/new"]) {
    const sending = finish();
    // The page changes while the sending is still under way, since its outcome is awaited only
    // afterwards.
    hashHistory.replace(elsewhere);
    await sending;
    expect(hashHistory.current()).toBe(elsewhere);
    await startVisit([{ id: 101 }]);
  }
  const sendingAgain = finish();
  hashHistory.replace("/report/selectProduct");
  await sendingAgain;
  expect(location.hash).toMatch(/^#\/post\//);
});

test("a visit whose sending was cut off is sent as it then is, once", async () => {
  // Stores the report but does not end the visit, which is the state after an interruption between
  // the two. The note that follows must still get into what is sent.
  await storeFinishedVisit(new QuietClientLogger());
  await note("Ring three times");
  expect(await finish()).toBe(true);
  await expectSentOnce(["Ring three times", "Ring twice"]);
});

test("a visit whose report was stored when the app ended is over with the next start", async () => {
  await storeFinishedVisit(new QuietClientLogger());
  // Emptying the store in memory and initialising again stands for a restart of the app.
  ActivityStore.reset();
  await Acti_initialise(undefined);
  await expectSentOnce();
  expect(await doneReports().toArray()).toMatchObject([{ isSyncing: true }]);
});

test("a visit comes back with the next start, also when the reports cannot be read", async () => {
  const { getAll } = IDBObjectStore.prototype;
  vi.spyOn(IDBObjectStore.prototype, "getAll").mockImplementation(function (this: IDBObjectStore, ...args) {
    // Only reading the reports fails; the open visit can still be read and must not be lost with
    // them.
    if (this.name === "reports") throw new DOMException("Too much at once", "DataError");
    return getAll.apply(this, args);
  });
  ActivityStore.reset();
  await Acti_initialise(undefined);
  expect(hasOpenVisit()).toBe(true);
});

test("a visit that was begun while another was being sent stays", async () => {
  const logger = new QuietClientLogger();
  // A new visit begins just before the sent one is cancelled. The cancellation is told which visit
  // was sent, so it leaves the new one open.
  await endVisit(logger, await storeFinishedVisit(logger), async (sent) => {
    await startVisit([{ id: 101 }]);
    await Acti_cancelCurrentActivity(sent);
  });
  const visit = await Rpts_openReportRead();
  expect(visit).toMatchObject({
    clientId: ActivityStore.get().visitId,
    workflow: { activities: [{ id: 101 }] },
  });
});

test("a tick just before the end is sent", async () => {
  await startVisit([{ id: 101 }, { id: 102, type: "send" }]);
  const { activities } = ActivityStore.get().activity!;
  // Both steps start without waiting for each other, yet the answer of step 101 has to be in the
  // report that step 102 sends.
  await Promise.all(activities.map((step) => Acti_startTask(step, bus)));
  expect(await IDB_reportsReadAll()).toMatchObject([{ answers: [{ activityIds: { activity: 101 } }] }]);
});

test("a visit whose report is stored has ended, whatever fails then", async () => {
  const acceptDone = refuseRows("doneReports");
  expect(await finish()).toBe(true);
  acceptDone();
  expect(warning()).toBeUndefined();
  await expectSentOnce();

  await startVisit([{ id: 101 }]);
  const acceptPosts = refuseRows("posts");
  expect(await finish()).toBe(true);
  acceptPosts();
  expect(warning()).toBeUndefined();
  expect(location.hash).toBe("#/todo");
});
