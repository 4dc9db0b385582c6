import { gzipSync } from "node:zlib";
import type { Page } from "@playwright/test";
import { serveBuild } from "./serve.ts";
import { expect, signIn, test } from "./workspace.ts";

test.describe.configure({ mode: "default" }); // in one worker, with one build

let shipped: Awaited<ReturnType<typeof serveBuild>>;

// The build of the other tests is cut into more and smaller files.
test.beforeAll(async () => {
  shipped = await serveBuild();
});
test.afterAll(() => shipped.close());

for (const [screen, locationPreferenceOverride, language] of [
  ["the to-do list", "single", "en-GB"],
  ["the to-do list", "single", "el-GR"], // the language whose texts weigh most
  ["the planner", "multiple", "el-GR"],
] as const) {
  test.describe(`beginning with ${screen} in ${language}`, () => {
    test.use({ env: { skipPrivacyPolicyPrompt: true, locationPreferenceOverride } });

    test("the first screen needs little script", async ({ page, openWorkspace }) => {
      const workspace = openWorkspace({
        people: [{ id: 1, name: "Ann Lee", language, privs: { app: ["planner"] } }],
      });
      await signIn(page, workspace, "Ann Lee", shipped.address);
      const kilobytes = await scriptOfStart(page);
      console.log(`script of the first screen: ${kilobytes.toFixed(0)} KB compressed`);
      await expect(page.locator("html")).toHaveAttribute("lang", language);
      expect(kilobytes).toBeGreaterThan(50); // or nothing was counted
      expect(kilobytes).toBeLessThan(250);
    });
  });
}

/** Kilobytes of compressed script that the page loads until its first screen is there. */
async function scriptOfStart(page: Page): Promise<number> {
  // The app loads the code of other pages when it is idle: here it never is.
  await page.addInitScript(() => {
    window.requestIdleCallback = () => 0;
  });
  await page.goto("about:blank"); // what the page before still loads doesn't count
  const scripts: Promise<Buffer>[] = [];
  page.on("response", (response) => {
    if (/\/assets\/.*\.js$/.test(response.url())) scripts.push(response.body());
  });
  await page.goto(shipped.address);
  await page.locator(".AppCore__page__Page").waitFor();
  const compressed = (await Promise.all(scripts)).map((script) => gzipSync(script).length);
  return compressed.reduce((sum, size) => sum + size, 0) / 1000;
}
