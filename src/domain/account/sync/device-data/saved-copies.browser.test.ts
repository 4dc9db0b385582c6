/*
 * Tests how unsent work is copied before a sign-out, when those copies start to count, and how
 * they are given back or sent. Before each test Ben is signed in, and Ann has one open flow report
 * copied as work in progress and one completed action report copied as completed work, both
 * unconfirmed. From there a test either confirms the copies or discards them, and the discarding
 * ones build their own state from the originals, which discarding leaves in place. The tests share
 * the databases, the note of unconfirmed keys and a flag in the module that does the copying, so
 * the order of save, confirm and discard matters.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { acme, ann, ben, openDatabases, setSignIn } from "../../../../../test/signed-in-device.ts";
import { QuietClientLogger } from "../../../../base/log/logger.ts";
import { keptCredentials } from "../../../../session/kept-credentials.ts";
import {
  DeviceDB_lookup,
  deviceCompletedData,
  deviceInProgressData,
  uploads,
} from "../../../../storage/device-db/device-db.ts";
import {
  IDB_calendarEventsWrite,
  IDB_reportsWrite,
  IDB_smartDatasWrite,
} from "../../../../storage/legacy-db/repositories.ts";
import { doneReports, flowActionReports, flowReports, posts } from "../../../../storage/main-db/main-db.ts";
import { Rpts_openReportDelete, Rpts_openReportWrite } from "../../../../storage/main-db/open-report.ts";
import type { DoneReport } from "../../../../storage/rows/done-report.ts";
import type { LegacyReport } from "../../../../storage/rows/legacy-report.ts";
import type { OpenReport } from "../../../../storage/rows/open-report.ts";
import type { Post } from "../../../../storage/rows/post.ts";
import type { SmartDataItem } from "../../../../storage/rows/smart-data.ts";
import { Devi_forgetOlderChanges } from "../../../../sync/older-changes.ts";
import { holdSession, SessionOver, whileWorkIsKept } from "../../../../sync/session.ts";
import { Cale_sync } from "../../../planner/calendar-sync.ts";
import { testPost } from "../../../posts/test-post.ts";
import { Sync_uploadSmartData } from "../../../smart-data/upload-smart-data.ts";
import { Devi_syncCompletedData } from "../../sync-completed-data.ts";
import { Devi_recoverInProgressData } from "./recover-in-progress-data.ts";
import { Devi_saveCompletedData } from "./save-completed-data.ts";
import { Devi_saveInProgressData } from "./save-in-progress-data.ts";
import { confirmedKeys, Devi_confirmSavedCopies, Devi_discardSavedCopies } from "./saved-copies.ts";

beforeAll(openDatabases);

const owner = { accessToken: "ann's", customer: acme, user: ann };
const ids = { userId: ann.id, customerId: acme.id };

// The owner is passed explicitly because Ben is the one signed in. Ann's token is therefore not
// held by her presence, and the tests can see whether waiting work alone holds it.
beforeEach(async () => {
  setSignIn({ status: "complete" }, { accessToken: "ben's", customer: acme, user: ben });
  await deviceInProgressData().clear();
  await deviceCompletedData().clear();
  await flowReports().put({ id: "open", status: "open" } as any);
  await flowActionReports().put({ id: "done", status: "completed" } as any);
  await Devi_saveInProgressData(owner);
  await Devi_saveCompletedData(owner);
});

/**
 * Counts the rows in both tables, confirmed or not, as work in progress first and completed work
 * second.
 */
const kept = async () => [await deviceInProgressData().count(), await deviceCompletedData().count()];
/**
 * Counts the rows whose keys are not in the note of unconfirmed copies, which are the ones that
 * recovery and sending may use.
 */
const counting = async () => [
  (await confirmedKeys("deviceInProgressData")).length,
  (await confirmedKeys("deviceCompletedData")).length,
];

test("copies count only when the originals are about to go", async () => {
  expect([await kept(), await counting()]).toEqual([
    [1, 1],
    [0, 0],
  ]);
  // With the original gone and its copy still unconfirmed, recovery has to bring back nothing,
  // even for the right owner.
  await flowReports().clear();
  await Devi_recoverInProgressData(acme.id, ann.id);
  expect(await flowReports().count()).toBe(0);

  await Devi_confirmSavedCopies();
  expect(await counting()).toEqual([1, 1]);
  // Confirmed copies still belong to one person: Ben gets nothing from Ann's, and asking for him
  // must not use them up for her.
  await Devi_recoverInProgressData(acme.id, ben.id);
  expect(await flowReports().count()).toBe(0);
  await Devi_recoverInProgressData(acme.id, ann.id);
  expect(await flowReports().count()).toBe(1);
  expect(await keptCredentials.get(ids, acme.domainName)).toBe("ann's");
});

