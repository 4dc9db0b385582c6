/** What each key scrolls by, as browsers do it: pixels, and parts of the height that is in sight. */
const lines: Record<string, number> = { ArrowUp: -40, ArrowDown: 40, ArrowLeft: 0, ArrowRight: 0 };
const pages: Record<string, number> = { " ": 0.875, PageDown: 0.875, PageUp: -0.875, Home: -9999, End: 9999 };

const textTypes = ["text", "search", "email", "tel", "url", "password"];

/** A smooth movement takes no longer, however far it leads. */
const longestWay = 2000;
/** Where the last key leads, until something else may have moved the page. */
let way: { box: HTMLElement; top: number; end: number } | undefined;

/**
 * Whoever scrolls on with the mouse leaves the focus at the last answer, and the keys that scroll would change that
 * unseen. A control that was scrolled out of sight leaves them to the page. Up and down never change a number.
 */
export function UI_leaveKeysToPage(): void {
  addEventListener("keydown", onKeyDown, { capture: true });
  const options = { capture: true, passive: true };
  for (const sign of ["wheel", "pointerdown"]) addEventListener(sign, forgetWay, options);
  addEventListener("scroll", forgetEndedWay, options);
}

/** From then on the page may move by itself, as when a picture comes. */
function forgetEndedWay(): void {
  if (way && Math.abs(way.box.scrollTop - way.top) < 1) forgetWay();
}

function forgetWay(): void {
  way = undefined;
}

function onKeyDown(event: KeyboardEvent): void {
  const { key, shiftKey, altKey, ctrlKey, metaKey, repeat } = event;
  if (!(key in lines || key in pages)) return;
  if (altKey || ctrlKey || metaKey) {
    forgetWay();
    return;
  }
  const path = event.composedPath().filter((part) => part instanceof HTMLElement);
  const [control] = path;
  if (!control || isForText(key, control) || isOpenList(control)) return;
  const box = boxBeyond(path);
  if (box) {
    event.stopPropagation();
    event.preventDefault();
    addEventListener("keyup", preventDefault, { capture: true, once: true }); // some browsers click only then
    const by = lines[key] ?? pages[key]! * box.clientHeight * (shiftKey && key === " " ? -1 : 1);
    scrollOn(box, by, repeat ? "instant" : "smooth");
    return;
  }
  forgetWay();
  if (isNumber(control) && key in lines) event.preventDefault();
}

/** Whoever presses quickly goes on from where the last key leads, and not from where the page is just then. */
function scrollOn(box: HTMLElement, by: number, behavior: ScrollBehavior): void {
  const now = performance.now();
  const from = way?.box === box && now < way.end ? way.top : box.scrollTop;
  const top = Math.min(Math.max(0, from + by), box.scrollHeight - box.clientHeight);
  way = { box, top, end: now + longestWay };
  box.scrollTo({ top, behavior });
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
