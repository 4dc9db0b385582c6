/*
 * The tests check how pictures are downloaded, kept on the device and shown again without a
 * server. `showTwenty` renders the app's image component twenty times in the open page and waits
 * until all copies are drawn. The first test counts the requests of the browser, online and then
 * offline after a reload. The second blocks the download during the sign-in and expects a later
 * sync to store the picture.
 */
import type { Page } from "@playwright/test";
import { drawing } from "../workspace/demo/building/files.ts";
import { siteSeed } from "./field-work.ts";
import { inApp, sync } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

/**
 * Also the key under which the device stores the picture, as the last check shows.
 */
const address = "http://127.0.0.1:1330/api/files/pump";
/**
 * Eight pixels wide, which is the width that `showTwenty` looks for.
 */
const red = `<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"><path fill="red" d="M0 0h8v8H0z"/></svg>`;

/** Shows the picture in twenty places, and waits until all are drawn. */
async function showTwenty(page: Page): Promise<void> {
  await inApp(
    page,
    ({ createElement, createRoot, AppCore_CachedImage }, src) => {
      const place = document.body.appendChild(document.createElement("div"));
      const images = Array.from({ length: 20 }, (_, key) =>
        createElement(AppCore_CachedImage, { key, src, className: "pump" }),
      );
      createRoot(place).render(images);
    },
    address,
  );
  // A `blob:` address shows that the picture comes from data the page holds, and the width of 8
  // that it has really been decoded.
  const areDrawn = (images: HTMLImageElement[]) =>
    images.filter((image) => image.src.startsWith("blob:") && image.naturalWidth === 8).length;
  await expect.poll(() => page.locator("img.pump").evaluateAll(areDrawn as never)).toBe(20);
}

test("a picture in twenty places is downloaded once, and shows offline from then on", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people: [{ id: 1, name: "Ann Lee" }], files: [drawing("pump", red)] });
  await signIn(page, workspace, "Ann Lee");
  const downloads: string[] = [];
  page.on("request", (request) => {
    if (/\/files\/.*pump/.test(request.url()) && request.method() === "GET") downloads.push(request.url());
  });
  await showTwenty(page);
  // Two requests for twenty images: one to the address itself, then one to another place that also
  // has the picture's name in its path.
  expect(downloads).toEqual([expect.stringContaining(address), expect.not.stringContaining(address)]);

  workspace.isOff = true;
  // Emptied before the reload, so a single new request by the fresh page would fail the test.
  downloads.length = 0;
  await page.reload();
  await showTwenty(page);
  expect(downloads).toEqual([]);
});

test("a unit's picture that a broken line has kept back comes with a later sync", async ({
  page,
  openWorkspace,
}) => {
  const units = [{ ...siteSeed.units[0]!, data: { image: address } }];
  const preferences = [{ type: "location", data: { single: false } }];
  const workspace = openWorkspace({ ...siteSeed, units, preferences, files: [drawing("pump", red)] });
  const tries: string[] = [];
  page.on("requestfailed", (request) => tries.push(request.url()));
  // Matches both the address and the place in the storage, so neither way gives the picture until
  // the route is removed.
  await page.route(/files.*pump/, (route) => route.abort());
  await signIn(page, workspace, "Ann Lee");
  await expect.poll(() => tries.at(-1)).toBe(address); // after that of its place in the storage
  await page.unroute(/files.*pump/);
  await sync(page);
  const stored = () => inApp(page, ({ device }) => device.cachedImages().toCollection().primaryKeys());
  await expect.poll(stored).toContain(address);
});
