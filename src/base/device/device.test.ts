/*
 * Tests the device helpers against fake shells and small stand-alone fakes, without a real device.
 * Each helper takes its shell, reporter or clock as an argument, and the tests read the calls that
 * the fakes wrote down. Where the shell is left undefined, the helpers fall back to the global
 * one, so these tests need `globalThis.deviceShell` to be unset.
 */
import { expect, test, vi } from "vitest";
import { Plat_exitApp } from "./exit.ts";
import { fakeShell } from "./fake-shell.ts";
import { Plat_isAndroid, Plat_isDevice, Plat_isIOS, Plat_isSmallScreen, Plat_isWebFileMode } from "./host.ts";
import { queryUsageAndQuota } from "./quota.ts";
import {
  Plat_acceptResumeResult,
  Plat_clearPendingResult,
  Plat_recoverPath,
  Plat_saveRecoveryPath,
  Plat_takePendingResult,
} from "./recovery.ts";
import type { UpdateService } from "./shell.ts";
import { Plat_keepUpdated } from "./updates.ts";
import { Plat_vibrate } from "./vibration.ts";

const android = fakeShell("Android").shell;
const iOS = fakeShell("iOS").shell;
const unknown = { ...android, device: undefined };

// The expected values are, in order: device, iOS, Android, web file mode. A shell that doesn't
// describe its device still counts as a device, but as neither platform.
test.each([
  ["Android", android, [true, false, true, false]],
  ["iOS", iOS, [true, true, false, false]],
  ["a shell that tells nothing of the device", unknown, [true, false, false, false]],
  ["a page opened from a file", undefined, [false, false, false, true]],
])("the host is %s", (_, shell, expected) => {
  const hosts = [Plat_isDevice(shell), Plat_isIOS(shell), Plat_isAndroid(shell)];
  expect([...hosts, Plat_isWebFileMode(shell, { hostname: "" })]).toEqual(expected);
});

test("small screens end below 768 pixels", () => {
  expect([767, 768].map((width) => Plat_isSmallScreen({ width }))).toEqual([true, false]);
});

test("vibrates only for those who want it", () => {
  const { shell, calls } = fakeShell("iOS");
  // Without `isWanted` nothing may vibrate here, so only the 100 of the next call is recorded.
  Plat_vibrate(50, { shell });
  Plat_vibrate(100, { shell, isWanted: () => true });
  expect(calls).toEqual([["vibrate", 100]]);
});

test("only Android keeps the path for a restart", async () => {
  for (const shell of [android, iOS, undefined]) await Plat_saveRecoveryPath("/todo?a=1", { shell });
  // Android reads back from the same fake store that the line above wrote to. The others give
  // null.
  const kept = await Promise.all([android, iOS, undefined].map((shell) => Plat_recoverPath({ shell })));
  expect(kept).toEqual(["/todo?a=1", null, null]);
});

test("keeps the last good result that comes with a resume", () => {
  const reportError = vi.fn();
  const failed = { status: "Error", result: "no camera" };
  // "b" replaces "a", and neither the two empty results nor the failure after it may wipe it out.
  // The failure is reported with its own `result` as the error and the whole record as extra.
  const pending = [{ status: "OK", result: "a" }, { status: "OK", result: "b" }, undefined, null, failed];
  for (const result of pending) Plat_acceptResumeResult(result, { reportError });
  expect(Plat_takePendingResult()).toBe("b");
  expect(reportError.mock.calls).toEqual([["no camera", { extra: failed }]]);
  Plat_clearPendingResult();
  expect(Plat_takePendingResult()).toBeUndefined();
});

test("tells the storage quota, or why not", async () => {
  const reportError = vi.fn();
  // The quota service answers through callbacks, the first for success and the second for failure.
  // Each fake calls just one of them, to check that the promise settles accordingly.
  const answering = { queryUsageAndQuota: (answer: (used: number, granted: number) => void) => answer(1, 2) };
  const refusing = { queryUsageAndQuota: (_: unknown, refuse: (error: unknown) => void) => refuse("no") };
  expect(await queryUsageAndQuota({ storage: answering, reportError })).toEqual({
    usedBytes: 1,
    grantedBytes: 2,
  });
  await expect(queryUsageAndQuota({ storage: undefined, reportError })).rejects.toThrow(
    "Storage API unavailable",
  );
  // A missing storage service rejects without a report, while a refusal is both reported and
  // passed on.
  expect(reportError).not.toHaveBeenCalled();
  await expect(queryUsageAndQuota({ storage: refusing, reportError })).rejects.toBe("no");
  expect(reportError).toHaveBeenCalledWith("no", { tags: { context: "queryUsageAndQuota failed" } });
});

const offline = () => Promise.reject("offline");

test.each<[string, UpdateService]>([
  ["fetches updates", { fetch: offline, apply: async () => {} }],
  ["only installs them", { installOnNextResume: offline }],
  ["offers neither", {} as UpdateService],
])("with a shell that %s it looks for some every hour, whatever became of the last", async (_, updates) => {
  const reportError = vi.fn();
  const waits: number[] = [];
  const sleep = async (milliseconds: number) => {
    waits.push(milliseconds);
    // Keeping updated is an endless loop, and a throwing sleep is the test's way out of it. That
    // error must pass through unreported: the three reports come from the three looks for updates.
    if (waits.length === 3) throw "enough";
  };
  await expect(Plat_keepUpdated({ updates, sleep, reportError })).rejects.toBe("enough");
  expect(waits).toEqual([3_600_000, 3_600_000, 3_600_000]);
  expect(reportError).toHaveBeenCalledTimes(3);
});

test("leaves the app through the shell, then closes the window", () => {
  const { shell, calls } = fakeShell("Android");
  const close = vi.fn();
  Plat_exitApp({ shell, close });
  // Without a shell the window is still closed, hence two closes but only one `exitApp`.
  Plat_exitApp({ close });
  expect(calls).toEqual([["exitApp"]]);
  expect(close).toHaveBeenCalledTimes(2);
});
