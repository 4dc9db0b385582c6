/** A press that has ended becomes a click within this time, or none. */
const clickDelay = 400;

let press: PointerEvent | null = null;
const waiting: (() => void)[] = [];

function end(): void {
  press = null;
  for (const run of waiting.splice(0)) run();
}

/** `:active` would not do: a finger sets it late, and one that begins to scroll never sends a "mouseup". */
function followPresses(): void {
  const onWindow = <Name extends keyof WindowEventMap>(
    name: Name,
    listener: (event: WindowEventMap[Name]) => void,
  ) => addEventListener(name, listener, { capture: true, passive: true });
  onWindow("pointerdown", (event) => {
    press = event;
  });
  onWindow("click", () => setTimeout(end)); // after the handlers of the click
  onWindow("pointercancel", end);
  onWindow("contextmenu", () => {
    if (press?.pointerType === "mouse") end(); // the open menu hears its "pointerup"; a finger's still comes here
  });
  onWindow("pointerup", () => {
    const ended = press;
    setTimeout(() => press === ended && end(), clickDelay);
  });
}

if ("PointerEvent" in globalThis) followPresses();

/**
 * Runs when the press that is going on has become a click, else at once. For what moves the page: a click is
 * lost, or meets another target, when its own moves away under the pointer.
 */
export function afterPress(run: () => void): void {
  if (press) waiting.push(run);
  else run();
}
