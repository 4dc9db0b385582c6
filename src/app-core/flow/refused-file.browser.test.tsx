/*
 * Draws the refusal of a file in a real browser, once for each kind of reason, and checks its
 * wording, its bold part and its clear button.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { UploadInvalidReason } from "../../storage/rows/upload.ts";
import { Flow_RefusedFile } from "./refused-file.tsx";

// With no valid extensions the sentence ends in a space, followed by an empty bold element.
test.each<[UploadInvalidReason, string, string]>([
  [{ type: "FileTooBig", limit: 1_000_000_000 }, "The file exceeds our 1.0 GB limit.", "1.0 GB limit."],
  [
    { type: "InvalidExtension", validExtensions: [".pdf", ".doc", ".csv"] },
    "We don't support this file type. Select one of the following formats .pdf, .doc and .csv",
    ".pdf, .doc and .csv",
  ],
  [
    { type: "InvalidExtension", validExtensions: [] },
    "We don't support this file type. Select one of the following formats ",
    "",
  ],
])("$type", async (reason, text, bold) => {
  const onClear = vi.fn();
  const { container } = await render(
    <Flow_RefusedFile language="en-GB" fileName="b.jpg" reason={reason} onClear={onClear} />,
  );
  // The comparison is exact, so the clear button may add no text of its own: its name comes from
  // its label.
  expect(container.textContent).toBe(`b.jpg${text}`);
  expect(container.querySelector("b")!.textContent).toBe(bold);
  await page.getByRole("button", { name: "Clear b.jpg" }).click();
  expect(onClear).toHaveBeenCalledTimes(1);
});
