/*
 * Checks what Auth_logout and Auth_safeLogout leave behind, mostly with the real cleanse and real
 * browser databases. Each test starts with ann signed in, one pending post and one file, then
 * counts the rows that remain. The safe variant has to save before it wipes, and must wipe nothing
 * when saving fails. The last test leaves a failed cleanse behind, which later calls would run
 * into.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { acme, ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { fakeShell } from "../../base/device/fake-shell.ts";
import { Plat_pushTopicName } from "../../base/device/push-topic.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import {
  DeviceDB_clearUploads,
  deviceInProgressData,
  fileChunks,
  uploads,
} from "../../storage/device-db/device-db.ts";
import { flowReports, posts } from "../../storage/main-db/main-db.ts";
import { Auth_logout, Auth_safeLogout } from "./logout.ts";
import { Auth_recentUsers } from "./recent-users.ts";
import { Auth_cleanse } from "./sign-in/data-cleanse.ts";

beforeAll(openDatabases);

beforeEach(async () => {
  setSignIn({ status: "complete" }, { accessToken: "T", customer: acme, user: ann });
  await posts().put({ id: "p", status: "pendingSync" } as any);
  await DeviceDB_clearUploads();
  await addFile("file", "report");
});

async function addFile(fileId: string, groupId: string, user?: number) {
  // A file makes two rows, one upload and one chunk, so filesLeft() gives 2 for each file that
  // stays.
  await uploads().put({ groupId, user, fileUploadData: { fileId, fileSizeInBytes: 1 } } as any, fileId);
  await fileChunks().put({} as any, `${fileId}-0`);
}

const filesLeft = async () => (await uploads().count()) + (await fileChunks().count());

test("a logout wipes the person's data and ends the session by the token it had", async () => {
  await addFile("kept for Ben", "ben's report");
  await addFile("Ben's of a sent report", "sent report", 2);
  // Work in progress on the device names this group, which keeps its file although the upload has
  // no user. The other file stays because it belongs to user 2.
  await deviceInProgressData().put({ type: "flowReport", value: { id: "ben's report" } } as any);
  const endSession = vi.fn();
  await Auth_logout({ endSession });
  expect(endSession).toHaveBeenCalledWith("T");
  expect(DS_getData()).toMatchObject({ auth: { status: "ready" }, user: null, accessToken: null });
  expect([await posts().count(), await filesLeft()]).toEqual([0, 4]);
  // Keys come in the order of their character codes, so the capital B stands before the small k.
  expect(await uploads().toCollection().primaryKeys()).toEqual(["Ben's of a sent report", "kept for Ben"]);
  expect({ ...localStorage }).toEqual({ lStorageVersion: "7" });
  // Local storage has just been shown to hold nothing but its version, so the recent users must
  // survive elsewhere.
  expect(await Auth_recentUsers()).toMatchObject([{ id: ann.id, name: ann.name }]);
});

test("a logout wipes at once, whatever the push service does", async () => {
  // This promise never settles: a logout that waited for it would hang the test.
  const unsubscribe = vi.fn(() => new Promise<void>(() => {}));
  globalThis.deviceShell = fakeShell("iOS", { push: { unsubscribe } as any }).shell;
  const topic = await Plat_pushTopicName();
  const cleanse = vi.fn(async () => setSignIn({ status: "complete" }));
  const end = Auth_logout({ cleanse, endSession() {} });
  // Nothing is awaited before this line, so the cleanse has to begin within the call of
  // Auth_logout itself.
  expect(cleanse).toHaveBeenCalledOnce();
  await end;
  expect(unsubscribe).toHaveBeenCalledWith(topic);
  globalThis.deviceShell = undefined;
});

test("a safe logout saves first, and keeps the saved work's files", async () => {
  const steps: string[] = [];
  const step = (name: string) => async () => void steps.push(name);
  await Auth_safeLogout({
    sendWork: step("send"),
    saveInProgressData: step("in progress"),
    saveCompletedData: step("completed"),
    cleanse: (options) => {
      steps.push("cleanse");
      // The real cleanse runs with a recorder inside, which shows that the saved copies are
      // confirmed after the cleanse has begun.
      return Auth_cleanse(options, { confirmSavedCopies: step("confirm") });
    },
  });
  expect(steps).toEqual(["send", "in progress", "completed", "cleanse", "confirm"]);
  expect(DS_getData()).toMatchObject({ auth: { status: "ready" }, safeLogout: { status: "ready" } });
  expect([await posts().count(), await filesLeft()]).toEqual([0, 2]);
});

test("sent files leave the device with their owner, but for those of kept work", async () => {
  // Only the file from beforeEach exists yet, so it alone becomes Uploaded; the two added below
  // have no status.
  await uploads()
    .toCollection()
    .modify({ status: "Uploaded" } as any);
  await addFile("of open work", "open");
  await addFile("on its way", "report");
  await flowReports().put({ id: "open", status: "open" } as any);
  await Auth_safeLogout({ sendWork: async () => {} });
  // The uploaded file is gone. The one of the open report stays, and the one still on its way is
  // marked for removal once it is done.
  expect(await uploads().toArray()).toMatchObject([
    { groupId: "open" },
    { groupId: "report", canBeDeletedWhenDone: true },
  ]);
  expect(await fileChunks().count()).toBe(2);
});

test("a safe logout that cannot save wipes nothing", async () => {
  const error = new Error("The disk is full");
  const discardSavedCopies = vi.fn(async () => {});
  await Auth_safeLogout({ saveCompletedData: () => Promise.reject(error), discardSavedCopies });
  expect(DS_getData()).toMatchObject({ safeLogout: { status: "failure", error }, user: ann });
  // Copies saved before the failure are discarded, while the post and the sign-in remain.
  expect(discardSavedCopies).toHaveBeenCalledOnce();
  expect(await posts().count()).toBe(1);
});

test("a safe logout leaves a pending automatic login as it is", async () => {
  const auth = { status: "pending-automatic-login", email: "ben@acme.example" } as const;
  setSignIn(auth, { accessToken: "T", customer: acme, user: ann });
  await Auth_safeLogout();
  // toBe compares identity, so even an equal copy written to the store would fail here.
  expect(DS_getData().auth).toBe(auth);
});

// Last: only a new start of the app gets over it.
test("callers share the running cleanse, and fail with one that failed", async () => {
  const replaceDatabases = vi.fn(async () => {
    throw new Error("blocked");
  });
  const first = Auth_cleanse({}, { replaceDatabases });
  // The second call brings no failing collaborator, nor does the logout below, so their error can
  // only come from the first cleanse.
  await expect(Promise.all([first, Auth_cleanse()])).rejects.toThrow("blocked");
  await expect(Auth_logout()).rejects.toThrow("blocked");
  expect(replaceDatabases).toHaveBeenCalledOnce();
  expect(DS_getData().cleanse.status).toBe("failure");
});
