import { Flow_elementDomId } from "../../../app-core/flow/element-names.ts";
import type { Target } from "./store.ts";

/** The one part of the page that scrolls. */
function scrollBox(): Element | null {
  return document.querySelector(".AppCore__page__Page__body");
}

export function getScrollPosition(): number {
  return scrollBox()?.scrollTop ?? 0;
}

/** Brings something into view; what is not there moves nothing. */
export function show(target: Target): void {
  if ("scrollTop" in target) {
    scrollBox()?.scrollTo(0, target.scrollTop);
    return;
  }
  const frame = document.getElementById(Flow_elementDomId(target.elementId));
  frame?.scrollIntoView({ behavior: target.smooth ? "smooth" : "auto" });
  if (target.takeFocus) takeFocus(frame);
}

/** Whoever leaves a nested section finds its row again; a section that is entered begins at its top. */
export function showSection(previousId: string | undefined): void {
  const row = previousId ? document.getElementById(Flow_elementDomId(previousId)) : null;
  if (row) row.scrollIntoView();
  else scrollBox()?.scrollTo(0, 0);
  takeFocus(row ?? document.querySelector<HTMLElement>(".AppCore__flow__ExecutionPage [role=heading]"));
}

/** Keys go on from here, and a screen reader reads the element's label with what is wrong about its answer. */
function takeFocus(element: HTMLElement | null): void {
  if (!element) return;
  element.tabIndex = -1;
  element.focus({ preventScroll: true });
}

/** Takes the focus from the field in which somebody types: fields write their text then. */
export function letFieldWrite(): void {
  const field = document.activeElement;
  if (field instanceof HTMLElement && scrollBox()?.contains(field)) field.blur();
}
