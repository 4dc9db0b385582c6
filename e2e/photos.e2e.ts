import type { Page } from "@playwright/test";
import { step } from "../workspace/demo/building/flows.ts";
import type { Workspace } from "../workspace/workspace.ts";
import { Colleague, teamSeed } from "./colleague.ts";
import { openPath, startAgain, sync, waitForStart } from "./running-app.ts";
import { allowSuddenEnd, endAtChange, startAfterEnd } from "./sudden-end.ts";
import { expect, savePictures, signIn, test } from "./workspace.ts";

test.use({ permissions: ["camera"] });

const wall = { id: "wall", type: "photo" as const, label: "The harbour wall", kind: "any" as const };

const [round, ...others] = teamSeed.workflows;
const steps = [step("step", "Outside", [wall])];
const seed = { ...teamSeed, workflows: [{ ...round!, flow: { ...round!.flow!, steps } }, ...others] };

const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
const tiles = (page: Page) => page.getByRole("button", { name: /^Open (photo|video)/ });
const pictures = (page: Page) => tiles(page).locator("img");

async function openRound(page: Page, workspace: Workspace) {
  await signIn(page, workspace, "Ann Lee");
  const ann = new Colleague(page);
  const report = await ann.startRound();
  await openPath(page, `/flow/execute/${report}`);
  const photos = async () =>
    (((await ann.report(report)).answers.wall ?? []) as { photo: string }[]).map(({ photo }) => photo);
  return { ann, report, photos };
}

/** What could not be sent while offline is tried again after a minute. */
async function goOnline(page: Page, workspace: Workspace) {
  workspace.isOff = false;
  await sync(page);
  await page.clock.setFixedTime(Date.now() + 120_000);
}

const sentFiles = (workspace: Workspace) =>
  workspace.requestsOf("completeMultipartUpload").map(({ body }) => body.fileId);

test("a photo that is taken offline shows at once and after a restart, and reaches a colleague", async ({
  page,
  openDevice,
  openWorkspace,
}) => {
  const workspace = openWorkspace(seed);
  const { ann, report, photos } = await openRound(page, workspace);
  await ann.invite(report, 2);
  await sync(page);
  workspace.isOff = true;
  await button(page, "Photo").click();
  await button(page, "Take a Photo").click();

  const size = () =>
    pictures(page).evaluate((image: HTMLImageElement) => [image.naturalWidth, image.naturalHeight]);
  await expect.poll(size).toEqual([720, 405]);
  await startAgain(page);
  await openPath(page, `/flow/execute/${report}`);
  await expect.poll(size).toEqual([720, 405]);
  await savePictures(page, "photo");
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
  await ben.clock.install();
  const asked = () => workspace.requestsOf("getFile").length;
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
  await ben.clock.fastForward(120_000);

  await openUnanswered();
  expect(asked()).toBe(2);
  await ben.clock.fastForward(60_000);
  await expect(pictures(ben)).toBeVisible();
  expect(asked()).toBe(3);
});

test("the app ends at any change while a photo is taken: what was seen is safe, and no answer lacks its photo", async ({
  page,
  openWorkspace,
}) => {
  test.setTimeout(240_000);
  const workspace = openWorkspace(seed);
  await allowSuddenEnd(page);
  const { report, photos } = await openRound(page, workspace);
  workspace.isOff = true;
  const camera = page.getByRole("dialog", { name: "Camera" });
  const hasEnded = () => page.evaluate(() => sessionStorage.getItem("has ended") === "yes");
  let seen: string[] = [];
  let isSeen = false;
  for (let change = 1; !isSeen; change++) {
    await button(page, "Photo").click();
    await expect(button(page, "Take a Photo")).toBeVisible();
    await endAtChange(page, change);
    await button(page, "Take a Photo").click();
    await expect.poll(async () => (await hasEnded()) || (await camera.count()) === 0).toBe(true);
    isSeen = (await camera.count()) === 0;

    await startAfterEnd(page);
    await openPath(page, `/flow/execute/${report}`);
    await expect(button(page, "Photo")).toBeVisible();
    const kept = await photos();
    expect(kept.length).toBeGreaterThanOrEqual(seen.length + (isSeen ? 1 : 0));
    await expect(pictures(page)).toHaveCount(kept.length);
    seen = kept;
  }

  await goOnline(page, workspace);
  const sent = () =>
    sentFiles(workspace)
      .filter((fileId) => seen.includes(fileId))
      .sort();
  await expect.poll(sent).toEqual([...seen].sort());
  await startAgain(page);
  await sync(page);
  expect(sent()).toHaveLength(seen.length);
});

test("what the camera took while the system ended the app is in its element, once", async ({
  page,
  openWorkspace,
}) => {
  const { ann, report } = await openRound(page, openWorkspace(seed));
  await page.addInitScript(() => {
    const unanswered = () => new Promise(() => {});
    const picture = Uint8Array.from(
      atob(
        "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==",
      ),
      (character) => character.charCodeAt(0),
    );
    (globalThis as any).deviceShell = {
      ready: Promise.resolve(),
      device: { platform: "Android", uuid: "1" },
      folders: {},
      hideSplashScreen() {},
      restartStore: {
        get: async (key: string) => sessionStorage.getItem(key),
        set: async (key: string, value: string) => sessionStorage.setItem(key, value),
      },
      takePicture: unanswered,
      captureVideo: unanswered,
      resolveFile: async (address: string) => ({
        file: async () => new File([picture], address),
        remove: async () => {},
      }),
    };
    const pendingResult = JSON.parse(sessionStorage.getItem("pending result") ?? "null");
    sessionStorage.removeItem("pending result");
    addEventListener("load", () =>
      document.dispatchEvent(Object.assign(new Event("resume"), { pendingResult })),
    );
  });
  /** The system ends the app, and starts it again with what the camera gave. */
  const restartWith = async (result: unknown) => {
    await page.evaluate(
      (pending) => sessionStorage.setItem("pending result", JSON.stringify(pending)),
      result === null ? null : { status: "OK", result },
    );
    await page.goto("about:blank");
    await page.goto("/");
    await waitForStart(page);
  };
  const kinds = async () =>
    (((await ann.report(report)).answers.wall ?? []) as { type: string }[]).map(({ type }) => type);

  await restartWith(null);
  await openPath(page, `/flow/execute/${report}`);
  await button(page, "Photo").click();
  await expect.poll(() => page.evaluate(() => sessionStorage.getItem("path"))).toContain("elementToRecover");
  await restartWith("/photo.png");
  await expect(pictures(page)).toBeVisible();
  expect(await kinds()).toEqual(["PhotoFile"]);

  await button(page, "Video").click();
  await restartWith([{ fullPath: "/clip.mp4" }]);
  await expect(tiles(page)).toHaveCount(2);
  await restartWith(null);
  await expect(tiles(page)).toHaveCount(2);
  expect(await kinds()).toEqual(["PhotoFile", "VideoFile"]);
});
