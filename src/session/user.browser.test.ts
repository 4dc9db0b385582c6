import { beforeAll, beforeEach, expect, test } from "vitest";
import { ann, openDatabases, setSignIn } from "../../test/signed-in-device.ts";
import { Auth_recentUsers, Auth_rememberRecentUser } from "../app/sign-in/recent-users.ts";
import { recentUsers } from "../storage/device-db/device-db.ts";
import {
  User_audioTheme,
  User_getActiveProfiles,
  User_getProfilesByIds,
  User_hasAppPrivilege,
  User_language,
  User_saveLanguage,
  User_setTotalPoints,
  User_syncProfiles,
  User_vibrateOn,
} from "./user.ts";

beforeAll(openDatabases);
beforeEach(() => setSignIn({ status: "ready" }));

const rights = () => [User_audioTheme(), User_vibrateOn(), User_hasAppPrivilege("planner"), User_language()];

test("what a person may do and prefers", async () => {
  expect(rights()).toEqual([null, false, false, "en-GB"]);
  User_setTotalPoints(5); // nobody is there
  await User_saveLanguage("de-DE");
  expect(localStorage.getItem("user")).toBeNull();

  const user = {
    ...ann,
    language: "de-DE",
    prefs: { audio_theme: "bright", vibrate: "on" },
    privs: { app: ["planner" as const] },
  };
  setSignIn({ status: "complete" }, { user });
  expect(rights()).toEqual(["bright", true, true, "de-DE"]);
  User_setTotalPoints(5);
  expect(JSON.parse(localStorage.getItem("user")!)).toEqual({ ...user, totalPoints: 5 });
});

test("colleagues who left keep their profile, but are no longer offered", async () => {
  const asked: unknown[] = [];
  const answers = [
    {
      profiles: [
        { userId: 2, name: "Zoe" },
        { userId: 3, name: "Ben" },
      ],
      deletedProfiles: [],
    },
    { profiles: [], deletedProfiles: [2, 99] },
  ];
  for (const [time, answer] of answers.entries()) {
    await User_syncProfiles({
      send: async (_method, parameters) => {
        asked.push(parameters);
        return answer as any;
      },
      incremental: async ({ sync, write }) => {
        await write(await sync({ lastSyncTime: new Date(time), teams: [] }));
      },
    });
  }
  expect(asked).toEqual([{ lastSyncTime: null }, { lastSyncTime: "1970-01-01T00:00:00.001Z" }]);
  expect((await User_getActiveProfiles()).map(({ name }) => name)).toEqual(["Ben"]);
  expect([...(await User_getProfilesByIds([2, 3, 99])).keys()]).toEqual([2, 3]);
});

test("remembers each account once", async () => {
  await Auth_rememberRecentUser(ann);
  await Auth_rememberRecentUser({ ...ann, name: "Ann Leeds" });
  await recentUsers().put({ ...(await Auth_recentUsers())[0]!, id: 8, lastActive: new Date(0) });
  expect((await Auth_recentUsers()).map(({ name }) => name)).toEqual(["Ann Leeds"]);
});
