/*
 * Runs the forced logout with a sleep that takes no time, so the countdown is checked without
 * waiting for it. The answer about unsent data at its end decides whether the logout is called.
 */
import { expect, test, vi } from "vitest";
import { setSignIn } from "../../../../test/signed-in-device.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { Sync_forcedLogout } from "./forced-logout.tsx";

test.each<[string, () => Promise<boolean>, leaves: boolean]>([
  ["nothing waits", async () => false, true],
  ["a photo has come to wait", async () => true, false],
  ["it cannot be told whether anything waits", () => Promise.reject(new Error("closed")), false],
])("at the end of the countdown %s", async (_, hasUnsyncedData, leaves) => {
  setSignIn({ status: "complete" });
  const logout = vi.fn(async () => {});
  const counts: number[] = [];
  // Reads the store at each wait, so a count must be set before its sleep; 0 is not shown.
  const sleep = async () => void counts.push(DS_getData().forcedLogoutCount);
  await Sync_forcedLogout({ logout, sleep, hasUnsyncedData });
  expect(counts).toEqual([5, 4, 3, 2, 1]);
  expect(logout).toHaveBeenCalledTimes(leaves ? 1 : 0);
  expect(DS_getData().dialog.props.open).toBe(leaves); // the logout's cleanse closes it
});
