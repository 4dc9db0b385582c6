import { Util_newId } from "../base/util/new-id.ts";

type Listener = () => void;

const listeners = new Set<Listener>();

function notify(): void {
  for (const listener of [...listeners]) listener();
}

/** What the browser keeps with each page of its history. */
type Visit = { id: string; position: number };

let shown = { position: 0, address: "" };

function currentVisit(): Visit {
  // A link has made its entry itself.
  if (!history.state) history.replaceState(newVisit(shown.position + 1), "");
  return history.state;
}

const newVisit = (position: number): Visit => ({ id: Util_newId(), position });

function noteShown(): void {
  shown = { position: currentVisit().position, address: hashHistory.current() };
}

/** Back to the page that shows already, since one took the place of its neighbour: people mean the page before. */
function followBack(): void {
  const before = shown;
  noteShown();
  if (shown.position < before.position && shown.address === before.address) history.back();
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
    if (path !== hashHistory.current()) {
      history.pushState(newVisit(currentVisit().position + 1), "", `#${path}`);
      noteShown();
    }
    notify();
  },
  replace(path: string): void {
    history.replaceState(newVisit(currentVisit().position), "", `#${path}`);
    noteShown();
    notify();
  },
  back(): void {
    history.back();
  },
  /** Returns the function that ends the listening. */
  listen(listener: Listener): () => void {
    if (listeners.size === 0) {
      noteShown();
      addEventListener("popstate", followBack);
      addEventListener("hashchange", notify);
    }
    listeners.add(listener);
    return () => {
      listeners.delete(listener);
      if (listeners.size > 0) return;
      removeEventListener("popstate", followBack);
      removeEventListener("hashchange", notify);
    };
  },
};
