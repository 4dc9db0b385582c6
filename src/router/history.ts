import { Util_newId } from "../base/util/new-id.ts";

type Listener = () => void;

const listeners = new Set<Listener>();

function notify(): void {
  for (const listener of [...listeners]) listener();
}

/**
 * The history of the part of the page's address behind "#": the route, with its query. Pushing and replacing
 * tell the listeners at once, in the caller's turn.
 */
export const hashHistory = {
  /** As it stands in the address: not yet decoded. */
  current(): string {
    return location.hash.slice(1);
  },
  /** Names the visit to the page that shows: the device's Back returns to the same one, a link makes a new one. */
  visit(): string {
    if (!history.state) history.replaceState(Util_newId(), "");
    return history.state;
  },
  push(path: string): void {
    // Going where one is already makes the way back no longer.
    if (path !== hashHistory.current()) history.pushState(null, "", `#${path}`);
    notify();
  },
  replace(path: string): void {
    history.replaceState(null, "", `#${path}`);
    notify();
  },
  back(): void {
    history.back();
  },
  /** Returns the function that ends the listening. */
  listen(listener: Listener): () => void {
    if (listeners.size === 0) addEventListener("hashchange", notify);
    listeners.add(listener);
    return () => {
      listeners.delete(listener);
      if (listeners.size === 0) removeEventListener("hashchange", notify);
    };
  },
};
