/*
 * Checks in a real browser what the text form does when storing fails. One test goes through the
 * edit page and the database, the other gives the form a submit function that fails by itself.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { translate } from "../../../../test/translate.ts";
import { testPost } from "../../../domain/posts/test-post.ts";
import { openDeviceWithRound } from "../../../domain/reports/test-reports.ts";
import { Shared_registerElements } from "../../../shared/register.ts";
import { posts } from "../../../storage/main-db/main-db.ts";
import { Post_TextPostFormEdit } from "../edit-text-post-page.tsx";
import { Post_TextPostForm } from "./text-post-form.tsx";

test("an edit that cannot be stored stays in the form, which says so until it is changed", async () => {
  Shared_registerElements();
  vi.spyOn(console, "error").mockImplementation(() => {});
  globalThis.ENV = { ...ENV, locationPreferenceOverride: "single" };
  await openDeviceWithRound();
  // The page edits a stored post, so the row has to exist before it is rendered.
  await posts().put(testPost({ id: "post", status: "synced", text: "Low water" }));
  await render(<Post_TextPostFormEdit {...({ params: { postId: "post" } } as any)} />);
  const text = page.getByRole("textbox");
  await text.fill("High water");
  // Taking the row away while the form is open is what makes the save fail.
  await posts().delete("post");
  await page.getByRole("button", { name: "Save" }).click();
  await expect.element(page.getByRole("alert")).toBeVisible();
  await expect.element(text).toHaveValue("High water");
  await text.fill("High water!");
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
});

test("the button waits for the text also when the browser has translated the page", async () => {
  Shared_registerElements();
  // Rejects after 100 ms, long enough for the button to change its label for the pulse and back.
  const save = () => new Promise<void>((_, fail) => setTimeout(fail, 100));
  vi.spyOn(console, "error").mockImplementation(() => {});
  await render(
    <Post_TextPostForm target={{ type: "unit", unit: 1 } as any} initialText="Low" onSubmit={save} />,
  );
  // Comes before the tap, so that React swaps the label in a page whose text has already been
  // altered.
  translate();
  await page.getByRole("button", { name: "Save" }).click();
  await expect.element(page.getByRole("button", { name: "Save" })).toBeEnabled();
});
