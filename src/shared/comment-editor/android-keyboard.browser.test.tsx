/*
 * Mocks an Android user agent, loads the editor, taps the chip of the one mention and then feeds
 * composition steps through the browser's DevTools protocol.
 */
import { expect, test, vi } from "vitest";
import { cdp, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CommentContent } from "./comment-content.ts";
import "../../../test/styled-page.ts";

test("a word that Android's keyboard puts together behind a tapped mention is written whole", async () => {
  // The editor asks once, as it is loaded.
  vi.spyOn(navigator, "userAgent", "get").mockReturnValue("Mozilla/5.0 (Linux; Android 14) Chrome/126.0.0.0");
  // A static import would be evaluated before the mock above is in place.
  const { Shared_CommentEditor } = await import("./comment-editor.tsx");
  const john = { userId: 5, name: "John", profileCircleColor: "blue" as const, isDeleted: false };
  const content: CommentContent = [
    { children: [{ text: "" }, { type: "mention", userId: 5, children: [{ text: "" }] }, { text: " now" }] },
  ];
  const screen = await render(<Shared_CommentEditor content={content} users={[john]} language="en-GB" />);
  await userEvent.click(screen.getByText("@John"));
  for (const text of ["p", "pl", "please"]) {
    // Each step replaces the composition before it, so the three texts leave one "please", with
    // the caret at its end.
    const caret = { selectionStart: text.length, selectionEnd: text.length };
    await cdp().send("Input.imeSetComposition", { text, ...caret });
  }
  await expect.element(screen.getByRole("textbox")).toHaveTextContent("@John please now");
});
