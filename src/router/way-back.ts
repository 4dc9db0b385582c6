import { useEffect, useState } from "react";
import { type BackAction, Rout_getBackAction, Rout_setBackAction } from "./back-action.ts";
import { hashHistory } from "./history.ts";

/** The way back of each visit to a page: it is the same again when the device's Back returns to it. */
const ways = new Map<string, BackAction>();

/** For a sign-out: they would lead the next person to the last one's pages. */
export function Rout_forgetWaysBack(): void {
  ways.clear();
  Rout_setBackAction(null);
}

/**
 * The way back of a page from which others are opened: it stays while they are. `open` opens the page again, and
 * `fallback` leaves it when its opener has set no way.
 */
export function useWayBack(open: (backAction: BackAction) => void, fallback: () => void) {
  const [backAction] = useState(() => {
    const visit = hashHistory.visit();
    if (!ways.has(visit)) ways.set(visit, Rout_getBackAction());
    return ways.get(visit);
  });
  // A form or a list that is opened from here reads the way back when it opens, and hands it on.
  useEffect(() => Rout_setBackAction(backAction), [backAction]);
  const goBack = () => {
    Rout_setBackAction(null);
    (backAction ?? fallback)();
  };
  return { goBack, backAction, returnHere: () => open(backAction) };
}
