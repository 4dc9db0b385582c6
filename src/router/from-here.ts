import { hashHistory } from "./history.ts";

export type GoOn = (lead: () => void) => void;

/** For what leads on after a wait: whoever has gone elsewhere by then stays there. */
export function fromHere(): GoOn {
  const place = hashHistory.current();
  return (lead) => {
    if (hashHistory.current() === place) lead();
  };
}
