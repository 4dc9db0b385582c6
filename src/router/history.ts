import { Util_afterTimeAwake } from "../base/util/async.ts";
import { Util_newId } from "../base/util/new-id.ts";
import { Util_second } from "../base/util/time.ts";
import { topLayer } from "../shared/layers.ts";

type Listener = () => void;

const listeners = new Set<Listener>();

function notify(): void {
  for (const listener of [...listeners]) listener();
}

/** What the browser keeps with each page of its history. */
type Visit = { id: string; position: number };

let shown = { id: "", position: 0, address: "" };
/** Set while the browser is on its way back to the page that shows: what is to be done once it is there. */
let onReturn: (() => void)[] | null = null;
let endWait = () => {};
let isOwnStep = false;

const currentAddress = () => location.hash.slice(1);

function currentVisit(): Visit {
  // An entry without a state was made by a link.
  if (!history.state) history.replaceState(newVisit(shown.position + 1), "");
  return history.state;
}

const newVisit = (position: number): Visit => ({ id: Util_newId(), position });

function noteShown(): void {
  shown = { ...currentVisit(), address: currentAddress() };
  isOwnStep = false;
  endWait();
}

/** Acts once even a busy browser has had its time for a step, also when the phone has slept through a part of it. */
const afterArrivalTime = (act: () => void) => Util_afterTimeAwake(30, Util_second / 10, act);

function stepBack(pages = 1): void {
  isOwnStep = listeners.size > 0; // nobody else would notice its end
  history.go(-pages);
}

/** Follows the browser, which has gone to another page of its history already, or to that of a link. */
function followStep(): void {
  const isLink = !history.state;
  const { position } = currentVisit();
  const isBack = position < shown.position;
  const isPersonsStep = position !== shown.position && !isLink && !isOwnStep;
  if (isPersonsStep && !onReturn) onReturn = closingOfTopLayer();
  // A link that is followed on the way back cuts off the page that the way leads to.
  if (onReturn && !isLink) {
    returnFrom(position);
    return;
  }
  const before = shown.address;
  noteShown();
  if (shown.address !== before) notify();
  // Two entries in a row may have the same address, since `replace` changed one: people mean the page before them.
  else if (isBack) hashHistory.back();
  endReturn();
}

/** What closes the top layer, if there is one. It runs once the browser is back: closing may lead to another page. */
function closingOfTopLayer(): (() => void)[] | null {
  const layer = topLayer();
  if (!layer?.close) return null;
  const close = () => {
    if (topLayer() === layer) layer.close?.();
  };
  return [close];
}

/** Page by page: the browser may not know yet of one that was opened meanwhile, and ignores a step too far. */
function returnFrom(position: number): void {
  endWait();
  if (position === shown.position) {
    endReturn();
    return;
  }
  history.go(Math.sign(shown.position - position));
  endWait = afterArrivalTime(() => {
    // It has ignored even this: the page that shows gets another place in its history.
    history.pushState({ id: shown.id, position: position + 1 }, "", `#${shown.address}`);
    noteShown();
    endReturn();
  });
}

function endReturn(): void {
  const steps = onReturn ?? [];
  onReturn = null;
  for (const step of steps) step();
}

function whenReturned(step: () => void): void {
  if (onReturn) onReturn.push(step);
  else step();
}

/**
 * The history of the part of the page's address behind "#": the route, with its query. Pushing and replacing
 * tell the listeners at once, in the caller's turn. The device's Back, and a browser's Forward, close what lies over the
 * page, if anything does: nobody hears of such a step.
 */
export const hashHistory = {
  /** As it stands in the address: not yet decoded. */
  current(): string {
    return onReturn ? shown.address : currentAddress();
  },
  /** Names the visit to the page that shows: the device's Back returns to the same one, a link makes a new one. */
  visit(): string {
    return (onReturn ? shown : currentVisit()).id;
  },
  push(path: string): void {
    whenReturned(() => {
      // Going where one is already makes the way back no longer.
      if (path !== currentAddress()) {
        history.pushState(newVisit(currentVisit().position + 1), "", `#${path}`);
        noteShown();
      }
      notify();
    });
  },
  replace(path: string): void {
    whenReturned(() => {
      history.replaceState(newVisit(currentVisit().position), "", `#${path}`);
      noteShown();
      notify();
    });
  },
  /** Without an earlier page it leads to the first address, and so home. */
  back(): void {
    whenReturned(() => {
      if (isOwnStep) return; // a slow phone takes both taps of a double tap before the page changes
      if (this.isFirst()) return this.replace("/");
      stepBack();
      // Not every browser tells that it has forgotten the pages before; it ignores the step. Others take far less time.
      if (isOwnStep) endWait = afterArrivalTime(() => this.replace("/"));
    });
  },
  /** Whether the browser is still going to another page, or back to the one that shows. */
  isOnItsWay(): boolean {
    return isOwnStep || onReturn !== null;
  },
  /**
   * Whether the app's run began with the page that shows, as with a link in a new window. Browsers forget the oldest pages
   * of a long run, and a step back to one never arrives.
   */
  isFirst(): boolean {
    return currentVisit().position <= 1 || globalThis.navigation?.canGoBack === false;
  },
  /** Goes back to the first page of the app's run, if that is not the one that shows. Gives whether it has. */
  async backToFirst(): Promise<boolean> {
    if (this.isFirst()) return false;
    const pages = currentVisit().position - 1;
    const remembered = globalThis.navigation?.currentEntry?.index ?? pages;
    const arrival = new Promise<unknown>((resolve) => {
      addEventListener("popstate", resolve, { once: true });
      afterArrivalTime(() => resolve(null));
    });
    stepBack(Math.min(pages, remembered)); // the browser ignores a step too far
    await arrival;
    return true;
  },
  /** Returns the function that ends the listening. */
  listen(listener: Listener): () => void {
    if (listeners.size === 0) {
      noteShown();
      addEventListener("popstate", followStep);
    }
    listeners.add(listener);
    return () => {
      listeners.delete(listener);
      if (listeners.size > 0) return;
      removeEventListener("popstate", followStep);
      endWait();
      // Nobody would notice the end of either, and all that waits for it would wait for ever.
      onReturn = null;
      isOwnStep = false;
    };
  },
};
