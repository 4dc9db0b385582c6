/*
 * The tests take photos in a report whose first step has a single photo element, and follow them
 * from the camera to the tile, the answer and the server. `openRound` signs in, starts such a
 * report and returns `photos`, which reads the answer afresh at each call. Most work is done
 * offline, after which `goOnline` lets the uploads through and `sentFiles` tells which were
 * completed. Restarts, sudden ends and the simulated phone shell come from the helpers, and have
 * to be set up before the app starts that is to feel them.
 */
import type { Page } from "@playwright/test";
import { step } from "../workspace/demo/building/flows.ts";
import type { Workspace } from "../workspace/workspace.ts";
import { Colleague, teamSeed } from "./colleague.ts";
import { allowPhone, startWithCapture } from "./phone.ts";
import { openPath, startAgain, sync } from "./running-app.ts";
import { allowSuddenEnd, endAtChange, startAfterEnd } from "./sudden-end.ts";
import { expect, savePictures, signIn, test } from "./workspace.ts";

// Granted beforehand, so that no permission prompt of the browser stands in the way of the camera.
test.use({ permissions: ["camera"] });

/**
 * The id is also the key under which the report's answers hold the photos, as in `answers.wall`.
 */
const wall = { id: "wall", type: "photo" as const, label: "The harbour wall", kind: "any" as const };

/**
 * The first workflow keeps everything but its steps, which are replaced by one with the photo
 * element. The other workflows stay as they are.
 */
const [round, ...others] = teamSeed.workflows;
const steps = [step("step", "Outside", [wall])];
const seed = { ...teamSeed, workflows: [{ ...round!, flow: { ...round!.flow!, steps } }, ...others] };

/**
 * `exact` matters: without it "Photo" would also match "Take a Photo", and a click on two matches
 * fails.
 */
const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
/**
 * A tile is there before its picture has loaded, so counting tiles and counting `pictures` answer
 * different questions.
 */
const tiles = (page: Page) => page.getByRole("button", { name: /^Open (photo|video)/ });
const pictures = (page: Page) => tiles(page).locator("img");

async function openRound(page: Page, workspace: Workspace) {
  await signIn(page, workspace, "Ann Lee");
  const ann = new Colleague(page);
  const report = await ann.startRound();
  await openPath(page, `/flow/execute/${report}`);
  // An element without an answer gives an empty list, so callers can compare lengths from the
  // start.
  const photos = async () =>
    (((await ann.report(report)).answers.wall ?? []) as { photo: string }[]).map(({ photo }) => photo);
  return { ann, report, photos };
}

/** What could not be sent while offline is tried again after a minute. */
async function goOnline(page: Page, workspace: Workspace) {
  workspace.isOff = false;
  await sync(page);
  // Two minutes ahead, which is past the wait of one minute. `setFixedTime` changes what the
  // page's `Date` reports, while its timers keep running.
  await page.clock.setFixedTime(Date.now() + 120_000);
}

/**
 * Counts a file when the completion of its upload is requested, not when its first part is sent.
 */
const sentFiles = (workspace: Workspace) =>
  workspace.requestsOf("completeMultipartUpload").map(({ body }) => body.fileId);

test("a photo that is taken offline shows at once and after a restart, and reaches a colleague", async ({
  page,
  openDevice,
  openWorkspace,
}) => {
  const workspace = openWorkspace(seed);
  const { ann, report, photos } = await openRound(page, workspace);
  // The invitation is synced before the server goes off, as the colleague's device needs the
  // report later.
  await ann.invite(report, 2);
  await sync(page);
  workspace.isOff = true;
  await button(page, "Photo").click();
  await button(page, "Take a Photo").click();

  // The natural size is 0 until the image has been decoded, so this proves a drawn picture and not
  // just an element with an address.
  const size = () =>
    pictures(page).evaluate((image: HTMLImageElement) => [image.naturalWidth, image.naturalHeight]);
  await expect.poll(size).toEqual([720, 405]);
  await startAgain(page);
  await openPath(page, `/flow/execute/${report}`);
  await expect.poll(size).toEqual([720, 405]);
  await savePictures(page, "photo");
  // The bytes are taken from the page while still offline, and compared below with what the server
  // has stored.
  const shown = await pictures(page).evaluate(async (image: HTMLImageElement) => {
    const bytes = new Uint8Array(await (await fetch(image.src)).arrayBuffer());
    return Array.from(bytes);
  });

  await goOnline(page, workspace);
  const [photo] = await photos();
  await expect.poll(() => sentFiles(workspace)).toEqual([photo]);
  expect(Array.from((await workspace.contents.read(photo!))!)).toEqual(shown);

  const ben = await openDevice();
  await signIn(ben, workspace, "Ben Okafor");
  await sync(ben);
  // Installed after the sign-in and the sync. From here on the test can move the colleague's
  // timers forward instead of waiting for them.
  await ben.clock.install();
  const asked = () => workspace.requestsOf("getFile").length;
  // Opens the report while the next request for the file gets a 503, and waits until that one
  // request has been made and the tile still says "Loading".
  const openUnanswered = async () => {
    workspace.answerNext("getFile", { status: 503 });
    const before = asked();
    await openPath(ben, `/flow/execute/${report}`);
    await expect.poll(asked).toBe(before + 1);
    await expect(tiles(ben)).toHaveText("Loading");
  };
  await openUnanswered();
  await openPath(ben, "/todo");
  await expect(tiles(ben)).toHaveCount(0);
  // Two minutes pass with no tile on the page. The count of 2 after the next opening shows that
  // nothing was asked meanwhile: one request for each opening.
  await ben.clock.fastForward(120_000);

  await openUnanswered();
  expect(asked()).toBe(2);
  // With the report open, a minute is enough for the next try. It is the third request, and the
  // first without a prepared refusal.
  await ben.clock.fastForward(60_000);
  await expect(pictures(ben)).toBeVisible();
  expect(asked()).toBe(3);
});

