/*
 * Composes "1,250" in a focused field through the browser's debugging protocol, as a phone's
 * keyboard would, and checks what `numberEntry` leaves there.
 */
import { expect, test } from "vitest";
import { cdp, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { DS_setData } from "../../base/store/data-store.ts";
import { numberEntry } from "./number-entry.ts";

// The comma separates thousands in British English, giving 1250, and decimals in German, giving
// 1.250.
test.each([
  ["en-GB", "1250"],
  ["de-DE", "1.250"],
])("a composed 1,250 is read once, as people write numbers in %s", async (locale, number) => {
  DS_setData("LoginDataReset", () => ({ user: { id: 1, language: locale, locale } }));
  // Keeps commas, as number fields do in a browser whose language has them.
  await render(<input {...numberEntry} />);
  await userEvent.tab();
  const text = "1,250";
  // This only opens the composition; the next call hands the text over.
  await cdp().send("Input.imeSetComposition", { text, selectionStart: 5, selectionEnd: 5 });
  await cdp().send("Input.insertText", { text });
  expect((document.activeElement as HTMLInputElement).value).toBe(number);
});