// Discarding removes the noted rows, and then the token, since no completed work of Ann's is left
// to be sent with it. It also empties the note, so a confirmation throws.
test("an app that ended in the middle of a sign-out starts with the originals only", async () => {
  await Devi_discardSavedCopies();
  expect(await kept()).toEqual([0, 0]);
  expect(await flowReports().count()).toBe(1);
  expect(await keptCredentials.get(ids, acme.domainName)).toBeNull();
  await expect(Devi_confirmSavedCopies()).rejects.toThrow("gone"); // before anything is deleted
});

test("copies that another tab has discarded in the middle don't count by the rest", async () => {
  // Emptying the note imitates the other tab. This page has already copied something, so its next
  // copy finds its flag set and no note, and throws rather than starting a new note with half of
  // the work. Discarding resets the flag, which lets the last save begin afresh.
  await DeviceDB_lookup("unconfirmedCopies").set(null);
  await expect(Devi_saveCompletedData(owner)).rejects.toThrow("gone");
  await Devi_discardSavedCopies();
  await Devi_saveCompletedData(owner); // the next sign-out
});

// The open report is copied again, hence one row in progress and none completed. Work in progress
// goes back to its owner and is not sent from here, so it gives no reason to keep a token.
test("no token stays when nothing waits to be sent with it", async () => {
  await Devi_discardSavedCopies();
  await flowActionReports().clear();
  await Devi_saveInProgressData(owner);
  await Devi_saveCompletedData(owner);
  await Devi_confirmSavedCopies();
  expect(await kept()).toEqual([1, 0]);
  expect(await keptCredentials.get(ids, acme.domainName)).toBeNull();
});

test("a token stays while a file of its owner is on its way", async () => {
  await Devi_discardSavedCopies();
  await flowActionReports().clear();
  // An upload names its owner by plain ids, and both have to match for it to hold the token. There
  // is no completed work here, so the file is the sole reason: the token survives the first sync
  // and goes with the one after the upload has finished.
  const file = { user: ann.id, customer: acme.id, fileUploadData: {}, canBeDeletedWhenDone: false };
  await uploads().put({ ...file, status: "UploadPendingSendFileMeta" } as any, "file");
  await Devi_saveCompletedData(owner);
  await Devi_confirmSavedCopies();
  await Devi_syncCompletedData();
  expect(await keptCredentials.get(ids, acme.domainName)).toBe("ann's");
  await uploads().put({ ...file, status: "Uploaded" } as any, "file");
  await Devi_syncCompletedData();
  expect(await keptCredentials.get(ids, acme.domainName)).toBeNull();
});

// Confirming empties the note, so the second save notes just its own key. The same action report
// is then kept twice, and discarding takes the count from 2 back to 1. The token stays because the
// confirmed copy still waits.
test("copies of an earlier sign-out outlast a failed later one", async () => {
  await Devi_confirmSavedCopies();
  await Devi_saveCompletedData(owner);
  expect(await kept()).toEqual([1, 2]);
  await Devi_discardSavedCopies();
  expect(await kept()).toEqual([1, 1]);
  expect(await keptCredentials.get(ids, acme.domainName)).toBe("ann's");
});

test("a newer change of the same thing takes the place of a kept one", async () => {
  const change = (id: number | string, own = {}) => ({ id, meta: { updated: true }, ...own });
  const kept = (userId: number, type: string, value: object) =>
    ({ userId, customer: acme, type, value }) as any;
  // Together with the action report from the setup there are five rows. Ids 5 and 7 remove Ben's
  // smart data 5 alone: 6 was not named, 7 matches nothing, and Ann's 5 belongs to somebody else.
  // That leaves four.
  await deviceCompletedData().bulkPut([
    kept(ben.id, "smart-data", change(5)),
    kept(ben.id, "smart-data", change(6)),
    kept(ben.id, "calendar-event", change("planned", { onlineId: 5 })),
    kept(ann.id, "smart-data", change(5)),
  ]);
  const before = await deviceCompletedData().count();
  await Devi_forgetOlderChanges(holdSession(), "smart-data", [5, 7]);
  expect(await deviceCompletedData().count()).toBe(before - 1);
  // A calendar event is matched by the id the server gave it, here 5, and not by its local id
  // "planned". Three rows are left.
  await Devi_forgetOlderChanges(holdSession(), "calendar-event", [5]);
  expect(await deviceCompletedData().count()).toBe(before - 2);
});

