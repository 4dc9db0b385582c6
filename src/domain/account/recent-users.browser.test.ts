/*
 * Checks that remembering an account again updates its entry, and that old entries are not listed.
 */
import { beforeAll, expect, test } from "vitest";
import { ann, openDatabases } from "../../../test/signed-in-device.ts";
import { recentUsers } from "../../storage/device-db/device-db.ts";
import { Auth_recentUsers, Auth_rememberRecentUser } from "./recent-users.ts";

beforeAll(openDatabases);

test("remembers each account once", async () => {
  await Auth_rememberRecentUser(ann);
  await Auth_rememberRecentUser({ ...ann, name: "Ann Leeds" });
  // Id 8 makes this a second record, but its date in 1970 lies outside the 14 days listed.
  await recentUsers().put({ ...(await Auth_recentUsers())[0]!, id: 8, lastActive: new Date(0) });
  expect((await Auth_recentUsers()).map(({ name }) => name)).toEqual(["Ann Leeds"]);
});
