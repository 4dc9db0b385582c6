import { useState } from "react";
import { type BackAction, Rout_getBackAction, Rout_setBackAction } from "./back-action.ts";
import { hashHistory } from "./history.ts";

/** Where each page's own return leads, and how that page was to be left. */
const returns = new WeakMap<() => void, { address: string; leave: () => void }>();

/**
 * The way back of a page from which others are opened: it stays while they are. `open` opens the page again, and
 * `fallback` leaves it when its opener has set no way. The device's own Back returns to such a page without its
 * action: then that still waits here.
 */
export function useWayBack(open: (backAction: BackAction) => void, fallback: () => void) {
  const [way] = useState(() => {
    const address = hashHistory.current();
    const stored = Rout_getBackAction();
    const own = stored && returns.get(stored);
    const leave = (own?.address === address ? own.leave : stored) ?? fallback;
    const returnHere = () => open(leave);
    returns.set(returnHere, { address, leave });
    return { leave, returnHere };
  });
  const goBack = () => {
    Rout_setBackAction(null);
    way.leave();
  };
  return { goBack, ...way };
}
