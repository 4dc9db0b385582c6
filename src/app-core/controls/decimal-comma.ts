import type { InputEvent } from "react";
import { Util_plainNumber } from "../../base/util/texts.ts";
import { User_locale } from "../../session/user.ts";

/** Number fields write numbers as the browser's own language does, whatever the language of the app. */
const browserTakesComma = (0.5).toLocaleString().includes(",");

/**
 * The `onBeforeInput` of a number field. Many keypads offer a comma, and a browser in English drops it without a
 * word: "1,5" would become 15. What is pasted and could be two numbers is not taken.
 */
export function takeDecimalComma(event: InputEvent<HTMLInputElement>): void {
  if (!/,|\..*\./.test(event.data)) return;
  const withoutUnit = event.data.replace(/^[^\d,.-]+|[^\d,.]+$/g, "");
  const number = Util_plainNumber(withoutUnit, User_locale());
  const text = browserTakesComma ? number?.replace(".", ",") : number;
  if (text === event.data) return;
  event.preventDefault();
  // The one way to insert a text that keeps the cursor's place and can be undone.
  if (text) document.execCommand("insertText", false, text);
}
