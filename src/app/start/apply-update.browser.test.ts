/*
 * Checks at which moments an update may be applied, both on coming back to the app and at its
 * start. The first test opens one place per row and counts the calls of a stubbed apply. The
 * second changes what the device has stored, step by step, so the order of its steps matters: each
 * builds on what the one before left behind.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { whileAway } from "../../base/device/away.ts";
import { fakeShell } from "../../base/device/fake-shell.ts";
import { Plat_saveRecoveryPath } from "../../base/device/recovery.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { addLayer } from "../../shared/layers.ts";
import { DeviceDB_lookup, deviceDBInitialise } from "../../storage/device-db/device-db.ts";
import { applyUpdateAtResume, applyUpdateAtStart } from "./apply-update.ts";

beforeAll(deviceDBInitialise);
// Load and sign-in count as complete in every row, so an expected 0 has to come from the page, the
// dialog or the scanner.
beforeEach(() => {
  DS_setData("OnLoadSucceeded", () => ({ onLoad: { status: "success" }, auth: { status: "complete" } }));
});

const nothing = () => {};

test.each<[string, address: string, open: () => () => void, applied: number]>([
  ["the first page of a tab", "#/todo", () => nothing, 1],
  ["a report", "#/flow/execute/1", () => nothing, 0],
  ["a first page under a dialog", "#/todo", () => addLayer({}), 0],
  [
    "a first page whose scanner is open",
    "#/search",
    () => {
      // The promise stays pending until its resolve function, caught in close, is called; for that
      // long the scanner counts as open.
      let close = nothing;
      void whileAway(() => new Promise<void>((resolve) => (close = resolve)));
      return close;
    },
    0,
  ],
])("who comes back to %s", async (_, address, open, applied) => {
  location.hash = address;
  const close = open();
  const apply = vi.fn(async () => {});
  await applyUpdateAtResume(apply);
  // Undone before the check, so that a failing row leaves no dialog or scanner open for the next
  // one.
  close();
  expect(apply).toHaveBeenCalledTimes(applied);
});

test("a start applies what was fetched, unless a photo or a sign-in is on its way to it", async () => {
  const updates = { fetch: async () => {}, apply: vi.fn(async () => {}) };
  // No apply is passed in this test, so the calls have to arrive at the fake shell; without
  // updates on the shell, applyUpdateAtStart would return at once.
  vi.stubGlobal("deviceShell", fakeShell("Android", { updates }).shell);
  const applied = async () => {
    // Cleared for each start, so the result is that start's own count and not a running total.
    updates.apply.mockClear();
    await applyUpdateAtStart();
    return updates.apply.mock.calls.length;
  };
  expect(await applied()).toBe(1);
  await Plat_saveRecoveryPath("/flow/execute/1?elementToRecover=photo");
  expect(await applied()).toBe(0);
  // An ordinary path takes the place of the photo's, which leaves the awaited sign-in as the only
  // reason for the last 0.
  await Plat_saveRecoveryPath("/todo");
  await DeviceDB_lookup("awaitsLogin").set(new Date());
  expect(await applied()).toBe(0);
  vi.unstubAllGlobals();
});
