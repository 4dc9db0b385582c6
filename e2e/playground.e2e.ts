/*
 * The test opens the playground's list, reads the widget names from its links and visits the page
 * of each, where an alert counts as a failure. A picture is saved of the list and of each page.
 */
import { drawing } from "../workspace/demo/building/files.ts";
import { marinaPictures } from "../workspace/demo/marina/pictures.ts";
import { openPath } from "./running-app.ts";
import { expect, savePictures, signIn, test } from "./workspace.ts";

test("the playground shows every widget, and none of them fails", async ({ page, openWorkspace }) => {
  const files = [drawing("saltmarsh-marina", marinaPictures.marina)];
  await signIn(page, openWorkspace({ people: [{ id: 1, name: "Ann Lee" }], files }), "Ann Lee");
  await openPath(page, "/playground");
  const links = page.getByRole("link");
  await expect(links).toHaveCount(28);
  await savePictures(page, "playground");
  // The names are read before the first page opens, because the links are gone after that. One
  // more key is added by hand.
  for (const key of [...(await links.allTextContents()), "profile-circle"]) {
    await openPath(page, `/playground/${key}`);
    // No links left means that the list has made way for the widget.
    await expect(links).toHaveCount(0);
    await page.waitForFunction(() => [...document.images].every((image) => image.complete));
    await expect(page.getByRole("alert")).toHaveCount(0);
    await savePictures(page, `playground-${key}`);
  }
});
