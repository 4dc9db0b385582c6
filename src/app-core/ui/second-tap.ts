import { elementsAt } from "./elements-at.ts";
import { pause } from "./settling.tsx";
import { layPatch, reach } from "./tap-patch.ts";

/** Nobody has aimed yet at what came up this short a time ago. */
const noticing = 200;
/** What moves later than this after an answered click has another reason. */
const watchTime = 1000;

const controls = "a, button, input, select, textarea, label, [role], [tabindex], [contenteditable]";

type Tap = {
  x: number;
  y: number;
  /** A finger that came to the same place before this made the second of two taps. */
  until: number;
  /** What it met, known from its click on. A page that moves before does not take the tap from the finger. */
  control?: Element | null;
  /** Something else lies there now. */
  hasChanged: boolean;
};

let tap: Tap | undefined;
let patch: HTMLElement | undefined;

/**
 * After a tap something else may lie where the finger was, and the second of two quick taps was not meant for it: that
 * place then takes no taps for a moment. What counts is when the finger came, for a slow phone hears of it much later.
 */
export function UI_catchSecondTaps(): void {
  const options = { capture: true, passive: true };
  addEventListener("pointerdown", notePress, options);
  addEventListener("click", noteClick, options);
  // Comes right before a finger's click. On a busy phone two of those follow each other without a frame between them.
  addEventListener("mousemove", look, options);
  for (const sign of ["pointercancel", "wheel", "keydown"]) addEventListener(sign, forgetTap, options);
}

function notePress({ clientX: x, clientY: y, timeStamp }: PointerEvent): void {
  if (tap && Math.abs(x - tap.x) < reach && Math.abs(y - tap.y) < reach) {
    look();
    if (timeStamp < tap.until) {
      if (tap.hasChanged && !patch?.isConnected) patch = layPatch(tap, tap.until);
      return;
    }
  }
  patch?.remove(); // a later tap is meant for what is there now
  tap = { x, y, until: timeStamp + pause, hasChanged: false };
}

function forgetTap(): void {
  tap = undefined;
}

function noteClick(event: MouseEvent): void {
  if (!tap || tap.control !== undefined) return;
  tap.control = (event.composedPath() as Element[]).find(isControl) ?? null;
  Object.assign(tap, { x: event.clientX, y: event.clientY }); // browsers move a tap that just misses a control
  watch(tap);
}

/** Its time begins with the first frame, for a slow phone may take seconds to answer a click. */
function watch(watched: Tap, end?: DOMHighResTimeStamp): void {
  requestAnimationFrame((now) => {
    if (tap !== watched) return;
    look();
    if (tap.hasChanged) return;
    if (end && now > end) forgetTap();
    else watch(watched, end ?? now + watchTime);
  });
}

function look(): void {
  if (tap?.control === undefined || tap.hasChanged || isSame(controlAt(tap), tap.control)) return;
  tap.hasChanged = true;
  tap.until = Math.max(tap.until, performance.now() + noticing);
  patch = layPatch(tap, tap.until);
}

/** Each page draws the bar at its foot anew: whoever taps a tab twice wants to get to its first page. */
function isSame(now: Element | null, before: Element | null): boolean {
  const name = now?.closest("nav") && now.getAttribute("aria-label");
  return now === before || (!!name && name === before?.getAttribute("aria-label"));
}

const isControl = (element: Element) => element.matches?.(controls);

function controlAt(place: Tap): Element | null {
  for (const element of elementsAt(place)) if (isControl(element)) return element;
  return null;
}
