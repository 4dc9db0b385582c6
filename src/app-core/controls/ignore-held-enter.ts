import type { KeyboardEvent } from "react";

/** A button that has just come under the focus: Enter that is still held from before must not answer it for the person. */
export function ignoreHeldEnter(event: KeyboardEvent): void {
  const isOnButton = event.target instanceof HTMLButtonElement;
  if (event.key === "Enter" && event.repeat && isOnButton) event.preventDefault();
}
