/*
 * Puts the app in the background in the middle of a visit, ends it there and checks that
 * half-written texts and a photo are back after the start. endInBackground hides the page, waits
 * until the text is in the storage and only then reloads. The test is one long visit whose parts
 * build on each other: the last count includes the unit confirmed before it.
 */
import type { Page } from "@playwright/test";
import { marina } from "../workspace/demo/marina/marina.ts";
import { storedText, waitForStart } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test.use({ viewport: { width: 375, height: 700 }, actionTimeout: 20_000, permissions: ["camera"] });

const tap = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();

/** People look at another app, and the phone ends this one once that is on the device. */
async function endInBackground(page: Page, entry: string) {
  await page.evaluate(() => {
    // Set on this document alone, so the page is visible again after the reload.
    Object.defineProperty(document, "visibilityState", { value: "hidden" });
    document.dispatchEvent(new Event("visibilitychange"));
  });
  // Storing takes a moment after the event. A reload before that would test a draft that was never
  // written.
  await expect.poll(() => storedText(page)).toContain(entry);
  await page.reload();
  await waitForStart(page);
}

test("what people were writing in a visit, and their last photo, outlive the end of the app in the background", async ({
  page,
  openWorkspace,
}) => {
  test.slow(); // it starts five times
  await signIn(page, openWorkspace(marina()), "Ben Okafor");
  await tap(page, "Start a workflow");
  await page.getByRole("button", { name: "Storm round" }).click();
  const text = page.getByRole("textbox");

  await tap(page, "Is it safe on the pontoons?");
  await tap(page, "Is it safe on the pontoons? Start Process");
  await tap(page, "No");
  await text.fill("Cle");
  await endInBackground(page, '"draft":"Cle"');
  // One tap is enough after a start, because the step is still the chosen one. The first time it
  // took two.
  await tap(page, "Is it safe on the pontoons? Start Process");
  await expect(text).toHaveValue("Cle");
  await tap(page, "Submit Note");

  await tap(page, "Note for the morning");
  await tap(page, "Note for the morning Add note");
  await text.fill("Look at the li");
  await endInBackground(page, "Look at the li");
  await tap(page, "Note for the morning Add note");
  await expect(text).toHaveValue("Look at the li");
  await tap(page, "Back");
  await tap(page, "Discard");
  await tap(page, "Note for the morning Add note");
  await expect(text).toHaveValue("");
  // A discarded text must leave the storage too, not just the field, or the next start could bring
  // it back.
  await expect.poll(() => storedText(page)).not.toContain("Look at the li");
  await tap(page, "Back");

  // Begins at the second tap of the step, so it serves both after the step was chosen and after a
  // start.
  const openUnit = async (name: string) => {
    await tap(page, "Check lines and fenders Get started");
    await tap(page, name);
  };
  await tap(page, "Check lines and fenders");
  await openUnit("Pontoon A");
  await tap(page, "Add notes");
  await text.fill("The left li");
  await endInBackground(page, "The left li");
  await openUnit("Pontoon A");
  await tap(page, "Add notes");
  await expect(text).toHaveValue("The left li");
  await tap(page, "Confirm");

  // No openUnit here: the list of units is still on the screen after Confirm.
  await tap(page, "Pontoon B");
  await tap(page, "Start");
  await tap(page, "No");
  await page.getByText("Torn fender").click();
  await tap(page, "Submit");
  await tap(page, "Take photo");
  const photo = page.getByRole("img", { name: "Image" });
  await photo.waitFor();
  // A photo has no typed text to wait for, so this waits for an entry that is a list.
  await endInBackground(page, '"entry":[');
  await openUnit("Pontoon B");
  await tap(page, "Start");
  await photo.waitFor();
  await tap(page, "Submit Photos");
  // Pontoon A, confirmed with its note, and Pontoon B with its photo.
  await page.getByText("Finished (2)").waitFor();
});
