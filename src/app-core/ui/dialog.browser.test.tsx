/*
 * Exercises the app's one dialog in a real browser, where focus, key repeat, hit testing and
 * layout can be observed. The tests open dialogs through the plain functions, which write to the
 * shared store; the `UI_DialogHost` mounted before each test draws what the store holds. Pending
 * work, such as a deletion or a settling animation, is held back and ended by hand, so that the
 * moments in between can be checked.
 */
import { useState } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { cdp, page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { takesTaps } from "../../../test/takes-taps.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { askFirst, askToDelete, askToDiscard } from "./ask-first.tsx";
import { UI_closeDialog, UI_DialogHost, UI_okCancelDialog, UI_openDialog } from "./dialog.tsx";
import "../../../test/styled-page.ts";

/**
 * Replaces the vibration and sound that `UI_openDialog` otherwise sets off by default.
 */
const quiet = { vibrate: () => {}, playSound: () => {} };
const isOpen = () => document.querySelector("dialog")!.open;

// The store outlives a single test, so a dialog left open by the previous one is closed before the
// host is drawn again.
beforeEach(async () => {
  UI_closeDialog();
  await render(
    <div className="App_Root">
      <button type="button">On the page</button>
      <UI_DialogHost />
    </div>,
  );
});

test("Ok has the focus and leaves the closing to its caller; Cancel closes, and gives the focus back", async () => {
  const opener = page.getByRole("button", { name: "On the page" });
  // The click also puts the focus on this button, which is where it has to return after Cancel.
  await opener.click();
  const onOk = vi.fn();
  UI_okCancelDialog("Leave?", "Your answers are kept.", onOk);
  const ok = page.getByRole("button", { name: "Ok" });
  await expect.element(page.getByRole("dialog", { name: "Leave?" })).toBeVisible();
  await expect.element(ok).toHaveFocus();

  await userEvent.keyboard("{Enter}");
  expect(onOk).toHaveBeenCalledOnce();
  // `UI_okCancelDialog` passes `onOk` on without closing anything, so a callback that does nothing
  // leaves the dialog open.
  expect(isOpen()).toBe(true);
  await page.getByRole("button", { name: "Cancel" }).click();
  expect(isOpen()).toBe(false);
  await expect.element(opener).toHaveFocus();
});

test("Enter that is still held from the page does not answer a question", async () => {
  const onOk = vi.fn();
  const opener = page.getByRole("button", { name: "On the page" });
  opener.element().addEventListener("click", () => UI_okCancelDialog("Delete?", "It is gone then.", onOk));
  (opener.element() as HTMLElement).focus();
  // `userEvent.keyboard` presses and releases a key. Raw browser events can leave it down: no
  // `keyUp` is sent, and the second event is marked as a repeat, as when a finger rests on Enter
  // while the dialog opens.
  const enter = { type: "keyDown", key: "Enter", text: "\r", windowsVirtualKeyCode: 13 } as const;
  await cdp().send("Input.dispatchKeyEvent", enter);
  await expect.element(page.getByRole("button", { name: "Ok" })).toHaveFocus();
  await cdp().send("Input.dispatchKeyEvent", { ...enter, autoRepeat: true });
  expect(onOk).not.toHaveBeenCalled();
  await userEvent.keyboard("{Enter}");
  expect(onOk).toHaveBeenCalledOnce();
});

test("a stray Enter discards nothing: the question has the focus, and its buttons say what they do", async () => {
  const discard = vi.fn();
  askToDiscard(discard);
  await expect.element(page.getByRole("button", { name: "Keep editing" })).toBeVisible();
  await userEvent.keyboard("{Enter}");
  expect(discard).not.toHaveBeenCalled();
  expect(isOpen()).toBe(true);
  // One Tab leads from the question to the button that discards, so it takes a deliberate step
  // before Enter does so.
  await userEvent.keyboard("{Tab}{Enter}");
  expect(discard).toHaveBeenCalledOnce();
});

test("a word that is longer than a question's card does not leave it", async () => {
  // Nine repeats make a heading of 180 characters without a space.
  askFirst("It is gone then.", () => {}, { heading: "https://example.com/".repeat(9) });
  const heading = page.getByRole("heading");
  await expect.element(heading).toBeVisible();
  const card = heading.element().parentElement!;
  await expect.poll(() => getComputedStyle(card).textAlign).toBe("center"); // its sheet is there
  // `scrollWidth` exceeds `clientWidth` as soon as content sticks out sideways, so equality means
  // that the heading was wrapped inside the card.
  expect(card.scrollWidth).toBe(card.clientWidth);
});

test("a dialog that refuses to close stays, however often it is asked", async () => {
  const onRequestClose = vi.fn();
  UI_openDialog({ title: "Wait", onRequestClose }, "Nearly done", quiet);
  await expect.element(page.getByText("Nearly done")).toBeVisible();
  // Two in a row matter: a browser may close a modal dialog on a repeated Escape even if its
  // `cancel` event was prevented the first time.
  await userEvent.keyboard("{Escape}{Escape}");
  (document.activeElement as HTMLElement).blur(); // as when the focused button goes away
  await userEvent.keyboard("{Escape}");
  document.querySelector<HTMLElement>(".Dialog_overlay")!.click();
  // Two Escapes, one more without a focused button, and one click on the overlay make four
  // requests. The mock replaces the default `UI_closeDialog`, so none of them closes the dialog.
  expect(onRequestClose).toHaveBeenCalledTimes(4);
  expect(isOpen()).toBe(true);
});

test.each(["no-preference", "reduce"])(
  "the second of two quick taps reaches neither a new dialog nor what a closed one has covered: motion %s",
  async (value) => {
    const prefer = (features: object[]) => (cdp() as any).send("Emulation.setEmulatedMedia", { features });
    await prefer([{ name: "prefers-reduced-motion", value }]);
    // With an hour to settle, the waiting state cannot run out during the checks; `settle` alone
    // ends it.
    document.documentElement.style.setProperty("--settling", "3600s");
    const isTapped = (name: string) => takesTaps(page.getByRole("button", { name }));
    const settle = () => {
      // `finish` jumps to the end of an animation, but throws for one that repeats forever.
      for (const animation of document.getAnimations()) animation.finish();
    };
    UI_openDialog({ title: "Delete?" }, <button type="button">Delete</button>, quiet);
    await expect.element(page.getByText("Delete?")).toBeVisible();
    expect(isTapped("Delete")).toBe(false);
    settle();
    expect(isTapped("Delete")).toBe(true);
    UI_closeDialog();
    await expect.poll(isOpen).toBe(false);
    // The dialog is closed by now, yet the button it covered must not take a tap until the
    // settling is over.
    expect(isTapped("On the page")).toBe(false);
    settle();
    expect(isTapped("On the page")).toBe(true);
    // The style on the root element and the emulated media setting belong to the page, not to the
    // rendered component, so they are undone for later tests.
    document.documentElement.style.removeProperty("--settling");
    await prefer([]);
  },
);

/**
 * Keeps its text in React state, which survives for as long as React regards it as the same
 * component in the same place.
 */
function CodeEntry() {
  const [code, setCode] = useState("");
  return <input aria-label="Code" value={code} onChange={(event) => setCode(event.target.value)} />;
}

test("a dialog that takes another's place begins afresh", async () => {
  UI_openDialog({ title: "Log out" }, <CodeEntry />, quiet);
  const code = page.getByRole("textbox", { name: "Code" });
  await code.fill("1234");
  // Neither call names a `key`, so each dialog gets a numbered one of its own and React mounts the
  // content anew. Under a shared key, "1234" would still be in the field.
  UI_openDialog({ title: "Delete the report" }, <CodeEntry />, quiet);
  await expect.element(page.getByRole("dialog", { name: "Delete the report" })).toBeVisible();
  await expect.element(code).toHaveValue("");
});

function Broken(): never {
  throw new Error("broken dialog");
}

test("a dialog that cannot be drawn says so, is reported, and leaves the page as it was", async () => {
  const errors = vi.spyOn(console, "error").mockImplementation(() => {});
  UI_openDialog({}, <Broken />, quiet);
  await expect.element(page.getByRole("alert")).toBeVisible();
  // Other messages may be logged as well, so only calls whose first argument is the thrown error
  // count: it is reported exactly once.
  expect(errors.mock.calls.filter(([error]) => error?.message === "broken dialog")).toHaveLength(1);
  errors.mockRestore();
  // This button comes with the fallback because the dialog was opened without `actions`; otherwise
  // there would be nothing to press.
  await page.getByRole("button", { name: "Close" }).click();
  await page.getByRole("button", { name: "On the page" }).click();
});

test("the latest dialog is the only one, and closing leaves none", async () => {
  // `open: false` has no effect, since `UI_openDialog` sets `open: true` after the caller's
  // properties.
  UI_openDialog({ title: "First", open: false }, "one", quiet);
  UI_openDialog({ key: "second" }, "two", quiet);
  await expect.element(page.getByText("two")).toBeVisible();
  expect(document.querySelector("dialog")!.textContent).toBe("two");
  await userEvent.keyboard("{Escape}");
  expect(isOpen()).toBe(false);
  expect(DS_getData().dialog).toEqual({ props: { open: false }, content: null });
});

test("a question to delete stays until that is done, and closes no dialog that came up meanwhile", async () => {
  // Each press of "Yes, delete" adds an entry, so the test decides when and how each deletion
  // ends: the first fails, the second succeeds, the third ends late.
  const deletions: { resolve: () => void; reject: (reason: Error) => void }[] = [];
  const remove = () => new Promise<void>((resolve, reject) => deletions.push({ resolve, reject }));
  const ask = () => askToDelete("Delete report?", "It cannot be restored.", remove);
  const yes = page.getByRole("button", { name: "Yes, delete" });
  vi.spyOn(console, "error").mockImplementation(() => {});
  ask();
  await yes.click();
  await expect.element(page.getByText("Working on it")).toBeVisible();
  await userEvent.keyboard("{Escape}");
  deletions[0]!.reject(new Error("No answer"));
  // After the failure the same question offers its button again, which also shows that Escape did
  // not close it during the work.
  await yes.click();
  deletions[1]!.resolve();
  await expect.poll(isOpen).toBe(false);

  ask();
  await yes.click();
  UI_openDialog({ title: "Signed out" }, "Please sign in again", quiet);
  // The third deletion ends when another dialog has taken the question's place, and its closing
  // must not hit that one.
  deletions[2]!.resolve();
  await page.getByText("Please sign in again").click();
  expect(isOpen()).toBe(true);
});
