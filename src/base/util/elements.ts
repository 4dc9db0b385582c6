import { Util_errorMessage } from "./errors.ts";

const allTheWayUp = { bubbles: true, composed: true };

export function Shared_dispatchEvent(element: EventTarget, name: string, detail?: unknown): void {
  element.dispatchEvent(new CustomEvent(name, { ...allTheWayUp, detail }));
}

export function Shared_dispatchErrorEvent(element: EventTarget, name: string, error: unknown): void {
  const message = String(Util_errorMessage(error));
  element.dispatchEvent(new ErrorEvent(name, { ...allTheWayUp, error, message }));
}

/**
 * Marks the element until its style sheet is there, so that nobody sees it bare.
 * Call it right after the link was inserted: the link tells only once.
 */
export async function Shared_waitForStylesheet(element: Element, selector: string): Promise<void> {
  const notLoaded = "Shared__css-has-not-loaded";
  element.classList.add(notLoaded);
  await linkSettled((element.shadowRoot ?? element).querySelector<HTMLLinkElement>(selector));
  element.classList.remove(notLoaded);
}

/** The base path of the app's own files: on a device the page comes from a file. */
export function Shared_assetBase(address: { protocol: string } = location): string {
  return address.protocol === "file:" ? "" : "/";
}

/** An element without its sheet is still better than one that never shows. */
function linkSettled(link: HTMLLinkElement | null): Promise<void> {
  return new Promise((resolve) => {
    if (!link || link.sheet) return resolve();
    for (const outcome of ["load", "error"]) {
      link.addEventListener(outcome, () => resolve(), { once: true });
    }
  });
}
