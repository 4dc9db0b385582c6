import { pause } from "./settling.tsx";
import { AppCore_waitForIdle } from "./waits.ts";
import "./second-tap.css";

/** How far from the first tap the second may land: half of the patch. People may tick the box beside it as quickly. */
const reach = 24;

let tap: PointerEvent | undefined;
/**
 * The finger is still down, or its click has not come yet: that one was meant for what it meets. `afterPress` would tell
 * too late: where drawing is slow, the second of two clicks is next in line by then.
 */
let isPressed = false;
let hasMoved = false;
let patch: HTMLElement | undefined;

function noteTap(event: PointerEvent): void {
  if (tap && isSecondOf(tap, event)) return;
  tap = event;
  isPressed = true;
  hasMoved = false;
}

const isSecondOf = (first: PointerEvent, { clientX, clientY, timeStamp }: PointerEvent) =>
  timeStamp - first.timeStamp < pause && Math.hypot(clientX - first.clientX, clientY - first.clientY) < reach;

function noteClick(): void {
  isPressed = false;
  if (hasMoved) coverTap();
}

/** Nobody taps twice after a key or a swipe. */
function forgetTap(): void {
  tap = undefined;
  isPressed = false;
}

if (globalThis.window) {
  const options = { capture: true, passive: true };
  addEventListener("pointerdown", noteTap, options);
  addEventListener("click", noteClick, options);
  addEventListener("pointercancel", forgetTap, options);
  addEventListener("keydown", forgetTap, options);
}

/**
 * For whatever moves the page after a tap: something else may now lie where the finger was, and the second of two quick
 * taps was not meant for it. That place takes no taps for a moment, counted from when the change is drawn.
 */
export function UI_catchSecondTap(): void {
  if (hasMoved) return;
  hasMoved = true;
  if (!isPressed) queueMicrotask(coverTap); // by then everything has moved
}

function coverTap(): void {
  hasMoved = false;
  patch?.remove();
  const box = tap && scrollBoxAt(tap);
  if (!tap || !box) return;
  const { left, top } = box.getBoundingClientRect();
  const [x, y] = [tap.clientX - left, tap.clientY - top];
  patch = document.createElement("div");
  patch.className = "UI_SecondTap";
  patch.style.cssText = `left: ${x - reach}px; top: ${y - reach}px; bottom: ${box.clientHeight - y - reach}px`;
  patch.addEventListener("mousedown", (event) => event.preventDefault()); // the focus stays where it is
  patch.addEventListener("animationend", endLater);
  box.append(patch); // as the first child it would have the styles of all that follow computed anew
}

/** A tap of that moment may still wait for a slow phone to hear of it. */
async function endLater({ currentTarget }: Event): Promise<void> {
  const ended = currentTarget as Element;
  await AppCore_waitForIdle();
  ended.remove();
}

function scrollBoxAt({ clientX, clientY }: PointerEvent): Element | null {
  let element = document.elementFromPoint(clientX, clientY);
  while (element && !canHold(element)) element = element.parentElement;
  return element;
}

const canHold = (element: Element) =>
  element.tagName !== "TEXTAREA" && /auto|scroll/.test(getComputedStyle(element).overflowY);
