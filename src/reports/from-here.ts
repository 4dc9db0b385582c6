import { hashHistory } from "../router/history.ts";

/** For what leads on after a wait: whoever has gone elsewhere by then stays there. */
export function fromHere(): (lead: () => void) => void {
  const place = hashHistory.current();
  return (lead) => {
    if (hashHistory.current() === place) lead();
  };
}
