/** What each key scrolls by, as browsers do it: pixels, and parts of the height that is in sight. */
const lines: Record<string, number> = { ArrowUp: -40, ArrowDown: 40, ArrowLeft: 0, ArrowRight: 0 };
const pages: Record<string, number> = { " ": 0.875, PageDown: 0.875, PageUp: -0.875, Home: -9999, End: 9999 };

const textTypes = ["text", "search", "email", "tel", "url", "password"];

/**
 * Whoever scrolls on with the mouse leaves the focus at the last answer, and the keys that scroll would change that
 * unseen. A control that was scrolled out of sight leaves them to the page. Up and down never change a number.
 */
export function UI_leaveKeysToPage(): void {
  addEventListener("keydown", onKeyDown, { capture: true });
}

function onKeyDown(event: KeyboardEvent): void {
  const { key, shiftKey, altKey, ctrlKey, metaKey, repeat } = event;
  if (!(key in lines || key in pages) || altKey || ctrlKey || metaKey) return;
  const path = event.composedPath().filter((part) => part instanceof HTMLElement);
  const [control] = path;
  if (!control || isForText(key, control) || isOpenList(control)) return;
  const box = boxBeyond(path);
  if (box) {
    event.stopPropagation();
    event.preventDefault();
    addEventListener("keyup", preventDefault, { capture: true, once: true }); // some browsers click only then
    const top = lines[key] ?? pages[key]! * box.clientHeight * (shiftKey && key === " " ? -1 : 1);
    box.scrollBy({ top, behavior: repeat ? "instant" : "smooth" });
  } else if (isNumber(control) && key in lines) event.preventDefault();
}

const preventDefault = (event: Event) => event.preventDefault();

const isNumber = (control: HTMLElement) => control.matches("input[type=number]");

/** The browser brings a text back into sight when somebody types. */
function isForText(key: string, control: HTMLElement): boolean {
  if (isNumber(control)) return ["ArrowLeft", "ArrowRight", "Home", "End"].includes(key);
  if (control instanceof HTMLInputElement) return textTypes.includes(control.type);
  return control.isContentEditable || control.localName === "textarea";
}

/** Its options may still be in sight. */
const isOpenList = (control: HTMLElement) => control.matches("[role=combobox][aria-expanded=true]");

/** What scrolls, and has moved the control out of sight. What lies over the page does not move with it. */
function boxBeyond([control, ...around]: HTMLElement[]): HTMLElement | undefined {
  const { top, bottom } = control!.getBoundingClientRect();
  let { position } = getComputedStyle(control!);
  for (const element of around) {
    if (position === "fixed") return undefined;
    const style = getComputedStyle(element);
    if (position === "absolute" && style.position === "static") continue;
    position = style.position;
    if (!/auto|scroll/.test(style.overflowY)) continue;
    const sight = element.getBoundingClientRect();
    if (bottom <= sight.top || top >= sight.bottom) return element;
  }
  return undefined;
}
