/*
 * Ends the app while the camera is open and checks that the photo still lands where it was asked
 * for. A test signs in, gives the page its phone with allowPhone and starts the app again, then
 * taps through to a step that takes a photo. openCamera waits for the way back to be stored, and
 * must come before startBeforeCapture or startWithCapture, which start the app once more with the
 * picture. Two tests see the screen before the photo is in, and the last one starts with the photo
 * at hand.
 */
import type { Page } from "@playwright/test";
import { marina } from "../workspace/demo/marina/marina.ts";
import { replaceFender } from "../workspace/demo/marina/work-ids.ts";
import type { Workspace } from "../workspace/workspace.ts";
import { allowPhone, leaveCameraOpen, startBeforeCapture, startWithCapture } from "./phone.ts";
import { openPath, startAgain } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

// Android ends the app while its camera is open, and hands the photo to the next start.

test.use({ viewport: { width: 375, height: 700 }, actionTimeout: 20_000 });

/**
 * Names must match exactly: "Hand over" is also the beginning of "Hand over Get started", and a
 * click on a locator that finds two buttons fails.
 */
const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
const tap = (page: Page, name: string) => button(page, name).click();

/** Taps what opens the camera, and waits until the phone knows where to come back to. */
async function openCamera(page: Page, name: string) {
  // A path left by an earlier step could already contain elementToRecover and end the wait below
  // too early.
  await page.evaluate(() => localStorage.removeItem("path"));
  await tap(page, name);
  await expect.poll(() => page.evaluate(() => localStorage.getItem("path"))).toContain("elementToRecover=");
}

const photo = { id: "storm-photo", type: "photo" as const, label: "The pontoons", kind: "photo" as const };

/** The storm round, whose last step also asks for a photo. */
function stormSeed() {
  const seed = marina();
  const handOver = seed.actionTypes!.find(({ type }) => type === "flow") as any;
  // The flow is copied before the photo goes in, so the push stays within this seed even if
  // marina() hands out a shared object.
  handOver.flow = structuredClone(handOver.flow);
  handOver.flow.steps[0].elements.push(photo);
  return seed;
}

/** The first tap chooses the step. */
async function openStep(page: Page, name: string) {
  await tap(page, name);
  await tap(page, `${name} Get started`);
}

async function startVisit(page: Page, workspace: Workspace) {
  await signIn(page, workspace, "Ben Okafor");
  await allowPhone(page);
  await startAgain(page);
  await tap(page, "Start a workflow");
  // Not an exact match, unlike tap: the button may carry more text than the name of the workflow.
  await page.getByRole("button", { name: "Storm round" }).click();
}

test("the photo of an action that is being completed is in its place, though it comes late", async ({
  page,
  openWorkspace,
}) => {
  await signIn(page, openWorkspace(marina()), "Carla Mendes");
  await allowPhone(page, { isCameraLeftOpen: true });
  await startAgain(page);
  await openPath(page, `/action/${replaceFender}`);
  await tap(page, "Complete Task");
  await openCamera(page, "Photo");
  // The callback sees the Photo button first, so the screen is back while its photo is still to
  // come. "Open photo 1" then shows that the photo was put in afterwards.
  await startBeforeCapture(page, () => expect(button(page, "Photo")).toBeVisible(), "/photo.png");
  await expect(button(page, "Open photo 1")).toBeVisible();
});

test("so is the photo of a visit's step", async ({ page, openWorkspace }) => {
  await startVisit(page, openWorkspace(stormSeed()));
  await leaveCameraOpen(page);
  await openStep(page, "Hand over");
  await openCamera(page, "Photo");
  await startBeforeCapture(page, () => expect(button(page, "Photo")).toBeVisible(), "/photo.png");
  await expect(button(page, "Open photo 1")).toBeVisible();
});

test("photos for a unit that nobody has confirmed are there again, with the last one", async ({
  page,
  openWorkspace,
}) => {
  await startVisit(page, openWorkspace(stormSeed()));
  const photos = page.getByRole("img", { name: "Image" });
  await openStep(page, "Check lines and fenders");
  await tap(page, "Pontoon A");
  await tap(page, "Take Picture");
  await expect(photos).toHaveCount(1);
  // The camera is left open only now, after the first picture has come back in the usual way. Set
  // earlier, it would leave the count above at 0.
  await leaveCameraOpen(page);
  await openCamera(page, "Take Picture");
  await startWithCapture(page, "/photo.png");
  // One picture from before the end of the app, which nobody had confirmed, and one that came with
  // the start.
  await expect(photos).toHaveCount(2);
  await tap(page, "Confirm");
  await expect(page.getByText("Finished (1)")).toBeVisible();
});