test("what is drawn on a photo adds up, and stays with it", async ({ page, openWorkspace }) => {
  const { report } = await openRound(page, openWorkspace(seed));
  await button(page, "Photo").click();
  await button(page, "Take a Photo").click();
  await tiles(page).click();
  const drawing = page.locator(".AppCore__flow__Preview-image-wrapper img.annotation");
  // Reads the drawing's source text and lists the stroke colours in the order in which they occur
  // there. The result is null while there is none, which the polls simply try again.
  const colours = () =>
    drawing.evaluate(async (image: HTMLImageElement) =>
      (await (await fetch(image.src)).text()).match(/#ed325a|#4dd387/g),
    );
  const draw = async (colour: string) => {
    await button(page, "Annotate").click();
    await button(page, colour).click();
    // Positions are taken from the canvas's box, so the stroke runs from a quarter to the middle
    // whatever the screen's size.
    const { x, y, width, height } = (await page.locator("canvas").boundingBox())!;
    await page.mouse.move(x + width / 4, y + height / 4);
    await page.mouse.down();
    await page.mouse.move(x + width / 2, y + height / 2, { steps: 5 });
    await page.mouse.up();
    await button(page, "Save").click();
  };
  await draw("Red");
  await expect.poll(colours).toEqual(["#ed325a"]);
  await draw("Green");
  // The second drawing must contain the first stroke too. Green alone would mean that saving had
  // replaced the earlier drawing.
  await expect.poll(colours).toEqual(["#ed325a", "#4dd387"]);

  await startAgain(page);
  await openPath(page, `/flow/execute/${report}`);
  await tiles(page).click();
  await expect.poll(colours).toEqual(["#ed325a", "#4dd387"]);
  await savePictures(page, "photo-with-drawing");
});

for (const device of ["browser", "phone"]) {
  test(`the app ends at any change while a ${device} takes a photo: what was seen is safe, and no answer lacks its photo`, async ({
    page,
    openWorkspace,
  }) => {
    // Each round of the loop below starts the app again, and their number depends on how many
    // changes a photo takes.
    test.setTimeout(240_000);
    const workspace = openWorkspace(seed);
    await allowSuddenEnd(page);
    const { report, photos } = await openRound(page, workspace);
    if (device === "phone") {
      // The shell is put in place by an init script, which takes effect at the next start, hence
      // the restart.
      await allowPhone(page);
      await startAgain(page);
      await openPath(page, `/flow/execute/${report}`);
    }
    workspace.isOff = true;
    const camera = page.getByRole("dialog", { name: "Camera" });
    const hasEnded = () => page.evaluate(() => sessionStorage.getItem("has ended") === "yes");
    let kept: string[] = [];
    let isSeen = false;
    // Round 1 ends the app at the first change, round 2 at the second, and so on, until a round in
    // which the photo shows. Photos of earlier rounds stay in the report.
    for (let change = 1; !isSeen; change++) {
      if (device === "browser") await button(page, "Photo").click();
      const shutter = button(page, device === "browser" ? "Take a Photo" : "Photo");
      await expect(shutter).toBeVisible();
      await endAtChange(page, change);
      await shutter.click();
      const before = kept.length;
      // Ends the wait in either of two ways: the camera is closed and there is one more picture
      // than before, or the app has ended. It also sets `isSeen`, which the checks and the loop's
      // condition use.
      const look = async () => {
        isSeen = (await camera.count()) === 0 && (await pictures(page).count()) > before;
        return isSeen || hasEnded();
      };
      await expect.poll(look).toBe(true);

      await startAfterEnd(page);
      await openPath(page, `/flow/execute/${report}`);
      await expect(button(page, "Photo")).toBeVisible();
      kept = await photos();
      // With 2 photos kept before, a photo that was seen demands at least 3. One that was not seen
      // may be kept or lost, but the 2 must still be there.
      expect(kept.length).toBeGreaterThanOrEqual(before + (isSeen ? 1 : 0));
      // As many pictures as answers: an answer whose photo had been lost would leave the count
      // short.
      await expect(pictures(page)).toHaveCount(kept.length);
    }

    await goOnline(page, workspace);
    // Uploads that belong to no answer are left out, but a file sent twice stays in the list twice
    // and fails the comparison.
    const sent = () =>
      sentFiles(workspace)
        .filter((fileId) => kept.includes(fileId))
        .sort();
    await expect.poll(sent).toEqual([...kept].sort());
    await startAgain(page);
    await sync(page);
    // Another start and sync must not upload the same files again.
    expect(sent()).toHaveLength(kept.length);
  });
}

test("what the camera took while the system ended the app is in its element, once", async ({
  page,
  openWorkspace,
}) => {
  const { ann, report } = await openRound(page, openWorkspace(seed));
  const kinds = async () =>
    (((await ann.report(report)).answers.wall ?? []) as { type: string }[]).map(({ type }) => type);
  // The camera never answers in this mode, so a result can arrive only through the `resume` event
  // of the next start.
  await allowPhone(page, { isCameraLeftOpen: true });
  await startAgain(page);
  await openPath(page, `/flow/execute/${report}`);
  // The stored path is removed first, so that the poll cannot be satisfied by that of an earlier
  // capture. The app must have noted the element before it is ended.
  const leaveFor = async (kind: string) => {
    await page.evaluate(() => localStorage.removeItem("path"));
    await button(page, kind).click();
    await expect
      .poll(() => page.evaluate(() => localStorage.getItem("path")))
      .toContain("elementToRecover=wall");
  };

  await leaveFor("Photo");
  await startWithCapture(page, "/photo.png");
  await expect(pictures(page)).toBeVisible();
  await expect.poll(kinds).toEqual(["PhotoFile"]);

  await leaveFor("Video");
  // A video comes as a list of entries with a `fullPath`, whereas the photo above came as a plain
  // address.
  await startWithCapture(page, [{ fullPath: "/clip.mp4" }]);
  await expect(tiles(page)).toHaveCount(2);
  await expect.poll(kinds).toEqual(["PhotoFile", "VideoFile"]); // a tile shows while its answer is being written
  // This start has no pending result. The count must stay at 2, neither losing a capture nor
  // adding one again.
  await startAgain(page);
  await expect(tiles(page)).toHaveCount(2);
});

test("the second of two taps on a photo's cross does not finish the report", async ({
  page,
  openWorkspace,
}) => {
  await openRound(page, openWorkspace(seed));
  await button(page, "Photo").click();
  await button(page, "Take a Photo").click();
  await tiles(page).click();
  await page.evaluate(() => {
    // Listening on the window in the capture phase sees the tap before the page's elements do, and
    // `once` keeps the first tap from being overwritten.
    const listen = { capture: true, once: true };
    addEventListener("pointerdown", (tap) => Object.assign(globalThis, { tap }), listen);
  });
  await button(page, "Close").click();
  const beneath = () =>
    page.evaluate(() => {
      // Asks what now lies at the point of the first tap. Once the preview has closed, that is the
      // "Done" button, which a second tap would hit.
      const { clientX, clientY } = (globalThis as any).tap;
      return document.elementFromPoint(clientX, clientY)!.textContent;
    });
  await expect.poll(beneath).toBe("Done");
  // A slow phone may hear of the second finger only now.
  await page.evaluate(() => {
    const { clientX, clientY, timeStamp } = (globalThis as any).tap;
    const press = new PointerEvent("pointerdown", { clientX, clientY });
    // An event's `timeStamp` cannot be set through its constructor, so an own property covers it.
    // The press then claims to come 200 ms after the first tap, however late it is dispatched.
    Object.defineProperty(press, "timeStamp", { value: timeStamp + 200 });
    dispatchEvent(press);
  });
  expect(await beneath()).not.toBe("Done");
});
