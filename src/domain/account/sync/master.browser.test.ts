/*
 * Runs the regular sync with its collaborators replaced and watches above all the stored time,
 * from which the next sync asks for changes. That time starts at 5 and the server answers with 9.
 * So 9 afterwards means that the download was taken in, 5 that the same span is asked for again,
 * and 0 that everything is.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { acme, ann, openDatabases, setSignIn } from "../../../../test/signed-in-device.ts";
import type { Bus } from "../../../base/bus.ts";
import { QuietClientLogger } from "../../../base/log/logger.ts";
import { DS_setData } from "../../../base/store/data-store.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { Util_unixTime } from "../../../base/util/date-value.ts";
import { IDB_currentLegacyStore } from "../../../storage/legacy-db/legacy-store.ts";
import { Sync_syncMaster } from "./master.ts";

beforeAll(openDatabases);
beforeEach(() => {
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user: ann });
  setStamp(5);
});

const setStamp = (time: number) => IDB_currentLegacyStore!.setlastDBupdate("sync", Util_unixTime(time));
const stamp = () => IDB_currentLegacyStore!.getlastDBupdate("sync").value;

/** One sync against a server and a device that do as told. */
async function run(own: object = {}, answer: object = {}) {
  const asked: [string, any][] = [];
  const deps = {
    send: async (method: string, parameters: object): Promise<any> => {
      asked.push([method, parameters]);
      // One answer serves all the methods; its time is read from the reply to sync.v2.
      return { result: {}, time: new Date(9), ...answer };
    },
    syncFeatureFlags: async () => {},
    queueTodoSync: () => new Promise<void>(() => {}),
    fetchUser: async () => ({ user: ann }),
    reportDevice: async () => 0 as number | undefined,
    hasUnsyncedData: async () => false,
    forceLogout: vi.fn(async () => {}),
    saveData: vi.fn(async () => true),
    resetTimer: vi.fn(),
    ...own,
  };
  const done = Sync_syncMaster(new QuietClientLogger(), IDB_currentLegacyStore!, {} as Bus, deps);
  // Waits for the end but swallows a rejection, so that tests of failing syncs can look at the
  // outcome. They get done itself inside the object, where awaiting run does not unwrap it.
  await done.catch(() => {});
  return { done, asked, deps };
}

test("the time moves when all that came down is stored", async () => {
  const { asked } = await run();
  expect(asked).toEqual([
    ["sync.v2", { since: 5, shouldFilterUnitListItemsByDate: false }],
    ["forms.getAll", { since: 5, shouldFilterQuestionsOnDate: false }],
    ["buzz.getFixes", { since: 5 }],
  ]);
  expect(stamp()).toBe(9);
  expect(DS_getData().lastSyncTime).toBe(9);
});

test.each([
  ["something could not be stored", { saveData: async () => false }, 5],
  ["the person cannot be fetched", { fetchUser: async () => Promise.reject(new Error("offline")) }, 5],
  [
    "another feature asks for everything meanwhile",
    {
      saveData: async () => {
        // Resets the time while the data is being saved. The sync must leave this 0 alone, or the
        // full download that was asked for would not happen.
        setStamp(0);
        return true;
      },
    },
    0,
  ],
  [
    "somebody else signs in meanwhile",
    {
      saveData: async () => {
        // Another access token means another session, so the check after the saving stops the sync
        // before the time moves.
        DS_setData("LoginRedirectReceived", () => ({ accessToken: "another" }));
        return true;
      },
    },
    5,
  ],
])("the time does not move when %s", async (_, own, left) => {
  await run(own);
  expect(stamp()).toBe(left);
});

test("a full download that fails is asked for again", async () => {
  DS_setData("ShouldResyncToUpdateForms", () => ({ shouldResync: true }));
  const { asked, done } = await run({ saveData: async () => Promise.reject(new Error("the disk is full")) });
  await expect(done).rejects.toThrow("the disk is full");
  expect(asked[0]![1].since).toBe(0);
  // The flag is already cleared, so the stored 0 alone has to carry the wish for a full download
  // over to the next sync.
  expect(DS_getData().shouldResync).toBe(false);
  expect(stamp()).toBe(0);
});

test("an answer for somebody who has left is not stored", async () => {
  // The person changes after the requests have gone out and before an answer is used.
  const leave = async () => {
    DS_setData("LoginRedirectReceived", () => ({ accessToken: "another" }));
    return { user: ann };
  };
  // An interval comes with the answer, since the settings in it are not to be applied to the next
  // person either.
  const { deps, done } = await run({ fetchUser: leave }, { syncInterval: 20_000 });
  // Does not throw: a sync that ends because the person has left is no error.
  await done;
  expect(deps.saveData).not.toHaveBeenCalled();
  expect(deps.resetTimer).not.toHaveBeenCalled();
});

test.each<[string, object, leaves: boolean]>([
  ["all is sent", {}, true],
  ["a report waits", { reportDevice: async () => 1 }, false],
  ["the reports cannot be counted", { reportDevice: async () => undefined }, false],
  ["anything else waits", { hasUnsyncedData: async () => true }, false],
  ["it cannot be told", { hasUnsyncedData: async () => Promise.reject(new Error("closed")) }, false],
])("the server ends the session, and %s", async (_, own, leaves) => {
  const { deps } = await run(own, { userMustLogOut: true });
  expect(deps.forceLogout).toHaveBeenCalledTimes(leaves ? 1 : 0);
  expect(deps.saveData).toHaveBeenCalledTimes(leaves ? 0 : 1);
  // Without a logout the sync goes on as usual and reaches 9. With one it stops before storing, so
  // 5 stays.
  expect(stamp()).toBe(leaves ? 5 : 9);
});
