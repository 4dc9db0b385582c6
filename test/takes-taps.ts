import type { Locator } from "vitest/browser";

/** Whether a tap on the middle of the target reaches it, and not something that lies over it. */
export function takesTaps(target: Locator): boolean {
  const element = target.element();
  const { x, y, width, height } = element.getBoundingClientRect();
  return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
}
