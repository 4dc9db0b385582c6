/*
 * Keeps a set of the handlers on the page and lets one pair of body listeners serve them all. The
 * body must exist when register runs.
 */
import { Shared_dispatchEvent } from "../base/util/elements.ts";

const connected = new Set<OutsideClickHandler>();

/** Receives `outside-click` when the page is pressed anywhere outside it. */
export class OutsideClickHandler extends HTMLElement {
  static register(): void {
    customElements.define("quelby-outside-click-handler", OutsideClickHandler);
    for (const press of ["mousedown", "touchstart"]) {
      document.body.addEventListener(press, tellOthers, { passive: true });
    }
  }

  connectedCallback(): void {
    connected.add(this);
  }

  disconnectedCallback(): void {
    connected.delete(this);
  }
}

function tellOthers({ target }: Event): void {
  // Walks over a copy, since a listener may add or remove handlers while the event is dispatched.
  for (const handler of [...connected]) {
    if (!handler.contains(target as Node)) Shared_dispatchEvent(handler, "outside-click");
  }
}
