import { hashHistory } from "./history.ts";

/** Says whether the person was still there. */
export type GoOn = (lead: () => void) => boolean;

/** For what leads on after a wait: whoever has gone elsewhere by then stays there. */
export function fromHere(): GoOn {
  const place = hashHistory.current();
  return (lead) => {
    const isStillHere = hashHistory.current() === place;
    if (isStillHere) lead();
    return isStillHere;
  };
}
