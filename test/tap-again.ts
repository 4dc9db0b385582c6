let lastPress: PointerEvent | undefined;
addEventListener("pointerdown", (event) => (lastPress = event), { capture: true });

/** A finger comes where the last one was: so many milliseconds after it, however slow this machine is. */
export function pressAgain(after = 200): void {
  const { clientX, clientY, timeStamp } = lastPress!;
  const press = new PointerEvent("pointerdown", { clientX, clientY });
  Object.defineProperty(press, "timeStamp", { value: timeStamp + after });
  dispatchEvent(press);
}

/** Gives what the click of that finger meets. */
export function clickAgain(): Element {
  const { clientX, clientY } = lastPress!;
  const met = document.elementFromPoint(clientX, clientY)!;
  met.dispatchEvent(new MouseEvent("click", { clientX, clientY, bubbles: true, composed: true }));
  return met;
}

export function tapAgain(after?: number): Element {
  pressAgain(after);
  return clickAgain();
}
