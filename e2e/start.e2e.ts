/*
 * Checks how the app starts in a browser that has nothing stored yet: through consent to the
 * sign-in, from the file system, in a browser that lacks a feature, and with loading held back by
 * the address. The whole group switches the privacy prompt back on. Where a clean start matters,
 * listeners collect failures from before the first navigation, and the test ends by comparing the
 * list with an empty one.
 */
import { pathToFileURL } from "node:url";
import { expect, test } from "./workspace.ts";

/**
 * Runs inside the page, and gives undefined as long as the app has not set up DS_getData.
 */
const onLoad = () => (window as any).DS_getData?.().onLoad.status;

test.describe("a fresh device", () => {
  test.use({ env: { skipPrivacyPolicyPrompt: false } });

  test("asks for consent, and then goes on to the sign-in", async ({ page, context }) => {
    await context.grantPermissions(["geolocation"]);
    const failures: string[] = [];
    page.on("console", (message) => message.type() === "error" && failures.push(message.text()));
    page.on("pageerror", (error) => failures.push(error.message));
    await page.goto("/");
    await page.getByRole("button", { name: "Accept" }).click();
    await page.waitForURL(/\/auth\/login/);
    expect(failures).toEqual([]);
  });

  test("starts from files, as device shells load it", async ({ playwright, launchOptions }) => {
    // Chromium by default keeps a page from a file from reading other files. The switch works only
    // at launch, so this test starts a browser of its own and has to close it too.
    const args = [...(launchOptions.args ?? []), "--allow-file-access-from-files"];
    const browser = await playwright.chromium.launch({ ...launchOptions, args });
    const page = await browser.newPage();
    const failures: string[] = [];
    page.on("requestfailed", (request) => failures.push(request.url()));
    page.on("pageerror", (error) => failures.push(error.message));
    await page.goto(pathToFileURL(`${process.env.PAGE_FOLDER}/index.html`).href);
    await expect(page.getByRole("button", { name: "同意", exact: true })).toBeVisible(); // the shipped language
    expect(failures).toEqual([]);
    await browser.close();
  });

  test("that is too old for the app says so, in place of the splash screen", async ({ page }) => {
    await page.addInitScript(() => {
      // The word "uncovered" appears only if the splash screen is hidden after ready has resolved.
      // An earlier call leaves no trace, and the test would fail.
      let isReady = false;
      const ready = new Promise((resolve) => addEventListener("load", resolve)).then(() => {
        isReady = true;
      });
      const shell = { ready, hideSplashScreen: () => isReady && document.body.append("uncovered") };
      // Without CSSStyleSheet the browser looks like an old one. Init scripts run before the
      // page's own, so the app never sees the real class.
      Object.assign(globalThis, { deviceShell: shell, CSSStyleSheet: undefined });
    });
    await page.goto("/");
    await expect(page.getByText("This device is too old for the app.")).toBeVisible();
    await expect(page.getByText("uncovered")).toBeVisible();
  });

  test("loads nothing when it is told so, and only then", async ({ page }) => {
    // The query must be exactly this one: with a further parameter, as below, the app loads as
    // usual.
    await page.goto("/?skipOnLoad=true");
    expect(await page.evaluate(onLoad)).toBe("loading");
    await expect(page.locator("#root")).toBeEmpty();
    await page.goto("/?skipOnLoad=true&a=1");
    await page.waitForFunction(() => (window as any).DS_getData().onLoad.status === "success");
  });
});
