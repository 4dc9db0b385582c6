import { afterPress } from "./after-press.ts";
import { elementsAt, type Place } from "./elements-at.ts";

/** How far from a tap the second of two may land: half of the patch. People may tick the box beside it as quickly. */
export const reach = 24;

/** Lays something over that place which takes the taps there: until then, and until a finger that is down has gone. */
export function layPatch(place: Place, until: DOMHighResTimeStamp): HTMLElement {
  const patch = document.createElement("div");
  const [holder, position] = holderAt(place);
  // Not in a sheet: the page's do not reach into custom elements, and what scrolls may be in one.
  patch.style.cssText = `position: ${position}; z-index: 9999; bottom: 0; left: 0; flex: none; touch-action: manipulation;
    width: ${2 * reach}px; height: ${2 * reach}px; margin-top: ${-2 * reach}px`; // takes no room
  patch.addEventListener("mousedown", (event) => event.preventDefault()); // the focus stays where it is
  holder.append(patch); // as the first child it would have the styles of all that follow computed anew
  const { left, top } = patch.getBoundingClientRect();
  patch.style.translate = `${place.x - reach - left}px ${place.y - reach - top}px`;
  setTimeout(() => afterPress(() => patch.remove()), until - performance.now());
  return patch;
}

/** What scrolls there, so that a swipe can begin on the patch, which stays where the finger was while that glides along. */
function holderAt(place: Place): [Element, "sticky" | "fixed"] {
  let isFixed = false;
  for (const element of elementsAt(place)) {
    const { overflowY, position } = getComputedStyle(element);
    const scrolls = /auto|scroll/.test(overflowY) && element.scrollHeight > element.clientHeight;
    if (scrolls && !isFixed && !isEdited(element)) return [element, "sticky"];
    if (element.localName === "dialog") return [element, "fixed"];
    isFixed ||= position === "fixed";
  }
  return [document.body, "fixed"];
}

const isEdited = (element: Element) => element.matches("textarea, [contenteditable]");
