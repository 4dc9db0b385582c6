import { useState } from "react";
import { type BackAction, Rout_getBackAction, Rout_setBackAction } from "./back-action.ts";

/** How a page is left that was opened again by its own return: as it would have been before. */
const innerWays = new WeakMap<() => void, () => void>();

/**
 * The way back of a page from which others are opened: it stays while they are. `open` opens the page again, and
 * `fallback` leaves it when its opener has set no way. The device's own Back returns to such a page without its
 * action: then that still waits here.
 */
export function useWayBack(open: (backAction: BackAction) => void, fallback: () => void) {
  const [way] = useState(() => {
    const stored = Rout_getBackAction();
    const leave = (stored && innerWays.get(stored)) ?? stored ?? fallback;
    const returnHere = () => open(leave);
    innerWays.set(returnHere, leave);
    return { leave, returnHere };
  });
  const goBack = () => {
    Rout_setBackAction(null);
    way.leave();
  };
  return { goBack, ...way };
}