// Sending a kept report fails without a calendar event, so saving the completed work puts such a
// report among the work in progress instead.
test("a report without a planned visit goes back to its owner", async () => {
  await Devi_discardSavedCopies();
  const report = { uploaded: false, startDate: "2026-01-01", reportedActionList: { reportedActions: [] } };
  const event = { id: "planned", location: 7, template: 3, startDate: "2026-01-01", meta: { new: true } };
  await IDB_reportsWrite(new QuietClientLogger(), [
    { ...report, clientId: "with", event },
    { ...report, clientId: "without" },
  ] as LegacyReport[]);
  await Devi_saveCompletedData(owner);
  // A report in progress is stored as it is, while a completed one is wrapped together with its
  // event, so the id is looked for in both places. The undefined in the last expectation is the
  // action report from the setup, which has neither.
  const clientIds = (records: any[]) => records.map(({ value }) => value.clientId ?? value.report?.clientId);
  expect(clientIds(await deviceInProgressData().toArray())).toEqual(["without"]);
  expect(clientIds(await deviceCompletedData().toArray())).toEqual(["with", undefined]);
});

test("an open visit is kept with its planned one as the server knows it", async () => {
  await Devi_discardSavedCopies();
  const planned = { id: "planned", location: 7, template: 3, startDate: "", endDate: "" };
  // The stored event has the server's id 5 while the visit holds an older copy without it. Saving
  // looks the event up by "planned" and puts the stored one into the visit. As the server knows it
  // already, no separate row for the event is expected.
  await IDB_calendarEventsWrite([{ ...planned, onlineId: 5 }]);
  await Rpts_openReportWrite({ clientId: "visit", calendarEvent: planned } as OpenReport); // sent as it began
  await Devi_saveInProgressData(owner);
  await Rpts_openReportDelete();
  const works = await deviceInProgressData().where(ids).toArray();
  const visits = works.filter(({ type }) => type !== "flowReport");
  expect(visits).toMatchObject([{ type: "activityReport", value: { calendarEvent: { onlineId: 5 } } }]);
});

test("whoever returns finds their unsent work done, and their text as they changed it", async () => {
  await Devi_discardSavedCopies();
  const done = (clientId: string, isSyncing = true) => ({ clientId, isSyncing }) as DoneReport;
  // A done entry travels with its work only while it is syncing, so "open" must not come back
  // although its report is kept.
  await doneReports().bulkPut([done("done"), done("finished"), done("open", false)]);
  await flowReports().put({ id: "finished", status: "completed", uploadState: "pendingFinalisation" } as any);
  const text = testPost({ id: "text", text: "new", lastModifiedType: "updated", status: "pendingSync" });
  await posts().put(text);
  await Devi_saveInProgressData(owner);
  await Devi_saveCompletedData(owner);
  await Devi_confirmSavedCopies();
  await doneReports().clear();
  const { lastModifiedAt } = text;
  // The row on the device is 5 ms newer than the kept one, but its last change was a comment.
  // Comparing the times alone would lose the unsent text.
  const comment = { lastModifiedType: "commented", lastModifiedAt: new Date(lastModifiedAt.getTime() + 5) };
  await posts().put({ ...text, text: "old", status: "synced", ...comment } as Post);

  await Devi_recoverInProgressData(acme.id, ann.id);
  expect(await doneReports().toCollection().primaryKeys()).toEqual(["done", "finished"]);
  expect(await posts().get("text")).toMatchObject({ text: "new", status: "pendingSync" });
});

test("a sync that goes on while somebody signs out forgets nothing that was just kept", async () => {
  await Devi_discardSavedCopies();
  // Ann is signed in this time, so the sync works for the same person whose work is being kept.
  // Otherwise the kept rows would not be hers to forget.
  setSignIn({ status: "complete" }, owner);
  const meta = { updated: true };
  const event = { id: "moved", onlineId: 5, location: 7, template: 3, startDate: "", endDate: "", meta };
  await IDB_calendarEventsWrite([event]);
  await IDB_smartDatasWrite([{ id: 5, key: "Floor", value: "3", meta } as SmartDataItem]);
  // Held before the keeping starts, as by a sync that is already running. The upload with it has
  // to end with SessionOver.
  const session = holdSession();
  await whileWorkIsKept(async () => {
    await Devi_saveCompletedData();
    await Cale_sync({ online: async () => true });
    await expect(Sync_uploadSmartData(session)).rejects.toThrow(SessionOver);
  });
  const types = (await deviceCompletedData().toArray()).map(({ type }) => type);
  expect(types).toEqual(expect.arrayContaining(["smart-data", "calendar-event"]));
});
