/*
 * Syncs twice against the real table, with a made-up server and a plain replacement for the
 * incremental sync. It checks both what was asked for and what can be read afterwards.
 */
import { beforeAll, expect, test } from "vitest";
import { User_getActiveProfiles, User_getProfilesByIds } from "../session/user.ts";
import { DB_open } from "../storage/main-db/main-db.ts";
import { User_syncProfiles } from "./user-profiles.ts";

beforeAll(DB_open);

test("colleagues who left keep their profile, but are no longer offered", async () => {
  const asked: unknown[] = [];
  // Nobody has the id 99, so marking it as deleted must not create a profile.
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
        // The position serves as the time of the last sync: 0 is asked for as null, 1 as one
        // millisecond after the epoch.
        await write(await sync({ lastSyncTime: new Date(time), teams: [] }));
      },
    });
  }
  expect(asked).toEqual([{ lastSyncTime: null }, { lastSyncTime: "1970-01-01T00:00:00.001Z" }]);
  expect((await User_getActiveProfiles()).map(({ name }) => name)).toEqual(["Ben"]);
  // Zoe is still found by her id, though no longer among the active.
  expect([...(await User_getProfilesByIds([2, 3, 99])).keys()]).toEqual([2, 3]);
});
