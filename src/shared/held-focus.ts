import { addLayer, type Layer } from "./layers.ts";

/** What lies over the page, the topmost last. */
const covers: HTMLElement[] = [];

/**
 * Moves the focus into a part of an element that lies over the page, and keeps it in that element. Gives the
 * function that lets the focus go back.
 */
export function holdFocus(cover: HTMLElement, layer: Layer): () => void {
  const root = cover.getRootNode();
  const host = root instanceof ShadowRoot ? root.host : cover;
  const before = focusedElement();
  const bringBack = (event: FocusEvent) => {
    if (covers.at(-1) === cover && !event.composedPath().includes(host)) cover.focus({ preventScroll: true });
  };
  const removeLayer = addLayer(layer);
  covers.push(cover);
  document.addEventListener("focusin", bringBack);
  cover.focus({ preventScroll: true });

  return () => {
    removeLayer();
    covers.splice(covers.indexOf(cover), 1);
    document.removeEventListener("focusin", bringBack);
    const isFree = document.activeElement === document.body || host.contains(document.activeElement);
    if (isFree) before?.focus({ preventScroll: true });
  };
}

function focusedElement(): HTMLElement | null {
  let element = document.activeElement;
  while (element?.shadowRoot?.activeElement) element = element.shadowRoot.activeElement;
  return element as HTMLElement | null;
}
