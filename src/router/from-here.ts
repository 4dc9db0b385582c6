import { hashHistory } from "./history.ts";

/** Leads on if the person is still on the same page, and tells whether they were. Without a way on, it only tells. */
export type GoOn = (lead?: () => void) => boolean;

/** For work that leads to another page after a wait: whoever has gone elsewhere by then stays there. Call it first. */
export function fromHere(): GoOn {
  const place = hashHistory.current();
  return (lead) => {
    const isStillHere = hashHistory.current() === place;
    if (isStillHere) lead?.();
    return isStillHere;
  };
}
