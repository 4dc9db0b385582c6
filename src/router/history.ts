import { Util_newId } from "../base/util/new-id.ts";

type Listener = () => void;

const listeners = new Set<Listener>();

function notify(): void {
  for (const listener of [...listeners]) listener();
}

/** What the browser keeps with each page of its history. */
type Visit = {
  id: string;
  /** The address of the page before it. */
  from?: string;
};

function currentVisit(): Visit {
  if (!history.state) history.replaceState(newVisit(), "");
  return history.state;
}

const newVisit = (from?: string): Visit => ({ id: Util_newId(), from });

/** The same page twice in a row would cost people a press of the device's Back that seems to do nothing. */
function leaveTwin({ id }: Visit): void {
  setTimeout(() => {
    if (currentVisit().id === id) history.back();
  });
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
    return currentVisit().id;
  },
  push(path: string): void {
    // Going where one is already makes the way back no longer.
    const from = hashHistory.current();
    if (path !== from) history.pushState(newVisit(from), "", `#${path}`);
    notify();
  },
  replace(path: string): void {
    const visit = newVisit(currentVisit().from);
    history.replaceState(visit, "", `#${path}`);
    notify();
    if (visit.from === path) leaveTwin(visit);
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
