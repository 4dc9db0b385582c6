/**
 * Runs when the press that is going on has become a click, else at once. For what moves the page: a click is
 * lost when its target moves away under the pointer.
 */
export function afterPress(run: () => void): void {
  const isPressed = document.querySelector(":active") !== null;
  if (isPressed) addEventListener("mouseup", () => setTimeout(run), { once: true, capture: true });
  else run();
}
