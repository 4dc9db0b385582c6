import type { InputEvent } from "react";

/** Number fields write numbers as the browser's own language does, whatever the language of the app. */
const browserTakesComma = (0.5).toLocaleString().includes(",");

/**
 * The `onBeforeInput` of a number field. Many keypads offer a comma, and a browser in English drops it without a
 * word: "1,5" would become 15.
 */
export function takeDecimalComma(event: InputEvent<HTMLInputElement>): void {
  if (browserTakesComma || !event.data.includes(",")) return;
  event.preventDefault();
  // The one way to insert a text that keeps the cursor's place and can be undone.
  document.execCommand("insertText", false, event.data.replaceAll(",", "."));
}
