import { notBuilt } from "../shell/not-built.ts";
import { OutsideClickHandler } from "./quelby-outside-click-handler.ts";

const elements: { register(): void }[] = [
  { register: notBuilt("quelby-answer-timeline") },
  OutsideClickHandler,
];

/** Defines every tag, once a page. */
export function Shared_registerElements(): void {
  if (customElements.get("quelby-outside-click-handler")) return;
  for (const element of elements) element.register();
}

// The app's own load handler is attached later, so the tags are there when it draws the first screen.
window.addEventListener("load", Shared_registerElements);
