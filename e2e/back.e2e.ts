/*
 * Drives the app in a phone-sized window and checks that a step back in the browser's history
 * closes whatever lies on top, while the page beneath and its input stay as they were. Each test
 * signs in through enter, opens pages by path, brings up an overlay with tap and hands its locator
 * to backCloses. Where unconfirmed input makes Back raise a question first, backAsks does the
 * first step and leaves the second to backCloses. The steps within a test depend on their order,
 * since typed text and photos are carried from one to the next.
 */
import type { Locator, Page } from "@playwright/test";
import { coffee } from "../workspace/demo/coffee/coffee.ts";
import { marina } from "../workspace/demo/marina/marina.ts";
import { leakPost } from "../workspace/demo/marina/posts.ts";
import { crackedFender } from "../workspace/demo/marina/reports/faults.ts";
import { openPath, waitForStart } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

// The camera is permitted beforehand, so no browser prompt interrupts a test. An action that
// cannot be done within 20 seconds fails.
test.use({ viewport: { width: 375, height: 740 }, permissions: ["camera"], actionTimeout: 20_000 });

/**
 * A string must match the whole name, so "Photo" does not find a button named "Open photo". A
 * regular expression ignores exact and may match a beginning. Of several matches the first is
 * taken, where a click would otherwise fail.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name, exact: true }).first();
const tap = (page: Page, name: string | RegExp) => button(page, name).click();
/**
 * Without a name this matches whatever dialog is open, so the checks made on it fail if two are
 * open at once.
 */
const dialog = (page: Page, name?: string) => page.getByRole("dialog", { name });

/** The device's Back closes this, and nothing else. */
async function backCloses(open: Locator): Promise<void> {
  const page = open.page();
  // Without this wait, an overlay that had not opened yet would count as hidden below, and Back
  // would act on the page itself.
  await expect(open).toBeVisible();
  const address = page.url();
  // The call returns before the step back has happened, so the next line waits for its effect
  // before the address is compared.
  await page.evaluate(() => history.back());
  await expect(open).toBeHidden();
  expect(page.url()).toBe(address);
}

/** What was done on the page counts only once it is confirmed: Back asks before that is lost. */
async function backAsks(page: Page): Promise<void> {
  // The first Back must raise the question. The second, within backCloses, dismisses it without
  // leaving the page.
  await page.evaluate(() => history.back());
  await backCloses(dialog(page));
}

async function enter(page: Page, seed: Parameters<typeof signIn>[1], name: string): Promise<void> {
  await signIn(page, seed, name);
  await waitForStart(page);
  await openPath(page, "/settings"); // from a first page, Back leaves the app
}

test("Back in a report closes what lies over it, and nothing typed, taken or drawn is gone", async ({
  page,
  openWorkspace,
}) => {
  await enter(page, openWorkspace(marina()), "Carla Mendes");
  await openPath(page, "/todo");
  await tap(page, "Start a workflow");
  await backCloses(dialog(page));
  // Back has closed the menu, so it is opened anew to go on.
  await tap(page, "Start a workflow");
  await tap(page, /^Report a fault/);
  const title = page.getByRole("textbox", { name: "In a few words" });
  await title.fill("Torn fender");

  await tap(page, "Search here or select an option");
  // The search box stands for the whole list of options: it is there only while the list is open.
  await backCloses(page.getByRole("textbox", { name: "Search" }));
  await tap(page, "Photo");
  await backCloses(dialog(page, "Camera"));
  await tap(page, "Photo");
  await tap(page, "Take a Photo");

  await tap(page, /^Open photo/);
  await tap(page, "Annotate");
  const canvas = page.locator("canvas");
  // Leaves a mark on the canvas, so that there is a drawing to lose.
  await canvas.click();
  // Not backCloses(canvas), because this Back must leave the canvas open and bring up the question
  // over it.
  await page.evaluate(() => history.back());
  await backCloses(dialog(page, "Discard the drawing?"));
  await expect(canvas).toBeVisible();
  await tap(page, "Save");
  await expect(page.locator(".AppCore__flow__Preview-image-wrapper img.annotation")).toBeVisible();
  await tap(page, "Annotate");
  // Nothing has been drawn since this second opening, so Back closes the canvas without asking.
  await backCloses(canvas);
  await tap(page, "Delete");
  await backCloses(dialog(page, "Delete image?"));
  // Refusing the deletion leaves the photo's own dialog open, and it takes one more Back to close
  // that.
  await backCloses(dialog(page, "Photo"));

  await expect(title).toHaveValue("Torn fender");
  await expect(button(page, /^Open photo/)).toBeVisible();
});

