/*
 * Runs the queue of messages against the real store and a real page, with timers moved on by hand.
 * `wait` advances them and then lets the page settle, and `shown` reads what the bar says while it
 * is open. The store outlives a test, so it is emptied before each one.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { settled } from "../../../test/settled.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { UI_closeDialog, UI_DialogHost, UI_openDialog } from "./dialog.tsx";
import { UI_nextSnackbar, UI_SnackbarHost, UI_showSnackbar } from "./snackbar.tsx";

/**
 * The switching flag is reset too: a pause still running then finds it false and removes nothing.
 */
const forgetMessages = () =>
  DS_setData("CleanseDataCleared", () => ({ snackbarMessages: [], snackbarIsSwitching: false }));

beforeEach(() => {
  forgetMessages();
  // Just these two are faked, so frames and promises go on as usual while the page draws.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
});
afterEach(() => void vi.useRealTimers());

async function wait(milliseconds: number): Promise<void> {
  await vi.advanceTimersByTimeAsync(milliseconds);
  await settled();
}

/**
 * The bar stays in the page when closed, so its text alone does not tell whether anybody sees it.
 */
const shown = () => {
  const bar = document.querySelector(".Snackbar")!;
  return bar.matches(":popover-open") ? bar.textContent : null;
};

test("messages take their turns, and a second wish to close takes none away", async () => {
  await render(<UI_SnackbarHost />);
  for (const message of ["A", "B", "C"]) UI_showSnackbar(message);
  await wait(0);

  // Only changes are noted: each message stays for 2000 and the next follows 500 later, so A, B
  // and C open at 0, 2500 and 5000.
  const seen: [at: number, message: string | null][] = [[0, shown()]];
  for (let now = 100; now <= 7500; now += 100) {
    await wait(100);
    // This falls into the pause from 2000 to 2500. If it were not turned away, it would take B off
    // the list at 2700.
    if (now === 2200) UI_nextSnackbar();
    if (shown() !== seen.at(-1)![1]) seen.push([now, shown()]);
  }
  expect(seen).toEqual([
    [0, "A"],
    [2000, null],
    [2500, "B"],
    [4500, null],
    [5000, "C"],
    [7000, null],
  ]);
});

test("a message that comes after a logout emptied the list is kept", async () => {
  await render(<UI_SnackbarHost />);
  UI_showSnackbar("before");
  await wait(0);
  // At 2100 the pause after "before" is half a way through its 500. When it ends at 2500, it must
  // not take "after" for the message it was to remove.
  await wait(2100);
  forgetMessages();
  UI_showSnackbar("after");
  await wait(1000);
  expect(shown()).toBe("after");
});

test("a message can be read while a dialog is open, and outlives it", async () => {
  await render(
    <>
      <UI_SnackbarHost />
      <UI_DialogHost />
    </>,
  );
  UI_showSnackbar("Five points for you");
  await wait(0);
  UI_openDialog({ key: "end" }, "That was the last one."); // a key takes its element away at the end
  await wait(0);
  await expect.element(page.getByText("Five points for you")).toBeVisible();
  expect(document.querySelector("dialog[open] [aria-live] .Snackbar")).not.toBeNull();
  expect(document.querySelector("dialog")!.open).toBe(true);
  UI_closeDialog();
  await wait(0);
  expect(document.querySelector("dialog")!.open).toBe(false);
  expect(shown()).toBe("Five points for you");
});

test("a web view without popovers shows messages all the same", async () => {
  // Kept so that the prototype can be given them back, for later tests need them.
  const { togglePopover, showPopover } = HTMLElement.prototype;
  Object.assign(HTMLElement.prototype, { togglePopover: undefined, showPopover: undefined });
  onTestFinished(() => void Object.assign(HTMLElement.prototype, { togglePopover, showPopover }));
  await render(
    <>
      <UI_SnackbarHost />
      <UI_DialogHost />
    </>,
  );
  const bar = document.querySelector<HTMLElement>(".Snackbar")!;
  // Here `hidden` does the work of the popover, so `shown`, which asks for an open popover, would
  // not do.
  expect(bar.hidden).toBe(true);
  UI_showSnackbar("Saved");
  await wait(0);
  UI_openDialog({}, "A question");
  await wait(0);
  expect([bar.hidden, bar.textContent]).toEqual([false, "Saved"]);
  expect(bar.closest("dialog")).not.toBeNull();
});
