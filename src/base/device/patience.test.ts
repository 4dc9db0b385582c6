/*
 * Gives each helper a shell whose promises never settle, and checks how it ends once five seconds
 * have passed on a fake clock.
 */
import { afterEach, expect, test, vi } from "vitest";
import { fakeShell } from "./fake-shell.ts";
import { Plat_removeLocalFile, Plat_resolveLocalFile } from "./files.ts";
import { Plat_recoverPath, Plat_saveRecoveryPath } from "./recovery.ts";

afterEach(() => vi.useRealTimers());

const never = () => new Promise<never>(() => {});
const { shell } = fakeShell("Android", { resolveFile: never, restartStore: { get: never, set: never } });

// Only finding a file fails for its caller. The other helpers do without an answer and end with
// null or undefined.
test.each([
  ["where to go on after a restart is read", () => Plat_recoverPath({ shell }), null],
  ["the camera opens", () => Plat_saveRecoveryPath("/todo", { shell }), undefined],
  ["a file is found", () => Plat_resolveLocalFile("file:///a.jpg", { shell }), "Timeout has timed out"],
  ["a file is removed", () => Plat_removeLocalFile({ file: never, remove: never }), undefined],
])("a shell that never answers is waited for five seconds before %s", async (_, ask, end) => {
  // Must come before `ask`, so that the timeout is set on the fake clock.
  vi.useFakeTimers();
  vi.spyOn(console, "error").mockImplementation(() => {});
  // The handler is attached before the clock moves, so a rejection during the advance is already
  // handled.
  const outcome = ask().catch(({ message }) => message);
  await vi.advanceTimersByTimeAsync(5000);
  expect(await outcome).toBe(end);
});
