import { Util_second } from "../util/time.ts";

/** The cameras, scanners and choosers that are open over the app, each with the time at which it was opened. */
const open = new Map<symbol, number>();

let lastReturn = 0;

/** When the person last came back from a camera or chooser. Nobody who has just done so counts as inactive. */
export const Plat_lastReturn = (): number => lastReturn;

export function noteReturn(): void {
  lastReturn = Date.now();
}

/** Whether the person is in a camera or a chooser, from which they come back to what they were doing. */
export function Plat_isAway(): boolean {
  return open.size > 0;
}

/** Runs what shows a camera or a chooser until the person is done with it. */
export async function whileAway<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  globalThis.window?.addEventListener("pointerdown", noteTouch, { capture: true, passive: true });
  const visit = Symbol();
  open.set(visit, Date.now());
  try {
    return await ask();
  } finally {
    open.delete(visit);
    noteReturn();
  }
}

/**
 * Some cameras never say that they were closed: a touch on the page shows that the person is back. One that follows
 * within a second does not: it may be the second tap on the button that has opened the camera.
 */
function noteTouch(): void {
  for (const [visit, since] of open) {
    if (Date.now() - since > Util_second) open.delete(visit);
  }
}
