/*
 * Runs the first download against a fake server that answers by method name, with browser
 * databases opened once before the tests. Collaborators are replaced where a test wants to note
 * their calls or keep them out of the way, and the rest run as they are. The tests follow which
 * requests go out, which rows are stored, and what a refused row, a broken connection or a change
 * of person leads to. Nothing here empties the databases between tests, so rows of an earlier one
 * can still be there.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { HttpError } from "../../api/http-error.ts";
import { Cust_hasFeature } from "../../base/config/feature-flags.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import {
  IDB_issuesReadAll,
  IDB_locationsReadAll,
  IDB_reportsReadAll,
} from "../../storage/legacy-db/repositories.ts";
import { firstDownload } from "./first-download.ts";

beforeAll(openDatabases);

/**
 * Other methods get undefined unless a test supplies a fallback.
 */
const answers: Record<string, object> = {
  "sync.v2": {
    time: new Date(5),
    result: { locations: [{ id: 3 }], reports: [{ id: 9, items: [{ notes: "ok" }, {}] }] },
  },
  "forms.getAll": {},
  info: { features: ["multi-user-reports-v1"] },
  "buzz.getFixes": {},
  "v2.calendar.get": { events: [] },
};

test.each([
  [true, ["posts", "todo"]],
  [false, ["timelines", "v2.calendar.get"]],
])("with one location (%s) only its own kind of data comes down", async (single, expected) => {
  const calls: string[] = [];
  // Drops the number that push returns, so that the fake resolves to nothing.
  const note = (name: string) => async () => void calls.push(name);
  const { time } = await firstDownload(new QuietClientLogger(), {
    send: async (method: string) => {
      calls.push(method);
      return answers[method] as any;
    },
    fetchServerPreferences: async () => ({ location: { single } }),
    syncFeatureFlags: note("flags"),
    syncPosts: note("posts"),
    syncTodo: note("todo"),
    syncTimelines: note("timelines"),
    syncCommon: note("common"),
    syncProcessFlows: note("process flows"),
  });
  const always = ["flags", "sync.v2", "forms.getAll", "buzz.getFixes", "common", "process flows"];
  // Both lists are sorted because several jobs run side by side, and the order of their calls is
  // no part of the promise.
  expect(calls.sort()).toEqual([...always, ...expected].sort());
  expect(time).toEqual(new Date(5));
  expect(await IDB_locationsReadAll()).toEqual([{ id: 3, locationId: 3 }]);
  // The server's id 9 is kept as onlineId, and items without notes or images get an empty text and
  // an empty list.
  expect((await IDB_reportsReadAll())[0]).toMatchObject({
    onlineId: 9,
    uploaded: true,
    items: [
      { notes: "ok", images: [] },
      { notes: "", images: [] },
    ],
  });
});

test("a row that the database refuses keeps nobody from signing in", async () => {
  const silenced = vi.spyOn(console, "error").mockImplementation(() => {});
  const nothing = async () => {};
  // Each list has one row without a usable id and a good one after it, which must still be stored.
  const result = { locations: [{ name: "nameless" }, { id: 4 }], issues: [{ id: null }, { id: 5 }] };
  await firstDownload(new QuietClientLogger(), {
    // Spreading false adds nothing, so only sync.v2 gets this result; its time stays the shared
    // one.
    send: async (method: string) => ({ ...answers[method], ...(method === "sync.v2" && { result }) }) as any,
    fetchServerPreferences: async () => ({ location: { single: true } }),
    syncFeatureFlags: nothing,
    syncPosts: nothing,
    syncTodo: nothing,
    syncCommon: nothing,
    syncProcessFlows: nothing,
  });
  // Looks for one row among others, since location 3 from the test above may still be stored.
  expect(await IDB_locationsReadAll()).toContainEqual({ id: 4, locationId: 4 });
  expect(await IDB_issuesReadAll()).toEqual([{ id: 5 }]);
  // One error for the refused row of each list.
  expect(silenced).toHaveBeenCalledTimes(2);
  silenced.mockRestore();
});

test("a connection that breaks once in each request keeps nobody from signing in", async () => {
  const nothing = async () => {};
  const broken = new Set<string>();
  // Flags, timelines and process flows keep their real collaborators here, which shows that these
  // use the repeating send handed to them.
  await firstDownload(new QuietClientLogger(), {
    send: async (method: string) => {
      // The first call of each method fails and later ones are answered, so a request made only
      // once would get nothing.
      if (!broken.has(method)) {
        broken.add(method);
        throw new HttpError("The request got no answer");
      }
      // The empty lists stand in for the answers on timelines and process flows.
      return (answers[method] ?? { timelines: [], processFlows: [] }) as any;
    },
    fetchServerPreferences: async () => ({ location: { single: false } }),
    syncCommon: nothing,
  });
  expect(Cust_hasFeature("multi-user-reports-v1")).toBe(true); // or the first reports would be shared with nobody
  expect(broken).toContain("v2.timeline.getAll");
  expect(broken).toContain("v2.processFlow.getAll");
});

test("preferences that arrive after a sign-out are not the next person's", async () => {
  const download = firstDownload(new QuietClientLogger(), {
    send: async (method: string) => answers[method] as any,
    syncFeatureFlags: async () => {},
    fetchServerPreferences: async () => {
      // The person changes before the preferences are returned, so the check after the fetch has
      // to reject before anything of them is stored.
      DS_setData("LoginRedirectReceived", () => ({ accessToken: "the next person's" }));
      return { sendLogs: { disabled: true } };
    },
  });
  await expect(download).rejects.toThrow("The person has left");
  expect(DS_getData().serverPrefs).not.toHaveProperty("sendLogs");
});
