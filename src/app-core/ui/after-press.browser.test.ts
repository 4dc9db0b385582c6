/*
 * Checks that a context menu ends a mouse press but not a touch, using events sent to the window.
 */
import { expect, test, vi } from "vitest";
import { afterPress } from "./after-press.ts";

test.each([
  ["mouse", true],
  ["touch", false],
])("whether a menu ends the press of a %s, which may never be heard to end: %s", (pointerType, isEnded) => {
  const run = vi.fn();
  dispatchEvent(new PointerEvent("pointerdown", { pointerType }));
  afterPress(run);
  dispatchEvent(new PointerEvent("contextmenu"));
  expect(run).toHaveBeenCalledTimes(isEnded ? 1 : 0);
  // Ends the touch; for the mouse the queue is already empty, so the count stays at one.
  dispatchEvent(new PointerEvent("pointercancel"));
  expect(run).toHaveBeenCalledTimes(1);
});