test("Back on the pages of posts and actions closes sheets and lists, and what was typed stays", async ({
  page,
  openWorkspace,
}) => {
  await enter(page, openWorkspace(marina()), "Dan Price"); // who wrote the post
  await openPath(page, `/post/${leakPost}`);
  const comment = page.getByRole("textbox", { name: "Write a comment..." });
  await comment.click();
  // Typed key by key into the focused box, so that the unfinished mention brings up its list of
  // people.
  await page.keyboard.type("Thanks @Ben");
  await backCloses(page.getByRole("option", { name: "Ben Okafor" }));
  await expect(comment).toContainText("Thanks @Ben");
  await tap(page, "Options");
  // A sheet that turns inert no longer matches, so it counts as closed even if its element stays
  // in the document.
  await backCloses(page.locator(".UI_ActionModal_buttons:not([inert])"));
  await expect(comment).toContainText("Thanks @Ben");

  await openPath(page, "/report/1/action/new");
  const description = page.getByLabel("Add description");
  await description.fill("Oil the gate");
  await page.getByRole("combobox").first().fill("Dock");
  await backCloses(page.getByRole("option", { name: "Dock" }));
  // The list is closed by now, so this Back concerns the page and its unsaved description.
  await backAsks(page);
  await expect(description).toHaveValue("Oil the gate");

  await openPath(page, "/post/text/new?procedure=1");
  const post = page.getByRole("textbox");
  await post.fill("The gate is stuck");
  await backAsks(page);
  await expect(post).toHaveValue("The gate is stuck");

  await openPath(page, `/post/${crackedFender.post}`);
  await page.getByRole("combobox").click();
  await backCloses(page.getByRole("option").first());
});

test("Back on the pages of locations and the planner closes menus, dialogs and questions", async ({
  page,
  openWorkspace,
}) => {
  // Takes the slug out, and passes on the rest of the demo as the seed.
  const { slug: _, ...seed } = coffee();
  await enter(page, openWorkspace(seed), "Grace Turner");
  await openPath(page, "/planner");
  await tap(page, "Main menu");
  await backCloses(dialog(page, "Main menu"));

  await openPath(page, "/location/2/timeline");
  await tap(page, "Page menu");
  await backCloses(dialog(page, "Page menu"));

  await openPath(page, "/planner/viewLocationSchedule/4");
  await tap(page, "Add new visit");
  await page.getByLabel("Workflow").selectOption({ label: "Yearly service" });
  await tap(page, "Submit");
  const bins = page.getByRole("button", { name: "Delete" });
  // Counting does not wait, so the visits must have appeared before their number is read.
  await expect(bins).not.toHaveCount(0);
  const planned = await bins.count();
  await bins.first().click();
  await backCloses(dialog(page));
  // The same number of bins as before shows that dismissing the question deleted nothing.
  await expect(bins).toHaveCount(planned);
});

test("Back from the camera of a visit leads to the photos taken so far", async ({ page, openWorkspace }) => {
  await enter(page, openWorkspace(marina()), "Ben Okafor");
  await openPath(page, "/todo");
  await tap(page, "Start a workflow");
  await tap(page, /^Storm round/);
  await page.getByRole("switch", { name: "Hoist the storm flag" }).click();
  await tap(page, "Is it safe on the pontoons? Start Process");
  await tap(page, "No");
  await page.getByRole("textbox").fill("Cleo");
  await tap(page, "Submit Note");
  await tap(page, "Check lines and fenders Get started");
  await tap(page, /^Pontoon A/);
  await tap(page, "Take Picture");
  await tap(page, "Take photo");
  const photo = page.getByRole("img", { name: "Image" });
  await expect(photo).toBeVisible();
  // Opens the camera a second time, with one photo already taken.
  await tap(page, "Take Picture");
  // The shutter button stands for the camera. The first Back closes only that, and the next one
  // asks about the photo.
  await backCloses(button(page, "Take photo"));
  await backAsks(page);
  await expect(photo).toBeVisible();
});
