/*
 * Gives promises for an idle page and for the next frame, with a timer of zero where the browser
 * lacks the function.
 */
import { Util_whenIdle } from "../../base/util/async.ts";

export function AppCore_waitForIdle(): Promise<void> {
  if ("requestIdleCallback" in globalThis) return Util_whenIdle(requestIdleCallback);
  return new Promise((resolve) => setTimeout(resolve, 0));
}

export function AppCore_waitForAnimationFrame(): Promise<void> {
  return new Promise((resolve) => {
    if ("requestAnimationFrame" in globalThis) requestAnimationFrame(() => resolve());
    else setTimeout(resolve, 0);
  });
}
